import { base64url } from '@scure/base';
import type { Aleatorio } from '#/platform/aleatorio.tipos';
import type { ArmazenamentoSeguro } from '#/platform/armazenamentoSeguro.tipos';
import { comTentativas } from './comTentativas';

const TAMANHO = 32;

/**
 * The device's own key for its encrypted boxes. Secure storage may fail for a moment, as on a phone that was
 * just switched on: that is no reason for a new key. Only where there is none `aoFaltar` clears what nobody can
 * read any more, and a new one is made.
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
