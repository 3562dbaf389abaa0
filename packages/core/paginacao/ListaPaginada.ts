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
 * Once people have left the list, so many of the pages that they had gone through are kept and fetched again. A search
 * goes through all pages, and later refreshes shouldn't pay for it.
 */
const PAGINAS_DEPOIS = 10;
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
  /** As long as more follows, the last item of the pages. What lies below it is there only for other screens. */
  readonly ultimo?: number | undefined;
}

type ConsultarPagina<T> = (pagina: number) => Promise<readonly T[]>;

interface Opcoes<T> {
  /** The key under which the store keeps how many pages were fetched. */
  readonly nome: string;
  readonly ordem: (a: T, b: T) => number;
  /** Adds to an item from the back-end what only the device knows, such as a check-in. */
  readonly aoReceber?: (recebido: T, guardado: T | undefined) => T;
  /** Items that other screens show, too: they stay when the list begins anew, whatever page they are on. */
  readonly idsQueFicam?: () => Promise<ReadonlySet<number>>;
  /** Fetches those of them that the pages lack. Without it, they stay as they are. */
  readonly consultarPorIds?: (ids: readonly number[]) => Promise<readonly T[]>;
  /** Whether an item belongs to the list: one that is settled leaves it. */
  readonly pertence?: (item: T) => boolean;
  /** False for a list that the back-end gives as a whole. */
  readonly emPaginas?: boolean;
}

type Itens<T> = Map<number, T>;

/** Something that has made the list what it is: an answer, or a change made here. It is repeated on what was there before. */
type Passo<T> = (itens: Itens<T>, guardados: ReadonlyMap<number, T>) => void;

/** What has happened since a fetching has begun. */
interface Diario<T> {
  /** The items that were stored meanwhile: those that were asked for earlier have no step. */
  readonly itens: Itens<T>;
  readonly passos: Passo<T>[];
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
  /**
   * One for each fetching that is under way. An answer stands where it was asked for, since it may be older than what
   * came in before it.
   */
  readonly #diarios = new Set<Diario<T>>();
  /** Items that have left the list, but that a full phone couldn't delete. */
  readonly #presos = new Set<number>();
  /** How many items have left since the last page was fetched: so far has the rest moved up at the back-end. */
  #sairam = 0;
  /** What people may be looking at: so many pages, down to this item. Undefined while the list is on no screen. */
  #vista: { readonly paginas?: number; readonly ultimo?: number | undefined } | undefined;

  constructor(
    private readonly store: LocalStore<T, number>,
    private readonly paginas: PaginaStore,
    private readonly opcoes: Opcoes<T>,
  ) {}

  /** Call this when people open the list. */
  abrir(): void {
    this.#vista ??= {};
  }

  /** Call this when people leave the list. */
  deixar(): void {
    this.#vista = undefined;
  }

  /** Fetches again all pages that people have gone through. Whoever calls it meanwhile waits for the same answer. */
  readonly sincronizar = emConjunto((consultar: ConsultarPagina<T>) =>
    this.#fila.naVez(async () => {
      const sairam = this.#sairam;
      const { currentPage } = await this.pagina();
      const pedidas = this.#vista?.paginas ? currentPage : Math.min(currentPage, PAGINAS_DEPOIS);
      const { paginas = pedidas, ultimo } = this.#vista ?? {};
      let pagina = 0;
      let itens: readonly T[] = [];
      const buscar = async () => {
        const todos: T[] = [];
        // New items push the last ones to the next page. If these went, the others would move.
        const faltaOUltimo = () => ultimo !== undefined && todos.every(({ id }) => id !== ultimo);
        do {
          itens = await this.pedir(() => consultar(++pagina));
          todos.push(...itens);
        } while (this.temSeguinte(itens) && (pagina < paginas || (pagina === paginas && faltaOUltimo())));
        await this.buscarOsQueFicam(todos);
      };
      await this.receber(buscar, async (atuais) => {
        await this.store.save([...atuais.values()].filter((item) => this.pertence(item)));
        this.#presos.clear();
      });
      this.#sairam -= sairam;
      // Later refreshes shouldn't pay for a page that people haven't asked for.
      await this.concluir(pagina, itens, Math.min(pagina, Math.max(1, pedidas)));
    }),
  );

  /** Adds the next page, if there is one. */
  carregarMais(consultar: ConsultarPagina<T>): Promise<void> {
    this.abrir();
    return this.#fila.naVez(async () => {
      const { currentPage, isFinalPage } = await this.pagina();
      if (isFinalPage) return;
      const sairam = this.#sairam;
      const { paginas = currentPage } = this.#vista ?? {};
      const pagina = Math.max(1, paginas + 1 - paginasQueSubiram(sairam));
      const itens = await this.buscar(() => consultar(pagina));
      this.#sairam -= sairam;
      await this.concluir(pagina, itens);
    });
  }

  /** Fetches these items and adds them, whatever page they are on. */
  async buscar(consultar: () => Promise<readonly T[]>): Promise<readonly T[]> {
    const buscar = () => this.pedir(consultar);
    return this.receber(buscar, async (atuais, recebidos) => {
      const itens = recebidos.flatMap(({ id }) => atuais.get(id) ?? []);
      const saem = itens.filter((item) => !this.pertence(item)).map(({ id }) => id);
      for (const { id } of await this.store.fetchByKeys(saem)) await this.tirar(id);
      const ficam = itens.filter((item) => this.pertence(item));
      await this.store.add(ficam);
      this.ficam(ficam);
    });
  }

  /**
   * Fetches an item again, or has a new one created, and gives it as it is now. If the phone has no room for it, people
   * can go on all the same.
   */
  async atualizar(consultar: () => Promise<T>): Promise<T> {
    let atual: T | undefined;
    const buscar = () => this.pedir(async (): Promise<[T]> => [await consultar()]);
    const [recebido] = await this.receber(buscar, async (atuais, [{ id }]) => {
      atual = atuais.get(id);
      if (atual) await this.por(atual).catch(relatarFalha);
    });
    return atual ?? recebido;
  }

  async consultarTodos(): Promise<readonly T[]> {
    const { ordem } = this.opcoes;
    // Of long records, the store has read only the beginning. The fields for `ordem` are read here, in small steps.
    const respirar = aosPoucos();
    for (const item of await this.store.fetchAll()) {
      ordem(item, item);
      await respirar();
    }
    // That takes a while, and what is shown must never be older than what people have seen meanwhile.
    return (await this.store.fetchAll()).filter(({ id }) => !this.#presos.has(id)).sort(ordem);
  }

  async ehPaginaFinal(): Promise<boolean> {
    return (await this.pagina()).isFinalPage;
  }

  async consultarPorId(id: number): Promise<T | undefined> {
    return this.#presos.has(id) ? undefined : this.store.fetchByKey(id);
  }

  /** Those of these that are on the device. */
  async consultarPorIds(ids: readonly number[]): Promise<readonly T[]> {
    return (await this.store.fetchByKeys(ids)).filter(({ id }) => !this.#presos.has(id));
  }

  /** Stores an item. `publicar` must follow: until then nobody is told. */
  guardar(item: T): Promise<void> {
    return this.#escrita.naVez(() => {
      this.anotar((itens) => itens.set(item.id, item));
      return this.por(item);
    });
  }

  /** Changes the stored item, or `naFalta` if there is none. Gives the result. */
  mudar(id: number, mudanca: (atual: T) => T, naFalta?: T): Promise<T | undefined> {
    return this.#escrita.naVez(async () => {
      const atual = (await this.consultarPorId(id)) ?? naFalta;
      // An item that the device doesn't have may be on its way.
      this.anotar((itens) => {
        const item = itens.get(id);
        if (item) itens.set(id, mudanca(item));
      });
      const novo = atual && mudanca(atual);
      if (novo) await this.por(novo);
      return novo;
    });
  }

  excluir(id: number): Promise<void> {
    return this.#escrita.naVez(() => {
      this.anotar((itens) => itens.delete(id));
      return this.tirar(id);
    });
  }

  /** The list as the device has it. */
  async consultar(): Promise<ListaPublicada<T>> {
    const { isFinalPage, ultimo } = await this.pagina();
    return {
      itens: await this.consultarTodos(),
      ehPaginaFinal: isFinalPage,
      ...(!isFinalPage && { ultimo }),
    };
  }

  async publicar(): Promise<void> {
    if (this.publicacoes.temOuvintes) this.publicacoes.emitir(await this.consultar());
  }

  private por(item: T): Promise<void> {
    if (!this.pertence(item)) return this.tirar(item.id);
    this.ficam([item]);
    return this.store.put(item);
  }

  /** Lets these items stay, also if the list begins anew without them. */
  private ficam(guardados: readonly T[]): void {
    for (const item of guardados) {
      this.#presos.delete(item.id);
      for (const { itens } of this.#diarios) itens.set(item.id, item);
    }
  }

  private async tirar(id: number): Promise<void> {
    this.#sairam++;
    for (const { itens } of this.#diarios) itens.delete(id);
    await this.store.excluirPorChave(id).catch((erro: unknown) => {
      this.#presos.add(id);
      relatarFalha(erro);
    });
  }

  private anotar(passo: Passo<T>): void {
    for (const { passos } of this.#diarios) passos.push(passo);
  }

  private pertence(item: T): boolean {
    return this.opcoes.pertence?.(item) ?? true;
  }

  /** Asks the back-end within `receber`. */
  private async pedir<R extends readonly T[]>(consultar: () => Promise<R>): Promise<R> {
    let recebidos: R | undefined;
    this.anotar((itens, guardados) => {
      for (const item of recebidos ?? []) {
        itens.set(item.id, this.opcoes.aoReceber?.(item, guardados.get(item.id)) ?? item);
      }
    });
    recebidos = await consultar();
    return recebidos;
  }

  /**
   * Fetches items, and has them stored as they are by now. What was changed here or asked for meanwhile is repeated on
   * them: else they would undo that, or the news in them would be lost.
   */
  private async receber<R>(
    buscar: () => Promise<R>,
    guardar: (atuais: ReadonlyMap<number, T>, recebidos: R) => Promise<void>,
  ): Promise<R> {
    const diario: Diario<T> = { itens: new Map(), passos: [] };
    this.#diarios.add(diario);
    try {
      const recebidos = await buscar();
      await this.#escrita.naVez(async () => {
        const guardados = new Map(
          this.opcoes.aoReceber && (await this.store.fetchAll()).map((item) => [item.id, item]),
        );
        for (const passo of diario.passos) passo(diario.itens, guardados);
        await guardar(diario.itens, recebidos);
      });
      return recebidos;
    } finally {
      this.#diarios.delete(diario);
    }
  }

  /** Adds the items that other screens show and these pages lack. */
  private async buscarOsQueFicam(dasPaginas: readonly T[]): Promise<void> {
    const ids = new Set(await this.opcoes.idsQueFicam?.());
    for (const { id } of dasPaginas) ids.delete(id);
    if (ids.size === 0) return;
    const { consultarPorIds } = this.opcoes;
    if (consultarPorIds) await this.pedir(() => consultarPorIds([...ids]));
    else await this.#escrita.naVez(async () => this.ficam(await this.consultarPorIds([...ids])));
  }

  private temSeguinte(pagina: readonly T[]): boolean {
    return this.opcoes.emPaginas !== false && ehPaginaCheia(pagina);
  }

  private async concluir(pagina: number, itens: readonly T[], currentPage = pagina): Promise<void> {
    const isFinalPage = !this.temSeguinte(itens);
    const ultimo = itens.at(-1)?.id;
    if (this.#vista) this.#vista = { paginas: pagina, ultimo };
    await this.paginas.put(new PaginaInfo({ currentPage, isFinalPage, ultimo }), this.opcoes.nome);
    await this.publicar();
  }

  private async pagina(): Promise<PaginaInfo> {
    const { nome } = this.opcoes;
    return (await this.paginas.fetchByKey(nome)) ?? new PaginaInfo({ currentPage: 0, isFinalPage: false });
  }
}

/** By how many pages the list has moved up. Pages overlap, so a few items that left make no difference. */
function paginasQueSubiram(sairam: number): number {
  const entrePaginas = passo(ITENS_POR_PAGINA);
  return Math.ceil(Math.max(0, sairam - (ITENS_POR_PAGINA - entrePaginas)) / entrePaginas);
}
