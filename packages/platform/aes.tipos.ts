/**
 * AES-256 in CBC mode, over whole blocks. There is no initial vector: begin with a block of random bytes, which takes
 * its place, and throw that block away after decrypting.
 */
export interface Aes {
  cifrar(blocos: Uint8Array): Uint8Array;
  decifrar(blocos: Uint8Array): Uint8Array;
}
