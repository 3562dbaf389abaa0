/** What a scope gives by type: a class, or a name for what has no class of its own. */
export type Chave<T> = (abstract new (...argumentos: never[]) => T) | Nome<T>;

/** Names a setting or a value in a scope: `const enderecoDoBackend = new Nome<string>('enderecoDoBackend')`. */
export class Nome<T> {
  /** Always empty; it lets the compiler tell one name's type from another's. */
  readonly tipo?: T;
  constructor(readonly texto: string) {}
}

export type Ler = <T>(chave: Chave<T>) => T;

interface Fechavel {
  fechar(): void;
}
const ehFechavel = (objeto: unknown): objeto is Fechavel =>
  typeof objeto === 'object' && objeto !== null && typeof (objeto as Partial<Fechavel>).fechar === 'function';

/**
 * Hands out the app's objects by type. Each is made when it is first read, and there is one of it:
 *
 *   escopo.prover(PlanoRepository, (ler) => new PlanoRepository(ler(ApiClient)));
 *
 * There are two lifetimes: the app's scope, and the one of the person who is logged in, a child of
 * the app's that is made anew at each login, so that nothing of the former user survives.
 */
export class Escopo {
  readonly #receitas = new Map<Chave<unknown>, (ler: Ler) => unknown>();
  readonly #objetos = new Map<Chave<unknown>, unknown>();
  readonly #emCriacao: Chave<unknown>[] = [];
  #fechado = false;

  constructor(private readonly pai?: Escopo) {}

  prover<T>(chave: Chave<T>, criar: (ler: Ler) => T): this {
    if (this.#receitas.has(chave)) throw new Error(`${nomeDaChave(chave)} já é provido neste escopo`);
    this.#receitas.set(chave, criar);
    return this;
  }

  readonly ler: Ler = <T>(chave: Chave<T>): T => {
    if (this.#fechado) throw new Error(`${nomeDaChave(chave)} lido de um escopo fechado`);
    if (this.#objetos.has(chave)) return this.#objetos.get(chave) as T;
    const criar = this.#receitas.get(chave);
    if (!criar) {
      if (this.pai) return this.pai.ler(chave);
      throw new Error(`Nenhum escopo provê ${nomeDaChave(chave)}`);
    }
    if (this.#emCriacao.includes(chave)) {
      throw new Error(`Dependência circular: ${[...this.#emCriacao, chave].map(nomeDaChave).join(' → ')}`);
    }
    this.#emCriacao.push(chave);
    try {
      const objeto = criar(this.ler) as T;
      this.#objetos.set(chave, objeto);
      return objeto;
    } finally {
      this.#emCriacao.pop();
    }
  };

  /** Closes what it made, the latest first: blocs let go of their subscriptions before repositories end. */
  fechar(): void {
    this.#fechado = true;
    for (const objeto of [...this.#objetos.values()].reverse()) if (ehFechavel(objeto)) objeto.fechar();
    this.#objetos.clear();
  }
}

const nomeDaChave = (chave: Chave<unknown>): string => (chave instanceof Nome ? chave.texto : chave.name);
