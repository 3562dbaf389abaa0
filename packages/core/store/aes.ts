import { cbc } from '@noble/ciphers/aes.js';
import type { Aes } from './Cifra';

/** In plain JavaScript, for phones and browsers. */
export function criarAes(chave: Uint8Array): Aes {
  const inicio = new Uint8Array(16);
  const modo = () => cbc(chave, inicio, { disablePadding: true });
  return {
    cifrar: (blocos) => modo().encrypt(blocos),
    decifrar: (blocos) => modo().decrypt(blocos),
  };
}
