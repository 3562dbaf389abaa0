import { base64url } from '@scure/base';
import { sha256 } from '#/base/sha256';
import { lugarPara } from '#/platform/lugarPara';
import type { Cifra } from './Cifra';
import { PARTE } from './Conteudo';
import { crc32 } from './crc32';
import type { Escritor } from './Escritor';

/**
 * The file of a box is a series of frames. Each frame stores a value under its key, or deletes the key. It consists of:
 * length (4 bytes), kind of key (1), key, value, checksum (4).
 */

export type Chave = number | string;

/** The length of a text key is stored in one byte. */
const MAXIMO_DA_CHAVE = 255;

/** The key as it is stored. Long texts, such as addresses of pictures, are replaced by a hash. */
export function chaveQueCabe(chave: Chave): Chave {
  if (typeof chave === 'number') {
    if (chave !== chave >>> 0) throw new RangeError(`${chave} não pode ser chave de uma caixa`);
    return chave;
  }
  // A character has at most three bytes.
  if (3 * chave.length <= MAXIMO_DA_CHAVE) return chave;
  const bytes = new TextEncoder().encode(chave);
  return bytes.length <= MAXIMO_DA_CHAVE ? chave : base64url.encode(sha256(bytes));
}

export const CHAVE_INTEIRA = 0;
export const CHAVE_DE_TEXTO = 1;

/** A longer frame is followed by a witness. */
export const CURTO = 4096;
/** Keys that begin with this belong to witnesses; no record has one. */
const TESTEMUNHA = '\0';
/**
 * The first bytes of a frame, which the witness can check alone. They contain its length, its key, and
 * what lists show of a photo.
 */
const COMECO = 512;

/**
 * The witness of a long frame: further checksums. With them, the beginning can be checked without reading the rest, and
 * a wrong bit can be found for sure, which a single checksum can't do for so many.
 *
 * The witness is stored behind the frame as the deletion of a key that no record has. So all versions of the app can
 * read the file.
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

let copia: Uint8Array | undefined;

/**
 * The sum of a frame's words, and the sum of all sums on the way. Only their remainders by a prime are stored: by a power
 * of two, changes of high bits would cancel each other out.
 */
type Somas = readonly [soma: number, somaDasSomas: number];
const PRIMO = 2 ** 32 - 5;
/** How many words can be summed before the sums aren't exact any more. */
const EXATAS = 1024;

/**
 * This is a function of its own because engines are slow with loops in generators. The words are summed by fours, which
 * is faster.
 */
function somar([antes, antesDasSomas]: Somas, parte: Uint8Array): Somas {
  // Words can only be read where a multiple of four bytes lies before them.
  copia = lugarPara(parte.length, copia);
  copia.set(parte);
  const quantas = parte.length >> 2;
  const palavras = new Int32Array(copia.buffer, 0, quantas);
  let soma = antes;
  let somaDasSomas = antesDasSomas;
  for (let i = 0; i < quantas; ) {
    const ate = Math.min(i + EXATAS, quantas);
    let anteriores = 0;
    for (; i + 3 < ate; i += 4) {
      const um = palavras[i] as number;
      const dois = um + (palavras[i + 1] as number);
      const tres = dois + (palavras[i + 2] as number);
      const quatro = tres + (palavras[i + 3] as number);
      anteriores += soma;
      somaDasSomas += um + dois + tres + quatro;
      soma += quatro;
    }
    somaDasSomas += 4 * anteriores;
    for (; i < ate; i++) {
      soma += palavras[i] as number;
      somaDasSomas += soma;
    }
    soma %= PRIMO;
    somaDasSomas %= PRIMO;
  }
  return [soma, somaDasSomas];
}

/** The first part of a witness, which only depends on the beginning of the frame. */
export const testemunhaDoComeco = (quadro: Uint8Array): string =>
  `${TESTEMUNHA}${crc32(quadro, 0, Math.min(COMECO, quadro.length))} `;

export const ehTestemunha = (chave: Chave | undefined): chave is string =>
  typeof chave === 'string' && chave.startsWith(TESTEMUNHA);

/** An empty part, during which the screen can react while the checksums of a photo are calculated. */
const PAUSA = new Uint8Array();

/**
 * Writes the frames of these values, and gives them in parts, some of them empty. A part is only valid until the next
 * one is asked for. A key without a value is deleted. The length of each frame is added to `tamanhos`.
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

/** Writes a frame without its checksum, and gives the position for that. */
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

/** A part of a file, from its start to its end. */
export type Trecho = readonly [inicio: number, fim: number];
