/*
 * Opens a PlanoStore over an Armazem with files in the given folder. The caller supplies the
 * cipher, and close() closes that Armazem.
 */
import { base64url } from '@scure/base';
import { Armazem } from '#/core/store/Armazem';
import { PlanoStore } from '#/core/store/caixas';
import { ArquivosDoNode } from '#/platform/ArquivosDoNode';
import type { Aes } from '#/platform/aes.tipos';

/**
 * The key is the same at each opening, so a folder filled earlier can be opened again with it.
 */
const key = base64url.encode(new Uint8Array(32).fill(7));

export type CreateAes = (key: Uint8Array) => Aes;

/** Opens the app's box of plans in a folder of this machine. */
export function openBox(folder: string, criarAes: CreateAes) {
  const armazem = new Armazem({
    arquivos: new ArquivosDoNode(folder),
    segredos: { ler: async () => key, gravar: async () => {}, apagar: async () => {} },
    aleatorio: { bytes: (quantos) => crypto.getRandomValues(new Uint8Array(quantos)) },
    criarAes,
    cifradas: [],
    relatar: (_, erro) => {
      throw erro;
    },
  });
  return { store: new PlanoStore(armazem), close: () => armazem.fechar() };
}
