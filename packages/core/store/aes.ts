/*
 * Adapts AES in CBC mode to `Aes` without padding: lengths must be multiples of 16 bytes and stay
 * unchanged.
 */
import { cbc } from '@noble/ciphers/aes.js';
import type { Aes } from './Cifra';

const SEM_ENCHIMENTO = { disablePadding: true };

/** In plain JavaScript, for phones and browsers. */
export const criarAes = (chave: Uint8Array): Aes => ({
  cifrar: (blocos, inicial) => cbc(chave, inicial, SEM_ENCHIMENTO).encrypt(blocos),
  decifrar: (blocos, inicial) => cbc(chave, inicial, SEM_ENCHIMENTO).decrypt(blocos),
});
