import { readFileSync } from 'node:fs';

/** A picture that `npm run pictures` drew. */
export const imagem = (nome: string) =>
  new Uint8Array(readFileSync(new URL(`../imagens/${nome}.png`, import.meta.url)));
