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
 * Stores the records of one kind in a box on the device. The store itself has no state, so you can make as many as you
 * like. Once the promise of an operation resolves, its changes are on the disk.
 */
export abstract class LocalStore<T extends object, K extends Chave> {
  abstract readonly boxName: string;
  abstract readonly registro: ClasseArmazenavel;
  abstract readonly encrypted: boolean;
  /** Gives the key of a record. Records without a key are numbered by the box. */
  abstract readonly keyOf: (item: T) => K | undefined;

  static readonly receita = doApp(
    (ler, Classe: new (armazem: Armazem) => object) => new Classe(ler(armazemLocal)),
  );

  constructor(private readonly armazem: Armazem) {}

  /** Stores a record. It replaces the one with the same key. */
  put(item: T, chave: K | undefined = this.keyOf(item)): Promise<void> {
    return this.com('put', (caixa) => caixa.gravar([[chave, item]]));
  }

  /** Stores all these records in one write. If two have the same key, the later one stays. */
  add(itens: readonly T[]): Promise<void> {
    return this.com('add', (caixa) => caixa.gravar(this.comChaves(itens)));
  }

  /** Replaces the whole content. If the app is killed meanwhile, the box has either the old list or the new one. */
  save(itens: readonly T[]): Promise<void> {
    return this.com('save', (caixa) => caixa.substituir(this.comChaves(itens)));
  }

  /** The record of a box that holds a single one. */
  fetch(): Promise<T | undefined> {
    return this.com('fetch', (caixa) => caixa.ler(0));
  }

  fetchByKey(chave: K): Promise<T | undefined> {
    return this.com('fetch', (caixa) => caixa.ler(chave));
  }

  /** The records with these keys, as far as there are any. */
  fetchByKeys(chaves: readonly K[]): Promise<T[]> {
    return this.com('fetch', (caixa) => caixa.lerAlguns(chaves));
  }

  /** All records in the order of their keys: numbers first, then texts. */
  fetchAll(): Promise<T[]> {
    return this.com('fetchAll', (caixa) => caixa.lerTudo());
  }

  /** Deletes all other records in one step. */
  async manterSomente(chaves: ReadonlySet<K>): Promise<void> {
    const ficam = (await this.fetchAll()).filter((item) => {
      const chave = this.keyOf(item);
      return chave !== undefined && chaves.has(chave);
    });
    await this.save(ficam);
  }

  clear(): Promise<void> {
    return this.com('clear', (caixa) => caixa.substituir([]));
  }

  /** Deletes a record, if there is one with this key. Failures are thrown unchanged. */
  async excluirPorChave(chave: K): Promise<void> {
    const caixa = await this.armazem.openBox<T>(this);
    await caixa.excluir(chave);
  }

  async deleteItem(item: T): Promise<void> {
    const chave = this.keyOf(item);
    if (chave !== undefined) await this.excluirPorChave(chave);
  }

  private comChaves(itens: readonly T[]): [K | undefined, T][] {
    return itens.map((item) => [this.keyOf(item), item]);
  }

  /** Runs an operation on the open box. Any failure is thrown as a failure of this store. */
  private async com<R>(acao: string, operacao: (caixa: Caixa<T>) => Promise<R>): Promise<R> {
    try {
      return await operacao(await this.armazem.openBox<T>(this));
    } catch (erro) {
      throw mapStoreError(this, acao, erro);
    }
  }
}

/** Makes a failure that names the store and the operation. */
function mapStoreError(store: { readonly boxName: string }, acao: string, erro: unknown): Error {
  const area = nomeDoTipo(store);
  const local = { acao, area, package: store.boxName, key: `store_${area}` };
  if (erro instanceof AppException) return new StoreException({ ...local, cause: causaDaExcecao(erro) });
  if (erro instanceof Error) return new StoreError({ ...local, cause: causaDoErro(erro, local) });
  return new GeneralException(`Erro de exceção em ${area}`);
}

interface OpcoesDaCaixa<T, K extends Chave> {
  /** Gives the key of a record. Leave it out if the box holds a single record. */
  readonly keyOf?: (item: T) => K | undefined;
  /** For private data that can be fetched again. If the key is lost, they are deleted. */
  readonly encrypted?: boolean;
  /** For data that belong to the device: they stay after a logout. */
  readonly doAparelho?: boolean;
  /**
   * For what waits to be sent: it stays until its owner has sent it or logs out, even if others
   * use the device meanwhile.
   */
  readonly deSaida?: boolean;
  /**
   * The most bytes of the box, for data that can be fetched again. If there are more, the oldest records are deleted.
   */
  readonly limite?: number;
}

/** Makes the class for a box: `class PlanoStore extends caixa('planos', Plano, { keyOf: (plano) => plano.id }) {}` */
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
    /** The name of the box whose records say to whom the records of this box belong. */
    static readonly caixaDoDono: string = nome;
    readonly boxName = nome;
    readonly encrypted: boolean = encrypted;
    readonly limite = limite;
    readonly registro = registro;
    readonly keyOf = keyOf;
  };
}
