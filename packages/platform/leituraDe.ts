import type { Leitura } from './arquivos.tipos';

/** Reads a file that is in the memory as a whole. */
export const leituraDe = (bytes: Uint8Array): Leitura => ({
  tamanho: bytes.length,
  bytes,
  ler: (inicio, fim) => bytes.slice(inicio, fim),
});
