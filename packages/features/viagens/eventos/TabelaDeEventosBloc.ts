import { agrupavel, Bloc, descartavel, type Execucao, reiniciavel } from '#/base/Bloc';
import { DataHora } from '#/base/DataHora';
import { doLogin } from '#/base/Escopo';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { TabelaDeEventosRepository } from '#/features/viagens/dados/TabelaDeEventosRepository';
import type { Evento } from '#/models/assistencia';
import type { TipoEvento } from '#/models/enumeracoes';
import { type MapaDeObjetos, ObjetosDosEventos, tiposDeObjeto } from './ObjetosDosEventos';

type TabelaDeEventosEvent =
  | {
      readonly caso: 'CarregarTabelaDeEventosEvent';
      /** Consultants see the trips in their care instead of their own. */
      readonly isConsultor: boolean;
    }
  | {
      readonly caso: 'SincronizarTabelaDeEventosEvent';
      /** Else the earlier events that people have scrolled to stay under their fingers. */
      readonly deNovo?: boolean;
    }
  | { readonly caso: 'SincronizarDadosDeViagemEvent' | 'CarregarMaisEventosEvent' };

/** Objects are fetched in this order, and the agenda grows after each step. */
const ETAPAS = {
  PlanosDosEventosSincronizados: [
    'EventoDeItemDePlano',
    'EventoDePagamento',
    'EventoDeDevolucao',
    'EventoDeConferencia',
  ],
  AutorizacoesDosEventosSincronizadas: ['EventoDeAutorizacao'],
  PedidosDosEventosSincronizados: ['EventoDeReserva', 'EventoDeServico', 'EventoDeCorridaDeTaxi'],
} as const satisfies Record<string, readonly TipoEvento[]>;
type Etapa = keyof typeof ETAPAS;

export interface TabelaDeEventosState {
  readonly caso:
    | 'TabelaDeEventosInicial'
    | 'CarregandoTabelaDeEventos'
    | 'TabelaDeEventosCarregada'
    | 'FalhaAoCarregarTabelaDeEventos'
    | 'VerificandoConexao'
    | 'TabelaDeEventosSemConexao'
    | 'SincronizandoTabelaDeEventos'
    | 'TabelaDeEventosSincronizada'
    | 'FalhaAoSincronizarTabelaDeEventos'
    | 'CarregandoMaisEventos'
    | 'MaisEventosCarregados'
    | 'FalhaAoCarregarMaisEventos'
    | 'SincronizandoDadosDeViagem'
    | Etapa
    | 'DadosDeViagemSincronizados'
    | 'FalhaAoSincronizarDadosDeViagem';
  /** The oldest first. */
  readonly eventos: readonly Evento[];
  readonly objetosDosEventos: MapaDeObjetos;
  /** There is nothing older. */
  readonly carregamentoCompleto: boolean;
  /** How far back people have asked for more. */
  readonly inicioDaJanela?: DataHora | undefined;
}

/** The agenda opens with so many events of the past, and has the older ones a moment later. */
const RECENTES = 30;

const VAZIA = { eventos: [], objetosDosEventos: new Map(), carregamentoCompleto: false } as const;

const SINCRONIZANDO: ReadonlySet<TabelaDeEventosState['caso']> = new Set([
  'SincronizandoTabelaDeEventos',
  'SincronizandoDadosDeViagem',
  ...(Object.keys(ETAPAS) as Etapa[]),
]);
export const estaSincronizando = ({ caso }: TabelaDeEventosState): boolean => SINCRONIZANDO.has(caso);

export const falhouAoSincronizar = ({ caso }: TabelaDeEventosState): boolean =>
  caso === 'FalhaAoSincronizarTabelaDeEventos' || caso === 'FalhaAoSincronizarDadosDeViagem';

const ENTRE_DOIS_PASSOS: ReadonlySet<TabelaDeEventosState['caso']> = new Set([
  'TabelaDeEventosCarregada',
  'VerificandoConexao',
  'TabelaDeEventosSincronizada',
]);
/** Whether there may be more in a moment, without anybody asking for it. */
export const esperaNovidades = (state: TabelaDeEventosState): boolean =>
  estaSincronizando(state) || ENTRE_DOIS_PASSOS.has(state.caso);

/**
 * What happened to a person's expenses and trips, with the records behind it: first what the device has,
 * then what the back-end says, then the records that are still missing.
 */
export class TabelaDeEventosBloc extends Bloc<TabelaDeEventosEvent, TabelaDeEventosState> {
  #isConsultor = false;

  static readonly receita = doLogin(
    (ler) =>
      new TabelaDeEventosBloc(
        ler(TabelaDeEventosRepository),
        new ObjetosDosEventos(ler(tiposDeObjeto), ler),
        ler(ConnectivityService),
      ),
  );

  constructor(
    private readonly tabela: TabelaDeEventosRepository,
    private readonly objetos: ObjetosDosEventos,
    private readonly connectivity: ConnectivityService,
  ) {
    super({ caso: 'TabelaDeEventosInicial', ...VAZIA });
    this.tratar({
      CarregarTabelaDeEventosEvent: [this.carregar, descartavel],
      SincronizarTabelaDeEventosEvent: [this.sincronizar, agrupavel],
      // The newer one takes over: the list may lack other records.
      SincronizarDadosDeViagemEvent: [this.sincronizarObjetos, reiniciavel],
      CarregarMaisEventosEvent: [this.carregarMais, descartavel],
    });

    const sincronizar = () => this.enviar({ caso: 'SincronizarTabelaDeEventosEvent' });
    const alteracoes = objetos.alteracoes.subscribe(sincronizar);
    const rede = connectivity.statusStream.subscribe(() => {
      if (this.state.caso !== 'TabelaDeEventosInicial') sincronizar();
    });
    this.aoFechar(() => alteracoes.unsubscribe());
    this.aoFechar(() => rede.unsubscribe());
  }

  private async carregar(
    { isConsultor }: { readonly isConsultor: boolean },
    { emitir, relatar }: Execucao<TabelaDeEventosState>,
  ): Promise<void> {
    this.#isConsultor = isConsultor;
    // People who come back to the app find it as they left it.
    if (this.state.eventos.length > 0) return this.enviar({ caso: 'SincronizarTabelaDeEventosEvent' });
    emitir({ caso: 'CarregandoTabelaDeEventos', ...VAZIA });
    try {
      const recentes = await this.ler(RECENTES);
      emitir({ caso: 'TabelaDeEventosCarregada', ...recentes });
      if (recentes.eventos.length >= RECENTES) {
        emitir({ caso: 'TabelaDeEventosCarregada', ...(await this.ler()) });
      }
    } catch (erro) {
      emitir({ caso: 'FalhaAoCarregarTabelaDeEventos', ...VAZIA });
      relatar(erro);
    }
    this.enviar({ caso: 'SincronizarTabelaDeEventosEvent', deNovo: true });
  }

  private async sincronizar(
    { deNovo = false }: { readonly deNovo?: boolean },
    { emitir, relatar }: Execucao<TabelaDeEventosState>,
  ): Promise<void> {
    if (!(await this.verificarConexao(emitir))) return;
    emitir({ ...this.state, caso: 'SincronizandoTabelaDeEventos' });
    try {
      await this.tabela.sincronizarTabelaDeEventos(this.#isConsultor, !deNovo);
      emitir({ caso: 'TabelaDeEventosSincronizada', ...(await this.ler()) });
      this.enviar({ caso: 'SincronizarDadosDeViagemEvent' });
    } catch (erro) {
      emitir({ ...this.state, caso: 'FalhaAoSincronizarTabelaDeEventos' });
      relatar(erro);
    }
  }

  private async carregarMais(_: unknown, { emitir, relatar }: Execucao<TabelaDeEventosState>): Promise<void> {
    if (!(await this.verificarConexao(emitir))) return;
    emitir({ ...this.state, caso: 'CarregandoMaisEventos' });
    try {
      await this.tabela.carregarMaisEventos(this.#isConsultor);
      const janela = await this.tabela.consultarJanelaDaTabelaDeEventos();
      emitir({ caso: 'MaisEventosCarregados', ...(await this.ler()), inicioDaJanela: janela?.inicio });
      this.enviar({ caso: 'SincronizarDadosDeViagemEvent' });
    } catch (erro) {
      emitir({ ...this.state, caso: 'FalhaAoCarregarMaisEventos' });
      relatar(erro);
    }
  }

  private async sincronizarObjetos(
    _: unknown,
    { emitir, relatar, sinal }: Execucao<TabelaDeEventosState>,
  ): Promise<void> {
    if (!(await this.connectivity.isConnected())) {
      return emitir({ ...this.state, caso: 'TabelaDeEventosSemConexao' });
    }
    emitir({ ...this.state, caso: 'SincronizandoDadosDeViagem' });
    try {
      for (const etapa of Object.keys(ETAPAS) as Etapa[]) {
        await this.objetos.buscar(ETAPAS[etapa], this.state.objetosDosEventos);
        if (sinal.aborted) return;
        const objetosDosEventos = await this.objetos.construirMapaDeEventos(this.state.eventos);
        emitir({ ...this.state, caso: etapa, objetosDosEventos });
      }
      emitir({ ...this.state, caso: 'DadosDeViagemSincronizados' });
    } catch (erro) {
      emitir({ ...this.state, caso: 'FalhaAoSincronizarDadosDeViagem' });
      relatar(erro);
    }
  }

  private async verificarConexao(emitir: (state: TabelaDeEventosState) => void): Promise<boolean> {
    emitir({ ...this.state, caso: 'VerificandoConexao' });
    const conectado = await this.connectivity.isConnected();
    if (!conectado) emitir({ ...this.state, caso: 'TabelaDeEventosSemConexao' });
    return conectado;
  }

  /** All that the device has, or no more than so many of the past. */
  private async ler(passados = Number.POSITIVE_INFINITY) {
    const todos = await this.tabela.consultarEventos();
    const agora = DataHora.agora();
    const futuros = todos.length - todos.findLastIndex(({ data }) => data.comparar(agora) <= 0) - 1;
    const eventos = todos.slice(-(passados + futuros));
    const { isFinalPage } = await this.tabela.consultarSincronizacaoDaTabelaDeEventos();
    const objetosDosEventos = await this.objetos.construirMapaDeEventos(eventos);
    return { eventos, objetosDosEventos, carregamentoCompleto: isFinalPage };
  }
}
