import { readFileSync } from 'node:fs';

const lidas = new Map<string, Uint8Array<ArrayBuffer>>();

/** A picture that `npm run pictures` drew. Many receipts show the same one. */
export function imagem(nome: string): Uint8Array<ArrayBuffer> {
  const lida =
    lidas.get(nome) ?? new Uint8Array(readFileSync(new URL(`../imagens/${nome}.png`, import.meta.url)));
  lidas.set(nome, lida);
  return lida;
}
