import { lugarPara } from '#/platform/lugarPara';
import { crc32 } from './crc32';

/**
 * Behind each long frame stands its witness: a frame that deletes a key which no record has, so every version of the app
 * reads over it. This key contains two more checksums. The first is of the frame's beginning, so that a box opens
 * without reading its photos. The second is of the whole frame, and phones calculate it five times faster than the
 * frame's own.
 */

/** A longer frame has a witness. */
export const CURTO = 4096;
/** Keys that begin with this belong to witnesses. */
const TESTEMUNHA = '\0';
/** The beginning of a frame: its length, its key, and what lists show of a photo. */
const COMECO = 512;

export const ehTestemunha = (chave: unknown): chave is string =>
  typeof chave === 'string' && chave.startsWith(TESTEMUNHA);

/** What the witness says of the beginning of a frame, which stands at `inicio`. */
export const testemunhaDoComeco = (bytes: Uint8Array, inicio = 0): string =>
  `${TESTEMUNHA}${crc32(bytes, inicio, inicio + COMECO)} `;

/** What the witness says of a frame, which comes part by part. Those of earlier versions say more after that. */
export function testemunhaDe(partes: Iterable<Uint8Array>): string {
  let comeco: string | undefined;
  let soma = 0;
  for (const parte of partes) {
    comeco ??= testemunhaDoComeco(parte);
    soma = somar(soma, parte);
  }
  return `${comeco}${soma} `;
}

/** By a power of two, changes of high bits would cancel each other out. */
const PRIMO = 2 ** 32 - 5;
/** After so many words comes a remainder. Files contain the results, so this must not change, nor `PARTE`. */
const PALAVRAS = 1024;
let copia: Uint8Array | undefined;

/** Adds the words of these bytes. */
function somar(antes: number, parte: Uint8Array): number {
  // Words can only be read where a multiple of four bytes lies before them.
  copia = lugarPara(parte.length, copia);
  copia.set(parte);
  const palavras = new Int32Array(copia.buffer, 0, parte.length >> 2);
  const quantas = palavras.length;
  let soma = antes;
  for (let i = 0; i < quantas; ) {
    const ate = Math.min(i + PALAVRAS, quantas);
    while (i < ate) soma += palavras[i++] as number;
    soma %= PRIMO;
  }
  return soma;
}
