import { sha256 } from '@noble/hashes/sha2.js';
import { base64url } from '@scure/base';
import type { Cifra } from './Cifra';
import { PARTE } from './Conteudo';
import { crc32 } from './crc32';
import type { Escritor } from './Escritor';

/**
 * A box's file is a row of frames. Each keeps one value under its key, or deletes what was there:
 * length (4 bytes), kind of key (1), key, value, checksum (4).
 */

export type Chave = number | string;

/** The length of a text key has one byte in the file. */
const MAXIMO_DA_CHAVE = 255;

/** The key under which a value is kept: of longer texts, such as addresses of pictures, their digest. */
export function chaveQueCabe(chave: Chave): Chave {
  if (typeof chave === 'number') {
    if (chave !== chave >>> 0) throw new RangeError(`${chave} não pode ser chave de uma caixa`);
    return chave;
  }
  // No character takes more than three bytes.
  if (3 * chave.length <= MAXIMO_DA_CHAVE) return chave;
  const bytes = new TextEncoder().encode(chave);
  return bytes.length <= MAXIMO_DA_CHAVE ? chave : base64url.encode(sha256(bytes));
}

export const CHAVE_INTEIRA = 0;
export const CHAVE_DE_TEXTO = 1;

/** Longer frames are followed by a witness. */
export const CURTO = 4096;
/** No record has a key that begins like this. */
const TESTEMUNHA = '\0';
/** So much of a frame can be checked alone: its length, its key, and what lists show of a photo. */
const COMECO = 512;

/**
 * What a long frame was when it was written, for who doesn't read all of it, or has to put it right: one checksum can't
 * tell for sure which bit of so many has changed. It stands behind the frame as the deletion of a key that no record
 * has, so every version of the app reads over it.
 */
export function testemunhaDe(quadro: Uint8Array): string {
  const passos = testemunhar(quadro);
  let passo = passos.next();
  while (!passo.done) passo = passos.next();
  return passo.value;
}

function* testemunhar(quadro: Uint8Array): Generator<Uint8Array, string> {
  let somas: Somas = [0, 0];
  for (let de = 0; de < quadro.length; de += PARTE) {
    if (de) yield PAUSA;
    somas = somar(somas, quadro.subarray(de, de + PARTE));
  }
  return `${testemunhaDoComeco(quadro)}${somas.join(' ')}`;
}

/** Of the words of a frame, and of how that sum has grown. */
type Somas = readonly [soma: number, somaDasSomas: number];

/** A function of its own, and `| 0`: engines are slow with loops of generators, and with numbers that may be fractions. */
function somar([antes, antesDasSomas]: Somas, parte: Uint8Array): Somas {
  const palavras = new Int32Array(parte.slice(0, parte.length & ~3).buffer);
  let soma = antes | 0;
  let somaDasSomas = antesDasSomas | 0;
  for (let i = 0; i < palavras.length; i++) {
    soma = (soma + (palavras[i] as number)) | 0;
    somaDasSomas = (somaDasSomas + soma) | 0;
  }
  return [soma, somaDasSomas];
}

/** What it begins with. */
export const testemunhaDoComeco = (quadro: Uint8Array): string =>
  `${TESTEMUNHA}${crc32(quadro, 0, Math.min(COMECO, quadro.length))} `;

export const ehTestemunha = (chave: Chave | undefined): chave is string =>
  typeof chave === 'string' && chave.startsWith(TESTEMUNHA);

/** Stands between the steps of a photo's checksums, where the screen can answer. */
const PAUSA = new Uint8Array();

/**
 * The frames of these values, in parts, some of them empty. A part lies in the writer's buffer: it is good until the
 * next one is asked for. A key without a value is deleted. `tamanhos` gets the length of each frame.
 */
export function* escreverQuadros(
  pares: Iterable<readonly [Chave, unknown]>,
  escritor: Escritor,
  cifra: Cifra | undefined,
  tamanhos: number[] = [],
): Generator<Uint8Array, void> {
  escritor.recomecar();
  for (const [chave, valor] of pares) {
    const inicio = escritor.fim;
    const fim = escreverConteudo(escritor, cifra, chave, valor);
    let conferencia = cifra?.conferencia;
    for (let de = inicio; de < fim; de += PARTE) {
      if (de > inicio) yield PAUSA;
      conferencia = crc32(escritor.bytes, de, Math.min(de + PARTE, fim), conferencia);
    }
    escritor.inteiro32(conferencia ?? 0);
    if (escritor.fim - inicio > CURTO) {
      const testemunha = yield* testemunhar(escritor.bytes.subarray(inicio));
      const onde = escritor.fim;
      const ate = escreverConteudo(escritor, cifra, testemunha, undefined);
      escritor.inteiro32(crc32(escritor.bytes, onde, ate, cifra?.conferencia));
    }
    tamanhos.push(escritor.fim - inicio);
    if (escritor.fim < PARTE) continue;
    yield escritor.bytes;
    escritor.recomecar();
  }
  if (escritor.fim) yield escritor.bytes;
}

/** All but the checksum, whose place it tells. */
function escreverConteudo(
  escritor: Escritor,
  cifra: Cifra | undefined,
  chave: Chave,
  valor: unknown,
): number {
  const inicio = escritor.reservar(4);
  escreverChave(escritor, chave);
  if (valor !== undefined) {
    if (cifra) cifra.cifrar(escritor, () => escritor.valorInteiro(valor));
    else escritor.valorInteiro(valor);
  }
  const { fim } = escritor;
  escritor.inteiro32Em(inicio, fim + 4 - inicio);
  return fim;
}

function escreverChave(escritor: Escritor, chave: Chave): void {
  if (typeof chave === 'number') {
    escritor.byte(CHAVE_INTEIRA);
    escritor.inteiro32(chave);
  } else {
    escritor.byte(CHAVE_DE_TEXTO);
    const tamanho = escritor.reservar(1);
    escritor.letras(chave);
    escritor.byteEm(tamanho, escritor.fim - tamanho - 1);
  }
}

/** From its start up to its end. */
export type Trecho = readonly [inicio: number, fim: number];
