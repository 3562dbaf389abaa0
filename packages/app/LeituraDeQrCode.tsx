import { useAoAbrir } from '#/base/react';
import { lerQrCode } from '#/ui/componentes/lerQrCode';
import { voltar } from '#/ui/navegacao';

/** Gives the text of the code to whoever opened it. */
export function LeituraDeQrCode() {
  useAoAbrir(async () => voltar(await lerQrCode()));
  return null;
}
