import { readFileSync } from 'node:fs';

const lidas = new Map<string, Uint8Array<ArrayBuffer>>();

/** Loads a picture that was drawn by `npm run pictures`. Many receipts share one. */
export function imagem(nome: string): Uint8Array<ArrayBuffer> {
  const lida =
    lidas.get(nome) ?? new Uint8Array(readFileSync(new URL(`../imagens/${nome}.png`, import.meta.url)));
  lidas.set(nome, lida);
  return lida;
}
