import { ArquivosEmMemoria } from '#/platform/ArquivosEmMemoria';
import type { Arquivos } from '#/platform/arquivos.tipos';
import { Armazem } from './Armazem';
import { criarAes } from './aes';

/** For tests: nothing outlives it, and each has its own. */
export function armazemEmMemoria(arquivos: Arquivos = new ArquivosEmMemoria()): Armazem {
  const segredos = new Map<string, string>();
  return new Armazem({
    arquivos,
    segredos: {
      ler: async (nome) => segredos.get(nome),
      gravar: async (nome, valor) => void segredos.set(nome, valor),
      apagar: async (nome) => void segredos.delete(nome),
    },
    aleatorio: { bytes: (quantos) => crypto.getRandomValues(new Uint8Array(quantos)) },
    criarAes,
    cifradas: [],
    relatar: () => {},
  });
}
