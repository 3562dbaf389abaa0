type Numeros = Uint8Array | Int32Array;
/** Every place that is asked for here lies within its array. */
const em = (numeros: Numeros, lugar: number): number => numeros[lugar] as number;

/** One table for each of the eight bytes that are taken at a time. */
const TABELAS = new Int32Array(8 * 256);
for (let byte = 0; byte < 256; byte++) {
  let resto = byte;
  for (let bit = 0; bit < 8; bit++) resto = (resto >>> 1) ^ (resto & 1 && 0xedb88320);
  TABELAS[byte] = resto;
}
for (let i = 256; i < TABELAS.length; i++) {
  const anterior = em(TABELAS, i - 256);
  TABELAS[i] = (anterior >>> 8) ^ em(TABELAS, anterior & 0xff);
}

/** The checksum of zlib's `crc32` over a part of the bytes, going on from the checksum `semente`. */
export function crc32(bytes: Uint8Array, inicio = 0, fim = bytes.length, semente = 0): number {
  const t = TABELAS;
  let crc = ~semente;
  let i = inicio;
  for (; i + 8 <= fim; i += 8) {
    crc ^= em(bytes, i) | (em(bytes, i + 1) << 8) | (em(bytes, i + 2) << 16) | (em(bytes, i + 3) << 24);
    crc =
      em(t, 1792 + (crc & 0xff)) ^
      em(t, 1536 + ((crc >>> 8) & 0xff)) ^
      em(t, 1280 + ((crc >>> 16) & 0xff)) ^
      em(t, 1024 + (crc >>> 24)) ^
      em(t, 768 + em(bytes, i + 4)) ^
      em(t, 512 + em(bytes, i + 5)) ^
      em(t, 256 + em(bytes, i + 6)) ^
      em(t, em(bytes, i + 7));
  }
  for (; i < fim; i++) crc = em(t, (crc ^ em(bytes, i)) & 0xff) ^ (crc >>> 8);
  return ~crc >>> 0;
}
