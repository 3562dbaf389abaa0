import { ArquivosEmMemoria } from '#/platform/ArquivosEmMemoria';
import { criarAesEmJavaScript } from '#/platform/aesEmJavaScript';
import { type Ambiente, Armazem } from './Armazem';

/** Secrets that are kept in this map. */
export const segredosEmMemoria = (guardados = new Map<string, string>()): Ambiente['segredos'] => ({
  ler: async (nome) => guardados.get(nome),
  gravar: async (nome, valor) => void guardados.set(nome, valor),
  apagar: async (nome) => void guardados.delete(nome),
});

/** A store in memory, for tests. Parts of its environment can be replaced. */
export function armazemEmMemoria(ambiente: Partial<Ambiente> = {}): Armazem {
  return new Armazem({
    arquivos: new ArquivosEmMemoria(),
    segredos: segredosEmMemoria(),
    aleatorio: { bytes: (quantos) => crypto.getRandomValues(new Uint8Array(quantos)) },
    criarAes: criarAesEmJavaScript,
    cifradas: [],
    relatar: () => {},
    ...ambiente,
  });
}
