import { armazemEmMemoria } from '#/core/store/armazemEmMemoria';
import { caixa } from '#/core/store/LocalStore';
import { Moeda } from '#/models/planos';
import { ArquivosDoNode } from '#/platform/ArquivosDoNode';

/** The operations of the writing process. The test calculates the same ones from the same seed. */

export interface Operacao {
  readonly tipo: 'put' | 'add' | 'save' | 'excluir';
  readonly itens: readonly Moeda[];
}

class ClaraStore extends caixa('clara', Moeda, { keyOf: ({ codigo }) => codigo }) {}
class CifradaStore extends caixa('cifrada', Moeda, { keyOf: ({ codigo }) => codigo, encrypted: true }) {}
/** Shows that the key is right, even if all records of the other box are damaged. */
export class IntactaStore extends caixa('intacta', Moeda, { encrypted: true }) {}

export function abrir(pasta: string, cifrada: boolean) {
  const armazem = armazemEmMemoria({
    arquivos: new ArquivosDoNode(pasta),
    segredos: { ler: async () => `${'A'.repeat(43)}=`, gravar: async () => {}, apagar: async () => {} },
    cifradas: [IntactaStore.boxName],
  });
  return { armazem, store: new (cifrada ? CifradaStore : ClaraStore)(armazem) };
}

/** A generator of numbers from 0 up to 1. The same seed always gives the same numbers. */
export function sorteio(semente: number): () => number {
  let estado = semente;
  return () => {
    estado = (estado + 0x6d2b79f5) | 0;
    let t = Math.imul(estado ^ (estado >>> 15), 1 | estado);
    t ^= t + Math.imul(t ^ (t >>> 7), 61 | t);
    return ((t ^ (t >>> 14)) >>> 0) / 2 ** 32;
  };
}

export function* operacoes(semente: number): Generator<Operacao> {
  const sortear = sorteio(semente);
  const ate = (maximo: number) => Math.floor(sortear() * maximo);
  for (let vez = 0; ; vez++) {
    const item = () =>
      new Moeda({
        codigo: String(ate(30)),
        nome: `${semente}/${vez} ${'x'.repeat(ate(vez % 9 ? 3000 : 700_000))}`,
      });
    const tipo = (['put', 'put', 'put', 'add', 'save', 'excluir'] as const)[ate(6)] ?? 'put';
    const quantos = tipo === 'add' || tipo === 'save' ? ate(20) : 1;
    yield { tipo, itens: Array.from({ length: quantos }, item) };
  }
}
