import { sha256 } from '@noble/hashes/sha2.js';
import { base64url } from '@scure/base';
import type { Cifra } from './Cifra';
import { crc32 } from './crc32';
import type { Escritor } from './Escritor';
import { lerTexto } from './Leitor';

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

const CHAVE_INTEIRA = 0;
const CHAVE_DE_TEXTO = 1;
/** Length and checksum. */
const MOLDURA = 8;

/** Large batches are written in parts, which all use the same small buffer. */
const TAMANHO_DA_PARTE = 1 << 18;

/**
 * The frames of these values, in parts. A part lies in the writer's buffer: it is good until the next one is
 * asked for. A key without a value is deleted.
 */
export function* escreverQuadros(
  pares: Iterable<readonly [Chave, unknown]>,
  escritor: Escritor,
  cifra: Cifra | undefined,
  tamanhoDaParte = TAMANHO_DA_PARTE,
): Generator<Uint8Array, void> {
  escritor.recomecar();
  for (const [chave, valor] of pares) {
    const inicio = escritor.reservar(4);
    escreverChave(escritor, chave);
    if (valor !== undefined) {
      const comeco = escritor.fim;
      escritor.valorInteiro(valor);
      cifra?.cifrarDesde(escritor, comeco);
    }
    const fim = escritor.reservar(4);
    escritor.inteiro32Em(inicio, fim + 4 - inicio);
    escritor.inteiro32Em(fim, crc32(escritor.bytes, inicio, fim, cifra?.conferencia));
    if (escritor.fim < tamanhoDaParte) continue;
    yield escritor.bytes;
    escritor.recomecar();
  }
  if (escritor.fim) yield escritor.bytes;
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

/** A part of a buffer, from its start up to its end. */
export type Trecho = readonly [inicio: number, fim: number];

export interface Quadro {
  /** Nothing when it is of no known kind. */
  readonly chave: Chave | undefined;
  /** Nothing when the key is deleted. */
  readonly valor: Trecho | undefined;
  readonly inicio: number;
  readonly fim: number;
}

export interface QuadrosLidos {
  readonly quadros: readonly Quadro[];
  /** How far the file is whole. */
  readonly fim: number;
  /** The next frame has all its bytes, but they aren't those that were written, or not under this key. */
  readonly naoConfere: boolean;
}

export function lerQuadros(bytes: Uint8Array, semente = 0): QuadrosLidos {
  const visao = new DataView(bytes.buffer, bytes.byteOffset, bytes.length);
  const quadros: Quadro[] = [];
  let inicio = 0;
  while (bytes.length - inicio >= MOLDURA) {
    const fim = inicio + visao.getUint32(inicio, true);
    if (fim < inicio + MOLDURA || fim > bytes.length) break;
    if (crc32(bytes, inicio, fim - 4, semente) !== visao.getUint32(fim - 4, true)) {
      return { quadros, fim: inicio, naoConfere: true };
    }
    quadros.push(lerQuadro(bytes, visao, inicio, fim));
    inicio = fim;
  }
  return { quadros, fim: inicio, naoConfere: false };
}

function lerQuadro(bytes: Uint8Array, visao: DataView, inicio: number, fim: number): Quadro {
  const fimDoValor = fim - 4;
  const onde = inicio + 5;
  let chave: Chave | undefined;
  let comeco = onde;
  switch (fim - inicio > MOLDURA ? bytes[inicio + 4] : undefined) {
    case CHAVE_INTEIRA:
      comeco = onde + 4;
      if (comeco <= fimDoValor) chave = visao.getUint32(onde, true);
      break;
    case CHAVE_DE_TEXTO:
      comeco = onde + 1 + visao.getUint8(onde);
      if (comeco <= fimDoValor) chave = lerChave(bytes, onde + 1, comeco);
      break;
  }
  return { chave, valor: comeco < fimDoValor ? [comeco, fimDoValor] : undefined, inicio, fim };
}

function lerChave(bytes: Uint8Array, inicio: number, fim: number): string | undefined {
  try {
    return lerTexto(bytes, inicio, fim);
  } catch {
    return undefined;
  }
}
