/** How long an object lives: as the app does, or as one login. */
type Vida = 'app' | 'login';

/** Says how an object of a class is made, and how long it lives. It stands beside the constructor. */
export interface Receita<V extends Vida = Vida> {
  readonly vida: V;
  readonly criar: (ler: Ler, classe: never) => object;
  /** Each login makes another object besides the app's. */
  readonly emCadaEscopo?: boolean;
}

/**
 * One for the whole run of the app. The compiler refuses to give it what belongs to a login:
 *
 *   static readonly receita = doApp((ler) => new IdiomaRepository(ler(IdiomaStore)));
 */
export const doApp = (criar: (ler: LerDoApp, classe: never) => object): Receita<'app'> => ({
  vida: 'app',
  criar,
});

/** One for the app, and another for each login, which ends with it: for what acts in the name of who is logged in. */
export const emCadaEscopo = (criar: (ler: LerDoApp, classe: never) => object): Receita<'app'> => ({
  ...doApp(criar),
  emCadaEscopo: true,
});

/** One for each login: nothing of it is left for the next person. */
export const doLogin = (criar: (ler: Ler, classe: never) => object): Receita<'login'> => ({
  vida: 'login',
  criar,
});

/** The key of a value that has no class with a recipe, such as an address: a scope says with `prover` what it is. */
export class Nome<T> {
  /** Always empty; it lets the compiler tell one name's type from another's. */
  readonly tipo?: T;
  constructor(readonly texto: string) {}
}

type ComReceita<T, V extends Vida> = (abstract new (
  ...argumentos: never[]
) => T) & {
  readonly receita: Receita<V>;
};

/** What `ler` takes: a class with a recipe, or a name. */
export type Chave<T, V extends Vida = Vida> = ComReceita<T, V> | Nome<T>;

export const ehChave = <T>(qual: Chave<T> | ((ler: Ler) => T)): qual is Chave<T> =>
  qual instanceof Nome || 'receita' in qual;

export type Ler = <T>(chave: Chave<T>) => T;
type LerDoApp = <T>(chave: Chave<T, 'app'>) => T;

interface Fechavel {
  fechar(): void;
}
const ehFechavel = (objeto: unknown): objeto is Fechavel =>
  typeof objeto === 'object' && objeto !== null && typeof (objeto as Partial<Fechavel>).fechar === 'function';

/**
 * Hands out the app's objects by type: `ler(PlanoRepository)`. Each is made by its class's recipe when it is first
 * read, and there is one of it. The app has a scope, and each login one of its own below it.
 */
export class Escopo {
  readonly #receitas = new Map<Chave<unknown>, (ler: Ler) => unknown>();
  readonly #objetos = new Map<Chave<unknown>, unknown>();
  readonly #emCriacao: Chave<unknown>[] = [];
  #fechado = false;

  /** The app's scope has no parent, a login's has the app's. */
  constructor(private readonly pai?: Escopo) {}

  /** Gives a name its value. Tests also replace classes by other objects. */
  prover<T>(chave: Chave<T>, criar: (ler: Ler) => T): this {
    if (this.#receitas.has(chave)) throw new Error(`${nomeDaChave(chave)} já é provido neste escopo`);
    this.#receitas.set(chave, criar);
    return this;
  }

  readonly ler: Ler = <T>(chave: Chave<T>): T => {
    if (this.#fechado) throw new Error(`${nomeDaChave(chave)} lido de um escopo fechado`);
    if (this.#objetos.has(chave)) return this.#objetos.get(chave) as T;
    if (!this.#receitas.has(chave) && this.pai && !ehDeCadaLogin(chave)) return this.pai.ler(chave);
    const objeto = this.criar(chave);
    this.#objetos.set(chave, objeto);
    return objeto;
  };

  /** Makes a new object that the scope doesn't keep: the caller closes it. */
  criar<T>(chave: Chave<T>): T {
    if (this.#emCriacao.includes(chave)) {
      throw new Error(`Dependência circular: ${[...this.#emCriacao, chave].map(nomeDaChave).join(' → ')}`);
    }
    this.#emCriacao.push(chave);
    try {
      return (this.#receitas.get(chave) ?? this.receitaDaClasse(chave))(this.ler) as T;
    } finally {
      this.#emCriacao.pop();
    }
  }

  /** Closes what it made, the latest first: blocs let go of their subscriptions before repositories end. */
  fechar(): void {
    this.#fechado = true;
    for (const objeto of [...this.#objetos.values()].reverse()) if (ehFechavel(objeto)) objeto.fechar();
    this.#objetos.clear();
  }

  private receitaDaClasse(chave: Chave<unknown>): (ler: Ler) => unknown {
    if (chave instanceof Nome) throw new Error(`Nenhum escopo provê ${chave.texto}`);
    if (ehDoLogin(chave) && !this.pai) throw new Error(`${chave.name} pertence a um login`);
    return (ler) => chave.receita.criar(ler, chave as never);
  }
}

const ehDoLogin = (chave: Chave<unknown>): boolean =>
  !(chave instanceof Nome) && chave.receita.vida === 'login';

const ehDeCadaLogin = (chave: Chave<unknown>): boolean =>
  ehDoLogin(chave) || (!(chave instanceof Nome) && chave.receita.emCadaEscopo === true);

const nomeDaChave = (chave: Chave<unknown>): string => (chave instanceof Nome ? chave.texto : chave.name);
