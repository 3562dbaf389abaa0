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

/** What four bytes leave behind when so many others follow them among the sixteen. */
const resto = (palavra: number, seguintes: number): number => {
  const tabela = 256 * seguintes;
  return (
    em(TABELAS, tabela + 768 + (palavra & 0xff)) ^
    em(TABELAS, tabela + 512 + ((palavra >>> 8) & 0xff)) ^
    em(TABELAS, tabela + 256 + ((palavra >>> 16) & 0xff)) ^
    em(TABELAS, tabela + (palavra >>> 24))
  );
};

/** The checksum of zlib's `crc32` over a part of the bytes, going on from the checksum `semente`. */
export function crc32(bytes: Uint8Array, inicio = 0, fim = bytes.length, semente = 0): number {
  const visao = new DataView(bytes.buffer, bytes.byteOffset, bytes.length);
  let crc = ~semente;
  let i = inicio;
  for (; i + 16 <= fim; i += 16) {
    crc =
      resto(crc ^ visao.getInt32(i, true), 12) ^
      resto(visao.getInt32(i + 4, true), 8) ^
      resto(visao.getInt32(i + 8, true), 4) ^
      resto(visao.getInt32(i + 12, true), 0);
  }
  for (; i < fim; i++) crc = em(TABELAS, (crc ^ visao.getUint8(i)) & 0xff) ^ (crc >>> 8);
  return ~crc >>> 0;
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
