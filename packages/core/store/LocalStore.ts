import { doApp } from '#/base/Escopo';
import {
  AppException,
  causaDaExcecao,
  causaDoErro,
  GeneralException,
  nomeDoTipo,
  StoreError,
  StoreException,
} from '#/base/falhas';
import type { ClasseComTipo } from '#/base/modelo';
import { type Armazem, armazemLocal } from './Armazem';
import type { Caixa } from './Caixa';
import type { Chave } from './quadros';
import type { ClasseArmazenavel } from './TabelaDeTipos';

/**
 * What features keep on the device: one box of records of one kind. Stores hold nothing themselves; make as
 * many as you like. What an operation changed is on the disk once its promise resolves.
 */
export abstract class LocalStore<T extends object, K extends Chave> {
  abstract readonly boxName: string;
  abstract readonly registro: ClasseArmazenavel;
  abstract readonly encrypted: boolean;
  /** The key that a record is kept under; the box numbers those that have none. */
  abstract readonly keyOf: (item: T) => K | undefined;

  static readonly receita = doApp(
    (ler, Classe: new (armazem: Armazem) => object) => new Classe(ler(armazemLocal)),
  );

  constructor(private readonly armazem: Armazem) {}

  /** Keeps a record, in place of the one that had its key. */
  put(item: T, chave: K | undefined = this.keyOf(item)): Promise<void> {
    return this.#com('put', (caixa) => caixa.gravar([[chave, item]]));
  }

  /** Keeps all of these in one write. Of two with the same key the later one stays. */
  add(itens: readonly T[]): Promise<void> {
    return this.#com('add', (caixa) => caixa.gravar(this.#comChaves(itens)));
  }

  /** Makes these the whole content. Whatever happens meanwhile, there is the old list afterwards or the new one. */
  save(itens: readonly T[]): Promise<void> {
    return this.#com('save', (caixa) => caixa.substituir(this.#comChaves(itens)));
  }

  /** The record of a box that holds a single one. */
  fetch(): Promise<T | undefined> {
    return this.#com('fetch', (caixa) => caixa.ler(0));
  }

  fetchByKey(chave: K): Promise<T | undefined> {
    return this.#com('fetch', (caixa) => caixa.ler(chave));
  }

  /** Those of these records that there are. */
  fetchByKeys(chaves: readonly K[]): Promise<T[]> {
    return this.#com('fetch', (caixa) => caixa.lerAlguns(chaves));
  }

  /** All records in the order of their keys: numbers first, then texts. */
  fetchAll(): Promise<T[]> {
    return this.#com('fetchAll', (caixa) => caixa.lerTudo());
  }

  /** Deletes all records but these, in one step. */
  async manterSomente(chaves: ReadonlySet<K>): Promise<void> {
    const ficam = (await this.fetchAll()).filter((item) => {
      const chave = this.keyOf(item);
      return chave !== undefined && chaves.has(chave);
    });
    await this.save(ficam);
  }

  clear(): Promise<void> {
    return this.#com('clear', (caixa) => caixa.substituir([]));
  }

  /** Nothing happens when there is no such record. What goes wrong here comes as it is. */
  async excluirPorChave(chave: K): Promise<void> {
    const caixa = await this.armazem.openBox<T>(this);
    await caixa.excluir(chave);
  }

  async deleteItem(item: T): Promise<void> {
    const chave = this.keyOf(item);
    if (chave !== undefined) await this.excluirPorChave(chave);
  }

  #comChaves(itens: readonly T[]): [K | undefined, T][] {
    return itens.map((item) => [this.keyOf(item), item]);
  }

  /** Runs an operation on the open box; whatever goes wrong leaves as a failure of this store. */
  async #com<R>(acao: string, operacao: (caixa: Caixa<T>) => Promise<R>): Promise<R> {
    try {
      return await operacao(await this.armazem.openBox<T>(this));
    } catch (erro) {
      throw mapStoreError(this, acao, erro);
    }
  }
}

/** The failure that says in which store and in which operation something went wrong. */
function mapStoreError(store: { readonly boxName: string }, acao: string, erro: unknown): Error {
  const area = nomeDoTipo(store);
  const local = { acao, area, package: store.boxName, key: `store_${area}` };
  if (erro instanceof AppException) return new StoreException({ ...local, cause: causaDaExcecao(erro) });
  if (erro instanceof Error) return new StoreError({ ...local, cause: causaDoErro(erro, local) });
  return new GeneralException(`Erro de exceção em ${area}`);
}

interface OpcoesDaCaixa<T, K extends Chave> {
  /** Not given for a box that holds a single record. */
  readonly keyOf?: (item: T) => K | undefined;
  /** For private data that can be fetched again; a lost key loses it. */
  readonly encrypted?: boolean;
  /** For what belongs to the device: it stays when the person logs out. */
  readonly doAparelho?: boolean;
  /** For what waits to be sent: it stays until its owner has sent it or logs out, whoever comes in between. */
  readonly deSaida?: boolean;
  /** For what can be fetched again: above so many bytes, the oldest records leave. */
  readonly limite?: number;
}

/** Describes a box: `class PlanoStore extends caixa('planos', Plano, { keyOf: (plano) => plano.id }) {}` */
export function caixa<T extends object, K extends Chave = number>(
  nome: string,
  registro: ClasseComTipo<T> & ClasseArmazenavel,
  {
    keyOf = () => 0 as K,
    encrypted = false,
    doAparelho = false,
    deSaida = false,
    limite,
  }: OpcoesDaCaixa<T, K> = {},
) {
  return class extends LocalStore<T, K> {
    static readonly boxName = nome;
    static readonly registro = registro;
    static readonly encrypted: boolean = encrypted;
    static readonly doAparelho: boolean = doAparelho;
    static readonly deSaida: boolean = deSaida;
    /** Where the records lie whose owners have these. */
    static readonly caixaDoDono: string = nome;
    readonly boxName = nome;
    readonly encrypted: boolean = encrypted;
    readonly limite = limite;
    readonly registro = registro;
    readonly keyOf = keyOf;
  };
}
