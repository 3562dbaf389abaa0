const POLINOMIO = 0xedb88320;

/** Every place that is asked for here lies within the table. */
const em = (tabela: Int32Array, lugar: number): number => tabela[lugar] as number;

/** One table for each of the sixteen bytes that are taken at a time. */
const TABELAS = new Int32Array(16 * 256);
for (let byte = 0; byte < 256; byte++) {
  let resto = byte;
  for (let bit = 0; bit < 8; bit++) resto = depoisDe(resto);
  TABELAS[byte] = resto;
}
for (let i = 256; i < TABELAS.length; i++) {
  const anterior = em(TABELAS, i - 256);
  TABELAS[i] = (anterior >>> 8) ^ em(TABELAS, anterior & 0xff);
}

/** What one more bit makes of a checksum. */
function depoisDe(crc: number): number {
  return (crc >>> 1) ^ (crc & 1 && POLINOMIO);
}

/**
 * The checksum of zlib's `crc32` over a part of the bytes, going on from the checksum `semente`. The loop is written
 * out, over whole words: on the phone's engine, which has no compiler, that takes half the time.
 */
export function crc32(bytes: Uint8Array, inicio = 0, fim = bytes.length, semente = 0): number {
  if (fim - inicio < 32) return ~byteAByte(bytes, inicio, fim, ~semente) >>> 0;
  const t = TABELAS;
  const alinhado = inicio + (-(bytes.byteOffset + inicio) & 3);
  const dezesseis = (fim - alinhado) >> 4;
  const palavras = new Int32Array(bytes.buffer, bytes.byteOffset + alinhado, 4 * dezesseis);
  let crc = byteAByte(bytes, inicio, alinhado, ~semente);
  for (let i = 0; i < palavras.length; i += 4) {
    const a = crc ^ (palavras[i] as number);
    const b = palavras[i + 1] as number;
    const c = palavras[i + 2] as number;
    const d = palavras[i + 3] as number;
    crc =
      (t[3840 + (a & 0xff)] as number) ^
      (t[3584 + ((a >>> 8) & 0xff)] as number) ^
      (t[3328 + ((a >>> 16) & 0xff)] as number) ^
      (t[3072 + (a >>> 24)] as number) ^
      (t[2816 + (b & 0xff)] as number) ^
      (t[2560 + ((b >>> 8) & 0xff)] as number) ^
      (t[2304 + ((b >>> 16) & 0xff)] as number) ^
      (t[2048 + (b >>> 24)] as number) ^
      (t[1792 + (c & 0xff)] as number) ^
      (t[1536 + ((c >>> 8) & 0xff)] as number) ^
      (t[1280 + ((c >>> 16) & 0xff)] as number) ^
      (t[1024 + (c >>> 24)] as number) ^
      (t[768 + (d & 0xff)] as number) ^
      (t[512 + ((d >>> 8) & 0xff)] as number) ^
      (t[256 + ((d >>> 16) & 0xff)] as number) ^
      (t[d >>> 24] as number);
  }
  return ~byteAByte(bytes, alinhado + 16 * dezesseis, fim, crc) >>> 0;
}

function byteAByte(bytes: Uint8Array, inicio: number, fim: number, antes: number): number {
  let crc = antes;
  for (let i = inicio; i < fim; i++) crc = em(TABELAS, (crc ^ (bytes[i] as number)) & 0xff) ^ (crc >>> 8);
  return crc;
}

/**
 * Which bit has changed, when a single one of these bytes and of the checksum behind them makes the checksum
 * differ like this: counted from the end, nothing when it was none of so many.
 */
export function bitTrocado(diferenca: number, quantos: number): number | undefined {
  let efeito = 1 << 31;
  for (let bit = 0; bit < quantos; bit++) {
    if (efeito === diferenca) return bit;
    efeito = depoisDe(efeito);
  }
  return undefined;
}
