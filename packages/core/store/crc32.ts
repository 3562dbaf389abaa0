const POLINOMIO = 0xedb88320;

/** Continues a checksum by one bit. */
function depoisDe(crc: number): number {
  return (crc >>> 1) ^ (crc & 1 && POLINOMIO);
}

/**
 * A table that continues a part of a checksum by `quantos` bits. The part begins at the bit
 * `inicio` and has `bits` bits.
 */
function tabela(inicio: number, bits: number, quantos: number): Int32Array {
  const tabela = new Int32Array(1 << bits);
  for (let bit = 0; bit < bits; bit++) {
    let efeito = 1 << (inicio + bit);
    for (let i = 0; i < quantos; i++) efeito = depoisDe(efeito);
    const metade = 1 << bit;
    for (let i = 0; i < metade; i++) tabela[metade + i] = em(tabela, i) ^ efeito;
  }
  return tabela;
}

/** An entry of a table. All indices used here exist. */
const em = (tabela: Int32Array, lugar: number): number => tabela[lugar] as number;

const BYTE = tabela(0, 8, 8);
/** The tables for a word of 32 bits, in three parts. */
const BAIXOS = tabela(0, 11, 32);
const MEIOS = tabela(11, 11, 32);
const ALTOS = tabela(22, 10, 32);

/**
 * The checksum `crc32` of zlib, for a part of the bytes, continued from `semente`. Phones don't compile JavaScript, so
 * this does as little as possible for each word.
 */
export function crc32(bytes: Uint8Array, inicio = 0, fim = bytes.length, semente = 0): number {
  if (fim - inicio < 8) return ~byteAByte(bytes, inicio, fim, ~semente) >>> 0;
  const baixos = BAIXOS;
  const meios = MEIOS;
  const altos = ALTOS;
  const alinhado = inicio + (-(bytes.byteOffset + inicio) & 3);
  const palavras = new Int32Array(bytes.buffer, bytes.byteOffset + alinhado, (fim - alinhado) >> 2);
  const quantas = palavras.length;
  let crc = byteAByte(bytes, inicio, alinhado, ~semente);
  for (let i = 0; i < quantas; i++) {
    crc ^= palavras[i] as number;
    // The middle part takes one step more than the others, so it comes last: processors wait less for it.
    crc =
      (baixos[crc & 2047] as number) ^ (altos[crc >>> 22] as number) ^ (meios[(crc >>> 11) & 2047] as number);
  }
  return ~byteAByte(bytes, alinhado + 4 * quantas, fim, crc) >>> 0;
}

/** The checksum of any bytes that are followed by their own. */
export const CONFERE = 0x2144df1c;

function byteAByte(bytes: Uint8Array, inicio: number, fim: number, antes: number): number {
  let crc = antes;
  for (let i = inicio; i < fim; i++) crc = em(BYTE, (crc ^ (bytes[i] as number)) & 0xff) ^ (crc >>> 8);
  return crc;
}
