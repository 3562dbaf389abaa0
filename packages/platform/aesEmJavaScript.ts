import { cbc } from '@noble/ciphers/aes.js';
import type { Aes } from './aes.tipos';

const SEM_ENCHIMENTO = { disablePadding: true };
const INICIAL = new Uint8Array(16);

/** For browsers, whose own encryption lets its callers wait, and for tests. */
export const criarAesEmJavaScript = (chave: Uint8Array): Aes => ({
  cifrar: (blocos) => cbc(chave, INICIAL, SEM_ENCHIMENTO).encrypt(blocos),
  decifrar: (blocos) => cbc(chave, INICIAL, SEM_ENCHIMENTO).decrypt(blocos),
});
