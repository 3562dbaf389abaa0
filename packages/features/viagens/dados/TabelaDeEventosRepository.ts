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
/** Of what people have gone through, so many pages are fetched again. */
const PAGINAS_DE_NOVO = 10;

/** So many events of a page come again with the next one. */
const REPETIDOS = EVENTOS_POR_PAGINA / 4;

/** How many past events the agenda shows first: about a screen. */
const RECENTES = 12;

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

/** Whether today may still follow: the latest events come first, and they may lie far in the future. */
const falta = ({ currentPage }: PaginaInfo, recebidos: readonly Evento[]): boolean =>
  currentPage > 0 && !recebidos.some(({ data }) => data.comparar(DataHora.agora().inicioDoDia) < 0);

/**
 * The events of the agenda, as the back-end lists them for the user's expenses and trips. They come in pages from a
 * window of two years. When a window has no more pages, it moves back by a year.
 */
export class TabelaDeEventosRepository {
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
   * Fetches the latest events, and as many pages as people have gone through: what has changed or disappeared since may
   * lie further back. With `deNovo`, only the latest.
   */
  sincronizarTabelaDeEventos(isConsultor: boolean, deNovo = false): Promise<void> {
    return this.#fila.naVez(async () => {
      const antes = await this.consultarSincronizacaoDaTabelaDeEventos();
      const tinha = deNovo ? 0 : antes.paginas;
      const agora = DataHora.agora();
      const janela = { inicio: agora.mais(UM_ANO_ATRAS), fim: agora.mais(UM_ANO) };
      let atual = new PaginaInfo({ currentPage: 0, isFinalPage: false, ...janela });
      const guardados = await this.consultarEventos();
      const primeiro = guardados[0]?.data ?? agora;
      /** Whether the windows so far reach back to the oldest event that people had: before it, there was nothing. */
      const veioTudo = ({ currentPage, inicio = primeiro }: PaginaInfo) =>
        currentPage === 0 && inicio.mais(UM_ANO).comparar(primeiro) <= 0;
      const recebidos: Evento[] = [];
      do {
        const pagina = await this.consultarSeguinte(atual, isConsultor);
        recebidos.push(...pagina.eventos);
        atual = pagina.info;
      } while (
        !atual.isFinalPage &&
        ((atual.paginas < Math.min(tinha, PAGINAS_DE_NOVO) && !veioTudo(atual)) || falta(atual, recebidos))
      );
      const todos = this.reaproveitar(recebidos, guardados).sort(porData);
      const havia = new Set(guardados.map((evento) => this.store.keyOf(evento)));
      /** Whether these pages reach what was there. If they end with something new, more of it may follow below them. */
      const alcancam =
        atual.currentPage === 0 ||
        recebidos.slice(-REPETIDOS).every((evento) => havia.has(this.store.keyOf(evento)));
      if (tinha > 0 && alcancam && !atual.isFinalPage && !veioTudo(atual)) {
        // What is older than these pages stays: people may look at what a new event has just pushed off the last one.
        const vieram = new Set(todos.map((evento) => this.store.keyOf(evento)));
        const [maisAntigo] = todos;
        const fica = (evento: Evento) =>
          maisAntigo && porData(evento, maisAntigo) <= 0 && !vieram.has(this.store.keyOf(evento));
        todos.unshift(...guardados.filter(fica));
      }
      // People have gone further than was fetched again.
      if (tinha > atual.paginas && alcancam && !atual.isFinalPage) atual = antes;
      await this.store.save(todos);
      await this.paginas.put(atual.copyWith({ primeirosEventos: primeirosDe(todos) }), PAGINA);
    });
  }

  /** Fetches the next page. Does nothing if there are no more. */
  carregarMaisEventos(isConsultor: boolean): Promise<void> {
    return this.#fila.naVez(async () => {
      const atual = await this.consultarSincronizacaoDaTabelaDeEventos();
      if (atual.isFinalPage) return;
      const { eventos, info } = await this.consultarSeguinte(atual, isConsultor);
      await this.store.add(this.reaproveitar(eventos, await this.consultarEventos()));
      await this.paginas.put(info, PAGINA);
    });
  }

  /** Fetches the page after this one, and tells how far the agenda is then. */
  private async consultarSeguinte(atual: PaginaInfo, isConsultor: boolean) {
    const { currentPage, inicio, fim } = atual;
    if (!inicio || !fim) throw new GeneralException('A tabela de eventos ainda não foi sincronizada');
    const eventos = await this.eventos.consultarEventosDaApi(currentPage + 1, { inicio, fim }, isConsultor);
    const paginas = atual.paginas + 1;
    if (ehPaginaCheia(eventos, EVENTOS_POR_PAGINA))
      return { eventos, info: atual.copyWith({ paginas, currentPage: currentPage + 1 }) };
    const janelas = atual.janelas + 1;
    const info = atual.copyWith({
      ...{ paginas, janelas, currentPage: 0, isFinalPage: janelas >= ULTIMA_JANELA },
      ...{ inicio: inicio.mais(UM_ANO_ATRAS), fim: fim.mais(UM_ANO_ATRAS) },
    });
    return { eventos, info };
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

  /** The events that the agenda shows first. */
  async consultarPrimeiros(): Promise<readonly Evento[]> {
    const { primeirosEventos } = await this.consultarSincronizacaoDaTabelaDeEventos();
    const guardados = primeirosEventos ?? (await this.consultarEventos());
    return primeirosDe(guardados) ?? guardados;
  }

  /** Replaces events by equal earlier ones: as long as it is the same object, nothing is drawn anew. */
  private reaproveitar(eventos: readonly Evento[], anteriores: readonly Evento[]): Evento[] {
    const antes = new Map(anteriores.map((evento) => [this.store.keyOf(evento), evento]));
    return eventos.map((evento) => {
      const anterior = antes.get(this.store.keyOf(evento));
      return anterior?.igualA(evento) ? anterior : evento;
    });
  }
}
