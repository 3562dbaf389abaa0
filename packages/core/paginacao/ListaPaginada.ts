import { aosPoucos } from '#/base/aosPoucos';
import { Emissor } from '#/base/Emissor';
import { Fila } from '#/base/Fila';
import { quantosVieram } from '#/base/modelo';
import { emConjunto } from '#/core/sincronizacao/emConjunto';
import type { PaginaStore } from '#/core/store/caixas';
import type { LocalStore } from '#/core/store/LocalStore';
import { PaginaInfo } from '#/models/app';
import { relatarFalha } from '#/platform/relatarFalha';

const ITENS_POR_PAGINA = 20;
/**
 * After a restart, so many of the pages that people had gone through are kept and fetched again. A search goes through
 * all pages, and later starts shouldn't pay for it.
 */
const PAGINAS_APOS_REINICIO = 10;
/** The distance between the beginnings of two pages: they overlap. */
const passo = (itens: number): number => Math.ceil(itens * 0.75);

/**
 * Asks for a page of a list; the first is 1. Pages overlap by a quarter: when something leaves the list, what
 * follows moves up, and would else fall between two pages.
 */
export const consultaDaPagina = (pagina: number, itens = ITENS_POR_PAGINA) => ({
  $top: itens,
  $skip: (pagina - 1) * passo(itens),
});

/** A page with fewer items is the last. */
export const ehPaginaCheia = (pagina: readonly unknown[], itens = ITENS_POR_PAGINA): boolean =>
  quantosVieram(pagina) >= itens;

/** A list as the device has it: its items in order, and whether that is all that the back-end has. */
export interface ListaPublicada<T> {
  readonly itens: readonly T[];
  readonly ehPaginaFinal: boolean;
}

type ConsultarPagina<T> = (pagina: number) => Promise<readonly T[]>;

interface Opcoes<T> {
  /** The key under which the store keeps how many pages were fetched. */
  readonly nome: string;
  readonly ordem: (a: T, b: T) => number;
  /** Adds to an item from the back-end what only the device knows, such as a check-in. */
  readonly aoReceber?: (recebido: T, guardado: T | undefined) => T;
  /** Items that stay when the list begins anew, whatever page they are on. */
  readonly idsQueFicam?: () => Promise<ReadonlySet<number>>;
  /** Whether an item belongs to the list: one that is settled leaves it. */
  readonly pertence?: (item: T) => boolean;
  /** False for a list that the back-end gives as a whole. */
  readonly emPaginas?: boolean;
}

/**
 * A long list of the back-end, fetched page by page and kept on the device. `publicacoes` tells its changes. One
 * page is fetched at a time; if that fails, the list stays as it was.
 */
export class ListaPaginada<T extends { readonly id: number }> {
  readonly publicacoes = new Emissor<ListaPublicada<T>>();
  readonly #fila = new Fila();
  /** Changes run one after the other, so that none is based on an older item. */
  readonly #escrita = new Fila();
  /** The latest change of each item, numbered: an answer that was asked for earlier doesn't undo it. */
  readonly #mudancas = new Map<number, { readonly item: T | undefined; readonly vez: number }>();
  #vez = 0;
  /** Items that have left the list, but that a full phone couldn't delete. */
  readonly #presos = new Set<number>();
  /** How many items have left since the last page was fetched: so far has the rest moved up at the back-end. */
  #sairam = 0;
  /** The last page that was fetched in this run. */
  #ultimaPagina: number | undefined;

  constructor(
    private readonly store: LocalStore<T, number>,
    private readonly paginas: PaginaStore,
    private readonly opcoes: Opcoes<T>,
  ) {}

  /** Fetches again all pages that people have gone through. Whoever calls it meanwhile waits for the same answer. */
  readonly sincronizar = emConjunto((consultar: ConsultarPagina<T>) =>
    this.#fila.naVez(async () => {
      const desde = this.#vez;
      const sairam = this.#sairam;
      const ultimaPagina =
        this.#ultimaPagina ?? Math.min((await this.pagina()).currentPage, PAGINAS_APOS_REINICIO);
      let pagina = 1;
      let itens = await consultar(pagina);
      const todos = [...itens];
      while (pagina < ultimaPagina && ehPaginaCheia(itens)) {
        itens = await consultar(++pagina);
        todos.push(...itens);
      }
      await this.#escrita.naVez(async () => {
        const recebidos = await this.receber(todos, desde);
        await this.store.save([...(await this.queFicam()), ...recebidos]);
      });
      this.#sairam -= sairam;
      await this.concluir(pagina, itens);
    }),
  );

  /** Adds the next page, if there is one. */
  carregarMais(consultar: ConsultarPagina<T>): Promise<void> {
    return this.#fila.naVez(async () => {
      const { currentPage, isFinalPage } = await this.pagina();
      if (isFinalPage) return;
      const sairam = this.#sairam;
      const pagina = Math.max(1, currentPage + 1 - paginasQueSubiram(sairam));
      const itens = await this.buscar(() => consultar(pagina));
      this.#sairam -= sairam;
      await this.concluir(pagina, itens);
    });
  }

  /** Fetches these items and adds them, whatever page they are on. */
  async buscar(consultar: () => Promise<readonly T[]>): Promise<readonly T[]> {
    const desde = this.#vez;
    const itens = await consultar();
    await this.#escrita.naVez(async () => this.store.add(await this.receber(itens, desde)));
    return itens;
  }

  /** Fetches an item again, and once more if it changes on the device meanwhile: the answer may be older. */
  async atualizar(id: number, consultar: () => Promise<T>): Promise<T> {
    const antes = this.#mudancas.get(id);
    const recebido = await consultar();
    const atual = await this.#escrita.naVez(async () => {
      if (this.#mudancas.get(id) !== antes) return undefined;
      const item = this.comoSeGuarda(recebido, await this.store.fetchByKey(id));
      await this.por(item);
      return item;
    });
    return atual ?? this.atualizar(id, consultar);
  }

  async consultarTodos(): Promise<readonly T[]> {
    const { ordem } = this.opcoes;
    const itens = (await this.store.fetchAll()).filter(({ id }) => !this.#presos.has(id));
    // Of long records, the store has read only the beginning. The fields for `ordem` are read here, in small steps.
    const respirar = aosPoucos();
    for (const item of itens) {
      ordem(item, item);
      await respirar();
    }
    return itens.sort(ordem);
  }

  async ehPaginaFinal(): Promise<boolean> {
    return (await this.pagina()).isFinalPage;
  }

  consultarPorId(id: number): Promise<T | undefined> {
    return this.store.fetchByKey(id);
  }

  /** Those of these that are on the device. */
  consultarPorIds(ids: readonly number[]): Promise<readonly T[]> {
    return this.store.fetchByKeys(ids);
  }

  /** Stores an item. `publicar` must follow: until then nobody is told. */
  guardar(item: T): Promise<void> {
    return this.#escrita.naVez(() => this.por(item));
  }

  /** Changes the stored item, or `naFalta` if there is none. Gives the result. */
  mudar(id: number, mudanca: (atual: T) => T, naFalta?: T): Promise<T | undefined> {
    return this.trocar(id, mudanca, naFalta, (novo) => this.por(novo));
  }

  /** Changes what only the device knows of an item. No answer on its way is older because of that: both are joined. */
  marcar(id: number, marca: (atual: T) => T, naFalta?: T): Promise<T | undefined> {
    return this.trocar(id, marca, naFalta, async (novo) => {
      const mudanca = this.#mudancas.get(id);
      if (mudanca?.item) this.#mudancas.set(id, { ...mudanca, item: novo });
      await this.store.put(novo);
    });
  }

  private trocar(
    id: number,
    mudanca: (atual: T) => T,
    naFalta: T | undefined,
    guardar: (novo: T) => Promise<void>,
  ): Promise<T | undefined> {
    return this.#escrita.naVez(async () => {
      const atual = (await this.store.fetchByKey(id)) ?? naFalta;
      if (!atual) return undefined;
      const novo = mudanca(atual);
      await guardar(novo);
      return novo;
    });
  }

  excluir(id: number): Promise<void> {
    return this.#escrita.naVez(() => this.tirar(id));
  }

  /** The list as the device has it. */
  async consultar(): Promise<ListaPublicada<T>> {
    const [itens, ehPaginaFinal] = await Promise.all([this.consultarTodos(), this.ehPaginaFinal()]);
    return { itens, ehPaginaFinal };
  }

  async publicar(): Promise<void> {
    if (this.publicacoes.temOuvintes) this.publicacoes.emitir(await this.consultar());
  }

  private por(item: T): Promise<void> {
    if (!this.pertence(item)) return this.tirar(item.id);
    this.#mudancas.set(item.id, { item, vez: ++this.#vez });
    this.#presos.delete(item.id);
    return this.store.put(item);
  }

  private async tirar(id: number): Promise<void> {
    this.#mudancas.set(id, { item: undefined, vez: ++this.#vez });
    this.#sairam++;
    await this.store.excluirPorChave(id).catch((erro: unknown) => {
      this.#presos.add(id);
      relatarFalha(erro);
    });
  }

  private pertence(item: T): boolean {
    return this.opcoes.pertence?.(item) ?? true;
  }

  /** Merges an answer with the changes made since it was asked for. */
  private async receber(itens: readonly T[], desde: number): Promise<readonly T[]> {
    const mudou = (id: number) => (this.#mudancas.get(id)?.vez ?? 0) > desde;
    const mudados = [...this.#mudancas.values()].flatMap(({ item }) => (item && mudou(item.id) ? item : []));
    const guardados = new Map(
      this.opcoes.aoReceber && (await this.store.fetchAll()).map((item) => [item.id, item]),
    );
    const recebidos = itens.filter((item) => !mudou(item.id) && this.pertence(item));
    for (const { id } of recebidos) this.#presos.delete(id);
    return [...recebidos.map((item) => this.comoSeGuarda(item, guardados.get(item.id))), ...mudados];
  }

  private comoSeGuarda(recebido: T, guardado: T | undefined): T {
    return this.opcoes.aoReceber?.(recebido, guardado) ?? recebido;
  }

  private async queFicam(): Promise<readonly T[]> {
    const ids = await this.opcoes.idsQueFicam?.();
    return ids ? (await this.store.fetchAll()).filter(({ id }) => ids.has(id)) : [];
  }

  private async concluir(pagina: number, itens: readonly T[]): Promise<void> {
    const { nome, emPaginas = true } = this.opcoes;
    const isFinalPage = !emPaginas || !ehPaginaCheia(itens);
    this.#ultimaPagina = pagina;
    await this.paginas.put(new PaginaInfo({ currentPage: pagina, isFinalPage }), nome);
    await this.publicar();
  }

  private async pagina(): Promise<Pick<PaginaInfo, 'currentPage' | 'isFinalPage'>> {
    return (await this.paginas.fetchByKey(this.opcoes.nome)) ?? { currentPage: 0, isFinalPage: false };
  }
}

/** By how many pages the list has moved up. Pages overlap, so a few items that left make no difference. */
function paginasQueSubiram(sairam: number): number {
  const entrePaginas = passo(ITENS_POR_PAGINA);
  return Math.ceil(Math.max(0, sairam - (ITENS_POR_PAGINA - entrePaginas)) / entrePaginas);
}
