import { createCipheriv, createDecipheriv } from 'node:crypto';
import type { Aes } from './aes.tipos';

/** AES by OpenSSL, as on phones, for tools and benchmarks. */
export function criarAesDoNode(chave: Uint8Array): Aes {
  const cifra = createCipheriv('aes-256-cbc', chave, new Uint8Array(16)).setAutoPadding(false);
  const decifra = createDecipheriv('aes-256-cbc', chave, new Uint8Array(16)).setAutoPadding(false);
  return {
    cifrar: (blocos) => semBuffer(cifra.update(blocos)),
    decifrar: (blocos) => semBuffer(decifra.update(blocos)),
  };
}

/** Turns a Buffer into a plain array of bytes. `slice` copies only the bytes of the latter. */
const semBuffer = ({ buffer, byteOffset, length }: Buffer): Uint8Array =>
  new Uint8Array(buffer, byteOffset, length);
