/**
 * AES-256 in CBC mode under one key, over whole blocks. To what the first block is chained is left open: it is
 * for random bytes, which come out as the initial vector of the others, and nobody needs again.
 */
export interface Aes {
  cifrar(blocos: Uint8Array): Uint8Array;
  decifrar(blocos: Uint8Array): Uint8Array;
}
