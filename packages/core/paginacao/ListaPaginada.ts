import { Subject } from 'rxjs';
import { Fila } from '#/base/Fila';
import { quantosVieram } from '#/base/modelo';
import { emConjunto } from '#/core/sincronizacao/emConjunto';
import type { PaginaStore } from '#/core/store/caixas';
import type { LocalStore } from '#/core/store/LocalStore';
import { PaginaInfo } from '#/models/app';

const ITENS_POR_PAGINA = 20;

/**
 * Asks for a page of a list; the first is 1. Pages overlap by a quarter: when something leaves the list, what
 * follows moves up, and would else fall between two pages.
 */
export const consultaDaPagina = (pagina: number, itens = ITENS_POR_PAGINA) => ({
  $top: itens,
  $skip: (pagina - 1) * Math.ceil(itens * 0.75),
});

/** A page that comes with fewer items is the last. */
export const ehPaginaCheia = (pagina: readonly unknown[], itens = ITENS_POR_PAGINA): boolean =>
  quantosVieram(pagina) >= itens;

/** What is kept of a list: its items in their order, and whether the back-end has more. */
interface ListaPublicada<T> {
  readonly itens: readonly T[];
  readonly ehPaginaFinal: boolean;
}

type ConsultarPagina<T> = (pagina: number) => Promise<readonly T[]>;

interface Opcoes<T> {
  /** Its name among the page records. */
  readonly nome: string;
  readonly ordem: (a: T, b: T) => number;
}

/**
 * A long list of the back-end, fetched page by page and kept on the device. Whoever shows it hears of its
 * changes. One page is fetched at a time, and nothing is touched when that fails.
 */
export class ListaPaginada<T extends { readonly id: number }> {
  readonly publicacoes = new Subject<ListaPublicada<T>>();
  readonly #fila = new Fila();
  /** What became of items while a page was on its way: an older answer doesn't undo it. */
  readonly #mudancas = new Map<number, T | undefined>();

  constructor(
    private readonly store: LocalStore<T, number>,
    private readonly paginas: PaginaStore,
    private readonly opcoes: Opcoes<T>,
  ) {}

  /** Begins anew with the first page; who asks for it meanwhile waits for the same answer. */
  readonly sincronizar = emConjunto((consultar: ConsultarPagina<T>) =>
    this.#buscar(async () => {
      const itens = await consultar(1);
      await this.store.save(this.#comMudancas(itens));
      await this.#concluir(1, itens);
    }),
  );

  /** Adds the next page, if there is one. */
  carregarMais(consultar: ConsultarPagina<T>): Promise<void> {
    return this.#buscar(async () => {
      const { currentPage, isFinalPage } = await this.#pagina();
      if (isFinalPage) return;
      const itens = await consultar(currentPage + 1);
      await this.store.add(this.#comMudancas(itens));
      await this.#concluir(currentPage + 1, itens);
    });
  }

  async consultarTodos(): Promise<readonly T[]> {
    return (await this.store.fetchAll()).sort(this.opcoes.ordem);
  }

  async ehPaginaFinal(): Promise<boolean> {
    return (await this.#pagina()).isFinalPage;
  }

  consultarPorId(id: number): Promise<T | undefined> {
    return this.store.fetchByKey(id);
  }

  /** Keeps an item as it is now. Nobody is told before `publicar`. */
  guardar(item: T): Promise<void> {
    this.#mudancas.set(item.id, item);
    return this.store.put(item);
  }

  excluir(id: number): Promise<void> {
    this.#mudancas.set(id, undefined);
    return this.store.excluirPorChave(id);
  }

  async publicar(): Promise<void> {
    const [itens, ehPaginaFinal] = await Promise.all([this.consultarTodos(), this.ehPaginaFinal()]);
    this.publicacoes.next({ itens, ehPaginaFinal });
  }

  #buscar(operacao: () => Promise<void>): Promise<void> {
    return this.#fila.naVez(() => {
      this.#mudancas.clear();
      return operacao();
    });
  }

  #comMudancas(itens: readonly T[]): readonly T[] {
    const mudados = [...this.#mudancas.values()].filter((item) => item !== undefined);
    return [...itens.filter(({ id }) => !this.#mudancas.has(id)), ...mudados];
  }

  async #concluir(pagina: number, itens: readonly T[]): Promise<void> {
    const info = new PaginaInfo({ currentPage: pagina, isFinalPage: !ehPaginaCheia(itens) });
    await this.paginas.put(info, this.opcoes.nome);
    await this.publicar();
  }

  async #pagina(): Promise<Pick<PaginaInfo, 'currentPage' | 'isFinalPage'>> {
    return (await this.paginas.fetchByKey(this.opcoes.nome)) ?? { currentPage: 0, isFinalPage: false };
  }
}
