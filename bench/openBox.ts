import { base64url } from '@scure/base';
import { Armazem } from '#/core/store/Armazem';
import { criarAesDoNode } from '#/core/store/aesDoNode';
import { PlanoStore } from '#/core/store/caixas';
import { ArquivosDoNode } from '#/platform/ArquivosDoNode';

const key = base64url.encode(new Uint8Array(32).fill(7));

/** The app's box of plans in a folder of this machine. */
export function openBox(folder: string) {
  const armazem = new Armazem({
    arquivos: new ArquivosDoNode(folder),
    segredos: { ler: async () => key, gravar: async () => {}, apagar: async () => {} },
    aleatorio: { bytes: (quantos) => crypto.getRandomValues(new Uint8Array(quantos)) },
    criarAes: criarAesDoNode,
    cifradas: [],
    relatar: (_, erro) => {
      throw erro;
    },
  });
  return { store: new PlanoStore(armazem), close: () => armazem.fechar() };
}
