import { cbc } from '@noble/ciphers/aes.js';
import type { Aes } from './aes.tipos';

const SEM_ENCHIMENTO = { disablePadding: true };
const INICIAL = new Uint8Array(16);

/** AES for tests and for browsers, whose own encryption answers only later. */
export const criarAesEmJavaScript = (chave: Uint8Array): Aes => ({
  cifrar: (blocos) => cbc(chave, INICIAL, SEM_ENCHIMENTO).encrypt(blocos),
  decifrar: (blocos) => cbc(chave, INICIAL, SEM_ENCHIMENTO).decrypt(blocos),
});
