/** The constants of SHA-256. */
const INICIAIS = [
  0x6a09e667, 0xbb67ae85, 0x3c6ef372, 0xa54ff53a, 0x510e527f, 0x9b05688c, 0x1f83d9ab, 0x5be0cd19,
];
const RODADAS = [
  0x428a2f98, 0x71374491, 0xb5c0fbcf, 0xe9b5dba5, 0x3956c25b, 0x59f111f1, 0x923f82a4, 0xab1c5ed5, 0xd807aa98,
  0x12835b01, 0x243185be, 0x550c7dc3, 0x72be5d74, 0x80deb1fe, 0x9bdc06a7, 0xc19bf174, 0xe49b69c1, 0xefbe4786,
  0x0fc19dc6, 0x240ca1cc, 0x2de92c6f, 0x4a7484aa, 0x5cb0a9dc, 0x76f988da, 0x983e5152, 0xa831c66d, 0xb00327c8,
  0xbf597fc7, 0xc6e00bf3, 0xd5a79147, 0x06ca6351, 0x14292967, 0x27b70a85, 0x2e1b2138, 0x4d2c6dfc, 0x53380d13,
  0x650a7354, 0x766a0abb, 0x81c2c92e, 0x92722c85, 0xa2bfe8a1, 0xa81a664b, 0xc24b8b70, 0xc76c51a3, 0xd192e819,
  0xd6990624, 0xf40e3585, 0x106aa070, 0x19a4c116, 0x1e376c08, 0x2748774c, 0x34b0bcb5, 0x391c0cb3, 0x4ed8aa4a,
  0x5b9cca4f, 0x682e6ff3, 0x748f82ee, 0x78a5636f, 0x84c87814, 0x8cc70208, 0x90befffa, 0xa4506ceb, 0xbef9a3f7,
  0xc67178f2,
];

const girar = (palavra: number, bits: number): number => (palavra >>> bits) | (palavra << (32 - bits));

/**
 * The SHA-256 of a key of 32 bytes. The library gives the same, but makes the tables of SHA-512 whenever it is loaded:
 * on phones, that took a twenty-fifth part of the start.
 */
export function resumoDaChave(chave: Uint8Array): Uint8Array {
  const visao = new DataView(chave.buffer, chave.byteOffset);
  const palavras = Array.from({ length: 8 }, (_, i) => visao.getInt32(4 * i));
  // The key fills half a block. Behind it come a single bit and its own length in bits.
  palavras.push(1 << 31, 0, 0, 0, 0, 0, 0, 256);
  const em = (i: number): number => palavras[i] as number;
  let [a, b, c, d, e, f, g, h] = INICIAIS as [number, number, number, number, number, number, number, number];
  RODADAS.forEach((constante, i) => {
    if (i >= 16) {
      const [antes, depois] = [em(i - 15), em(i - 2)];
      const baixa = girar(antes, 7) ^ girar(antes, 18) ^ (antes >>> 3);
      const alta = girar(depois, 17) ^ girar(depois, 19) ^ (depois >>> 10);
      palavras.push((em(i - 16) + baixa + em(i - 7) + alta) | 0);
    }
    const deE = (girar(e, 6) ^ girar(e, 11) ^ girar(e, 25)) + ((e & f) ^ (~e & g));
    const deA = (girar(a, 2) ^ girar(a, 13) ^ girar(a, 22)) + ((a & b) ^ (a & c) ^ (b & c));
    const nova = (h + deE + constante + em(i)) | 0;
    [h, g, f, e, d, c, b, a] = [g, f, e, (d + nova) | 0, c, b, a, (nova + deA) | 0];
  });
  const resumo = new DataView(new ArrayBuffer(32));
  [a, b, c, d, e, f, g, h].forEach((palavra, i) => {
    resumo.setInt32(4 * i, palavra + (INICIAIS[i] as number));
  });
  return new Uint8Array(resumo.buffer);
}
