import { Caixa } from './Caixa';

interface DescricaoDaCaixa {
  readonly boxName: string;
  readonly encrypted: boolean;
}

/**
 * All boxes of one folder. A box opens when it is first used. Tests make one in memory:
 *
 *   const planos = new PlanoStore(armazemEmMemoria());
 */
export class Armazem {
  readonly #caixas = new Map<string, Promise<Caixa<unknown>>>();

  openBox<T>({ boxName }: DescricaoDaCaixa): Promise<Caixa<T>> {
    const nome = boxName.toLowerCase();
    const caixa = this.#caixas.get(nome) ?? Promise.resolve(new Caixa());
    this.#caixas.set(nome, caixa);
    return caixa as Promise<Caixa<T>>;
  }
}
