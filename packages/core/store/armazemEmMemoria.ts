import { ArquivosEmMemoria } from '#/platform/ArquivosEmMemoria';
import { criarAesEmJavaScript } from '#/platform/aesEmJavaScript';
import { type Ambiente, Armazem } from './Armazem';

/** A store in memory, for tests. Parts of its environment can be replaced. */
export function armazemEmMemoria(ambiente: Partial<Ambiente> = {}): Armazem {
  const segredos = new Map<string, string>();
  return new Armazem({
    arquivos: new ArquivosEmMemoria(),
    segredos: {
      ler: async (nome) => segredos.get(nome),
      gravar: async (nome, valor) => void segredos.set(nome, valor),
      apagar: async (nome) => void segredos.delete(nome),
    },
    aleatorio: { bytes: (quantos) => crypto.getRandomValues(new Uint8Array(quantos)) },
    criarAes: criarAesEmJavaScript,
    cifradas: [],
    relatar: () => {},
    ...ambiente,
  });
}
