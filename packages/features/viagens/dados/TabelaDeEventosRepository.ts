import { DataHora } from '#/base/DataHora';
import { doLogin } from '#/base/Escopo';
import { Fila } from '#/base/Fila';
import { GeneralException } from '#/base/falhas';
import { ehPaginaCheia } from '#/core/paginacao/ListaPaginada';
import { EventoStore, PaginaStore } from '#/core/store/caixas';
import { PaginaInfo } from '#/models/app';
import type { Evento } from '#/models/assistencia';
import { EVENTOS_POR_PAGINA, EventosDataSource, type Janela } from './EventosDataSource';

const PAGINA = 'tabela_de_eventos';
const UM_ANO = { dias: 365 };
const UM_ANO_ATRAS = { dias: -365 };
/** How many windows are searched before the list counts as complete. */
const ULTIMA_JANELA = 5;

/** How many past events the agenda shows first: about a screen. */
export const RECENTES = 12;

const porData = (um: Evento, outro: Evento): number => um.data.comparar(outro.data);

/**
 * The events that the next start shows first: the recent ones and those to come. However much later that is, they
 * include what is recent then. Undefined if there are too few.
 */
function primeirosDe(todos: readonly Evento[]): readonly Evento[] | undefined {
  const agora = DataHora.agora();
  const inicio = todos.findLastIndex(({ data }) => data.comparar(agora) <= 0) + 1 - RECENTES;
  return inicio < 0 ? undefined : todos.slice(inicio);
}

/**
 * The events of the agenda, as the back-end lists them for the user's expenses and trips. They come in pages from a
 * window of two years. When a window has no more pages, it moves back by a year.
 */
export class TabelaDeEventosRepository {
  #contadorDeJanelas = 1;
  /** Requests run one after the other: a page that arrives after the list has begun anew would leave a gap. */
  readonly #fila = new Fila();

  static readonly receita = doLogin(
    (ler) => new TabelaDeEventosRepository(ler(EventosDataSource), ler(EventoStore), ler(PaginaStore)),
  );

  constructor(
    private readonly eventos: EventosDataSource,
    private readonly store: EventoStore,
    private readonly paginas: PaginaStore,
  ) {}

  /**
   * Fetches the latest events, which replace all stored ones. With `manterAnteriores`, older events stay if there is no
   * gap between them and the new ones.
   */
  sincronizarTabelaDeEventos(isConsultor: boolean, manterAnteriores = false): Promise<void> {
    return this.#fila.naVez(async () => {
      const agora = DataHora.agora();
      const janela = { inicio: agora.mais(UM_ANO_ATRAS), fim: agora.mais(UM_ANO) };
      const { eventos, currentPage, saoTodos } = await this.consultarAteHoje(janela, isConsultor);
      const anteriores = manterAnteriores
        ? await this.anterioresA(eventos, saoTodos ? janela.inicio : undefined)
        : undefined;
      const todos = [
        ...(anteriores ?? []),
        ...this.reaproveitar(eventos, await this.consultarEventos()),
      ].sort(porData);
      await this.store.save(todos);
      if (!anteriores) this.#contadorDeJanelas = 1;
      const pagina = anteriores
        ? await this.consultarSincronizacaoDaTabelaDeEventos()
        : new PaginaInfo({ currentPage, isFinalPage: false, ...janela });
      await this.paginas.put(pagina.copyWith({ primeirosEventos: primeirosDe(todos) }), PAGINA);
    });
  }

  /** Fetches pages until today is reached: the latest events come first, and they may lie far in the future. */
  private async consultarAteHoje(janela: Janela, isConsultor: boolean) {
    const { inicioDoDia: hoje } = DataHora.agora();
    const eventos: Evento[] = [];
    for (let currentPage = 1; ; currentPage++) {
      const pagina = await this.eventos.consultarEventosDaApi(currentPage, janela, isConsultor);
      eventos.push(...pagina);
      const chegouAHoje = pagina.some(({ data }) => data.comparar(hoje) < 0);
      const saoTodos = !ehPaginaCheia(pagina, EVENTOS_POR_PAGINA);
      if (chegouAHoje || saoTodos) return { eventos, currentPage, saoTodos };
    }
  }

  /** Fetches the next page. Does nothing if there are no more. */
  carregarMaisEventos(isConsultor: boolean): Promise<void> {
    return this.#fila.naVez(async () => {
      const atual = await this.consultarSincronizacaoDaTabelaDeEventos();
      const { currentPage, isFinalPage, inicio, fim } = atual;
      if (isFinalPage) return;
      if (!inicio || !fim) throw new GeneralException('A tabela de eventos ainda não foi sincronizada');
      const pagina = await this.eventos.consultarEventosDaApi(currentPage + 1, { inicio, fim }, isConsultor);
      await this.store.add(this.reaproveitar(pagina, await this.consultarEventos()));
      const cheia = ehPaginaCheia(pagina, EVENTOS_POR_PAGINA);
      if (!cheia) this.#contadorDeJanelas++;
      const passo = cheia ? {} : UM_ANO_ATRAS;
      const proxima = atual.copyWith({
        currentPage: cheia ? currentPage + 1 : 0,
        isFinalPage: !cheia && this.#contadorDeJanelas >= ULTIMA_JANELA,
        inicio: inicio.mais(passo),
        fim: fim.mais(passo),
      });
      await this.paginas.put(proxima, PAGINA);
    });
  }

  async consultarSincronizacaoDaTabelaDeEventos(): Promise<PaginaInfo> {
    return (await this.paginas.fetchByKey(PAGINA)) ?? new PaginaInfo({ currentPage: 0, isFinalPage: false });
  }

  /** The window of the latest page. */
  async consultarJanelaDaTabelaDeEventos(): Promise<Janela | undefined> {
    const { currentPage, inicio, fim } = await this.consultarSincronizacaoDaTabelaDeEventos();
    if (!inicio || !fim) return undefined;
    // Page 0 means that the window has moved back and nothing was fetched from it yet.
    const passo = currentPage === 0 ? UM_ANO : {};
    return { inicio: inicio.mais(passo), fim: fim.mais(passo) };
  }

  /** All stored events, the oldest first. */
  async consultarEventos(): Promise<readonly Evento[]> {
    const { primeirosEventos = [] } = await this.consultarSincronizacaoDaTabelaDeEventos();
    return this.reaproveitar(await this.store.fetchAll(), primeirosEventos).sort(porData);
  }

  /** The stored events of which the agenda shows the first ones: often only these, otherwise all. */
  async consultarPrimeiros(): Promise<readonly Evento[]> {
    const { primeirosEventos } = await this.consultarSincronizacaoDaTabelaDeEventos();
    return primeirosEventos ?? this.consultarEventos();
  }

  /** Replaces events by equal earlier ones: as long as it is the same object, nothing is drawn anew. */
  private reaproveitar(eventos: readonly Evento[], anteriores: readonly Evento[]): Evento[] {
    const antes = new Map(anteriores.map((evento) => [this.store.keyOf(evento), evento]));
    return eventos.map((evento) => {
      const anterior = antes.get(this.store.keyOf(evento));
      return anterior?.igualA(evento) ? anterior : evento;
    });
  }

  /**
   * The stored events that are older than these. With `inicio`, these are all since then: others have disappeared from
   * the back-end. Undefined if events between the stored ones and these may be missing.
   */
  private async anterioresA(
    recebidos: readonly Evento[],
    inicio: DataHora | undefined,
  ): Promise<readonly Evento[] | undefined> {
    const guardados = await this.consultarEventos();
    if (inicio) {
      const jaBuscou = (await this.consultarSincronizacaoDaTabelaDeEventos()).inicio;
      return jaBuscou && guardados.filter(({ data }) => data.comparar(inicio) < 0);
    }
    const [maisAntigo] = [...recebidos].sort(porData);
    if (!maisAntigo || !guardados.some((evento) => evento.igualA(maisAntigo))) return undefined;
    return guardados.filter((evento) => porData(evento, maisAntigo) <= 0);
  }
}
