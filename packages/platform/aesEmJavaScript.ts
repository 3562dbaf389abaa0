import { cbc } from '@noble/ciphers/aes.js';
import type { Aes } from './aes.tipos';

const SEM_ENCHIMENTO = { disablePadding: true };
const INICIAL = new Uint8Array(16);

/**
 * AES for tests and for browsers, whose own encryption answers only later. It works on a copy: bytes from the middle of
 * a file rarely begin where a word does, and then the library would put each word together by itself.
 */
export const criarAesEmJavaScript = (chave: Uint8Array): Aes => ({
  cifrar(blocos) {
    const copia = new Uint8Array(blocos);
    return cbc(chave, INICIAL, SEM_ENCHIMENTO).encrypt(copia, copia);
  },
  decifrar(blocos) {
    const copia = new Uint8Array(blocos);
    return cbc(chave, INICIAL, SEM_ENCHIMENTO).decrypt(copia, copia);
  },
});
