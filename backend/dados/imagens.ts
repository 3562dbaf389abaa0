import { readFileSync } from 'node:fs';

/** A picture drawn by `imagens/desenhar.mts`. */
export const imagem = (nome: string) =>
  new Uint8Array(readFileSync(new URL(`../imagens/${nome}.png`, import.meta.url)));
