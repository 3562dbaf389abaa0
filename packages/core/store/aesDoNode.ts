import { createCipheriv, createDecipheriv } from 'node:crypto';
import type { Aes } from './Cifra';

/** The same bytes as `criarAes`, by the machine's own instructions: for tools and benchmarks. */
export const criarAesDoNode = (chave: Uint8Array): Aes => ({
  cifrar: (blocos, inicial) =>
    semBuffer(createCipheriv('aes-256-cbc', chave, inicial).setAutoPadding(false).update(blocos)),
  decifrar: (blocos, inicial) =>
    semBuffer(createDecipheriv('aes-256-cbc', chave, inicial).setAutoPadding(false).update(blocos)),
});

/** A Buffer's `slice` copies nothing, unlike that of other bytes. */
const semBuffer = ({ buffer, byteOffset, length }: Buffer): Uint8Array =>
  new Uint8Array(buffer, byteOffset, length);
