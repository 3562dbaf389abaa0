import { sha256 } from '@noble/hashes/sha2.js';
import { base64url } from '@scure/base';
import type { Cifra } from './Cifra';
import { bitTrocado, crc32 } from './crc32';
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
 * asked for. A key without a value is deleted. `tamanhos` gets the length of each frame.
 */
export function* escreverQuadros(
  pares: Iterable<readonly [Chave, unknown]>,
  escritor: Escritor,
  cifra: Cifra | undefined,
  tamanhos: number[] = [],
  tamanhoDaParte = TAMANHO_DA_PARTE,
): Generator<Uint8Array, void> {
  escritor.recomecar();
  for (const [chave, valor] of pares) {
    const inicio = escritor.reservar(4);
    escreverChave(escritor, chave);
    if (valor !== undefined) {
      if (cifra) cifra.cifrar(escritor, () => escritor.valorInteiro(valor));
      else escritor.valorInteiro(valor);
    }
    const fim = escritor.reservar(4);
    escritor.inteiro32Em(inicio, fim + 4 - inicio);
    escritor.inteiro32Em(fim, crc32(escritor.bytes, inicio, fim, cifra?.conferencia));
    tamanhos.push(fim + 4 - inicio);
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

interface Quadro {
  readonly chave: Chave;
  /** Nothing when the key is deleted. */
  readonly valor: Trecho | undefined;
  readonly inicio: number;
  readonly fim: number;
}

export interface QuadrosLidos {
  readonly quadros: readonly Quadro[];
  /** What lies between them or behind them and is none. */
  readonly danos: readonly Trecho[];
  /** So many had a single bit that was another one. */
  readonly consertados: number;
  /** Behind the last frame. */
  readonly fim: number;
  /** Nothing is as it was written, though the first frame has all its bytes and says something: under this key, it wasn't. */
  readonly alheios: boolean;
}

/**
 * Reads all frames that are as they were written. One in which a single bit has changed since is put right, in
 * `bytes`. Others are passed over, as long as their lengths lead to a whole one.
 */
export function lerQuadros(bytes: Uint8Array, semente = 0): QuadrosLidos {
  const visao = new DataView(bytes.buffer, bytes.byteOffset, bytes.length);
  const quadros: Quadro[] = [];
  const danos: Trecho[] = [];
  let consertados = 0;

  /** Nothing when there can't be a frame of the length that stands there. */
  function fimDe(inicio: number): number | undefined {
    if (bytes.length - inicio < MOLDURA) return undefined;
    const fim = inicio + visao.getUint32(inicio, true);
    return fim >= inicio + MOLDURA && fim <= bytes.length ? fim : undefined;
  }
  const diferenca = (inicio: number, fim: number) =>
    crc32(bytes, inicio, fim - 4, semente) ^ visao.getInt32(fim - 4, true);
  function inteiroDesde(inicio: number): number | undefined {
    const fim = fimDe(inicio);
    return fim !== undefined && diferenca(inicio, fim) === 0 ? fim : undefined;
  }

  function consertar(inicio: number): number | undefined {
    if (bytes.length - inicio < MOLDURA) return undefined;
    const tamanho = visao.getUint32(inicio, true);
    for (let bit = 0; bit < 32; bit++) {
      visao.setUint32(inicio, tamanho ^ (1 << bit), true);
      const fim = inteiroDesde(inicio);
      if (fim) return fim;
    }
    visao.setUint32(inicio, tamanho, true);
    const fim = fimDe(inicio);
    const bit = fim && bitTrocado(diferenca(inicio, fim), 8 * (fim - inicio - 4));
    if (fim === undefined || bit === undefined) return undefined;
    const onde = fim - 1 - (bit >>> 3);
    visao.setUint8(onde, visao.getUint8(onde) ^ (0x80 >>> (bit & 7)));
    return fim;
  }

  let inicio = 0;
  let fimDoUltimo = 0;
  while (inicio < bytes.length) {
    let fim = inteiroDesde(inicio);
    if (fim === undefined) {
      fim = consertar(inicio);
      if (fim !== undefined) consertados++;
    }
    const quadro = fim && lerQuadro(bytes, visao, inicio, fim);
    if (quadro) {
      quadros.push(quadro);
      fimDoUltimo = quadro.fim;
    } else {
      fim = fimDe(inicio);
      while (fim !== undefined && inteiroDesde(fim) === undefined) fim = fimDe(fim);
      // Where no room was left to cut a file, there are zeros.
      if (bytes.subarray(inicio, fim).some((byte) => byte !== 0)) danos.push([inicio, fim ?? bytes.length]);
    }
    inicio = fim ?? bytes.length;
  }
  const alheios =
    !quadros.length && fimDe(0) !== undefined && bytes.subarray(4, fimDe(0)).some((byte) => byte !== 0);
  return { quadros, danos, consertados, fim: fimDoUltimo, alheios };
}

/** Nothing when its key is of no known kind. */
function lerQuadro(bytes: Uint8Array, visao: DataView, inicio: number, fim: number): Quadro | undefined {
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
  if (chave === undefined) return undefined;
  return { chave, valor: comeco < fimDoValor ? [comeco, fimDoValor] : undefined, inicio, fim };
}

function lerChave(bytes: Uint8Array, inicio: number, fim: number): string | undefined {
  try {
    return lerTexto(bytes, inicio, fim);
  } catch {
    return undefined;
  }
}
