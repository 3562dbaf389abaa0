import { base64url } from '@scure/base';
import type { Aleatorio } from '#/platform/aleatorio.tipos';
import type { ArmazenamentoSeguro } from '#/platform/armazenamentoSeguro.tipos';
import { comTentativas } from './comTentativas';

const TAMANHO = 32;

/**
 * Gives the device's key for its encrypted boxes. Reading it may fail for a moment, such as right after the phone was
 * switched on; that is thrown, and must not lead to a new key. Only if there is none does `aoFaltar` delete what can't
 * be read any more, and a new key is made.
 */
export async function readOrCreateBoxKey(
  { segredos, aleatorio }: { readonly segredos: ArmazenamentoSeguro; readonly aleatorio: Aleatorio },
  nome: string,
  aoFaltar: () => Promise<void>,
): Promise<Uint8Array> {
  const guardada = await comTentativas(() => segredos.ler(nome));
  if (guardada !== undefined) return base64url.decode(guardada);
  await aoFaltar();
  const nova = aleatorio.bytes(TAMANHO);
  await segredos.gravar(nome, base64url.encode(nova));
  return nova;
}
