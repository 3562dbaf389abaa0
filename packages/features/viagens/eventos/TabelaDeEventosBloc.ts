import { umMomento } from '#/base/aosPoucos';
import { agrupavel, Bloc, descartavel, type Execucao, reiniciavel } from '#/base/Bloc';
import { DataHora } from '#/base/DataHora';
import { doLogin } from '#/base/Escopo';
import { Fila } from '#/base/Fila';
import { comoAntes } from '#/base/igualdade';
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
  | {
      readonly caso:
        | 'SincronizarDadosDeViagemEvent'
        | 'CompletarObjetosEvent'
        | 'CarregarMaisEventosEvent'
        | 'ObjetosAlteradosEvent';
    };

/** The events whose handling may bring more to the agenda, without anybody asking for it. */
export const SINCRONIZACAO_DA_AGENDA = [
  'CarregarTabelaDeEventosEvent',
  'SincronizarTabelaDeEventosEvent',
  'SincronizarDadosDeViagemEvent',
] as const satisfies readonly TabelaDeEventosEvent['caso'][];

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
    | 'FalhaAoSincronizarDadosDeViagem'
    /** Something on the device has changed. */
    | 'ObjetosAtualizados';
  /** The oldest first. */
  readonly eventos: readonly Evento[];
  readonly objetosDosEventos: MapaDeObjetos;
  /** There is nothing older. */
  readonly carregamentoCompleto: boolean;
  /** How far back people have asked for more. */
  readonly inicioDaJanela?: DataHora | undefined;
}

type Executando = Execucao<TabelaDeEventosState>;

/** The agenda opens with so many events of the past, about a screen, and has the older ones a moment later. */
const RECENTES = 12;

const VAZIA = { eventos: [], objetosDosEventos: new Map(), carregamentoCompleto: false } as const;

const DA_TABELA = {
  fazendo: 'SincronizandoTabelaDeEventos',
  feito: 'TabelaDeEventosSincronizada',
  falha: 'FalhaAoSincronizarTabelaDeEventos',
  semConexao: 'TabelaDeEventosSemConexao',
} as const;
const DE_MAIS_EVENTOS = {
  fazendo: 'CarregandoMaisEventos',
  feito: 'MaisEventosCarregados',
  falha: 'FalhaAoCarregarMaisEventos',
  semConexao: 'TabelaDeEventosSemConexao',
} as const;
const DOS_DADOS = {
  fazendo: 'SincronizandoDadosDeViagem',
  feito: 'DadosDeViagemSincronizados',
  falha: 'FalhaAoSincronizarDadosDeViagem',
  semConexao: 'TabelaDeEventosSemConexao',
} as const;

export const falhouAoSincronizar = ({ caso }: TabelaDeEventosState): boolean =>
  caso === 'FalhaAoSincronizarTabelaDeEventos' || caso === 'FalhaAoSincronizarDadosDeViagem';

/**
 * What happened to a person's expenses and trips, with the records behind it: first what the device has,
 * then what the back-end says, then the records that are still missing.
 */
export class TabelaDeEventosBloc extends Bloc<TabelaDeEventosEvent, TabelaDeEventosState> {
  #isConsultor = false;
  /** What was read later is also shown later. */
  readonly #leituras = new Fila();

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
      CompletarObjetosEvent: [() => this.objetos.completar(), agrupavel],
      CarregarMaisEventosEvent: [this.carregarMais, descartavel],
      ObjetosAlteradosEvent: [this.atualizar, agrupavel],
    });

    const seCarregada = (caso: 'SincronizarTabelaDeEventosEvent' | 'ObjetosAlteradosEvent') => {
      if (this.state.caso !== 'TabelaDeEventosInicial') this.enviar({ caso });
    };
    this.aoFechar(
      objetos.ouvir((haOutrosEventos) => {
        seCarregada('ObjetosAlteradosEvent');
        if (haOutrosEventos) seCarregada('SincronizarTabelaDeEventosEvent');
      }),
    );
    this.aoFechar(connectivity.statusStream.ouvir(() => seCarregada('SincronizarTabelaDeEventosEvent')));
  }

  /** Records are equal whatever people marked in them, and there are thousands: here another object counts. */
  protected override mesmoEstado(a: TabelaDeEventosState, b: TabelaDeEventosState): boolean {
    return (
      a.eventos === b.eventos &&
      a.objetosDosEventos === b.objetosDosEventos &&
      a.carregamentoCompleto === b.carregamentoCompleto &&
      a.inicioDaJanela === b.inicioDaJanela
    );
  }

  private async carregar(
    { isConsultor }: { readonly isConsultor: boolean },
    execucao: Executando,
  ): Promise<void> {
    this.#isConsultor = isConsultor;
    // People who come back to the app find it as they left it.
    if (this.state.eventos.length > 0) return this.enviar({ caso: 'SincronizarTabelaDeEventosEvent' });
    this.mudar(execucao, 'CarregandoTabelaDeEventos', VAZIA);
    const carregar = async () => {
      const recentes = await this.ler(RECENTES);
      this.mudar(execucao, 'TabelaDeEventosCarregada', recentes);
      if (recentes.eventos.length >= RECENTES) {
        await umMomento();
        this.mudar(execucao, 'TabelaDeEventosCarregada', await this.ler());
      }
    };
    await this.tentar(execucao, 'FalhaAoCarregarTabelaDeEventos', carregar, () => VAZIA);
    this.enviar({ caso: 'SincronizarTabelaDeEventosEvent', deNovo: true });
  }

  private async sincronizar(
    { deNovo = false }: { readonly deNovo?: boolean },
    execucao: Executando,
  ): Promise<void> {
    const foi = await this.agir(execucao, this.connectivity, DA_TABELA, async () => {
      await this.tabela.sincronizarTabelaDeEventos(this.#isConsultor, !deNovo);
      return this.ler();
    });
    if (foi) this.enviar({ caso: 'SincronizarDadosDeViagemEvent' });
  }

  private async carregarMais(_: unknown, execucao: Executando): Promise<void> {
    const foi = await this.agir(execucao, this.connectivity, DE_MAIS_EVENTOS, async () => {
      await this.tabela.carregarMaisEventos(this.#isConsultor);
      const janela = await this.tabela.consultarJanelaDaTabelaDeEventos();
      return { ...(await this.ler()), inicioDaJanela: janela?.inicio };
    });
    if (foi) this.enviar({ caso: 'SincronizarDadosDeViagemEvent' });
  }

  private async sincronizarObjetos(_: unknown, execucao: Executando): Promise<void> {
    const foi = await this.agir(execucao, this.connectivity, DOS_DADOS, async () => {
      const falhas: unknown[] = [];
      for (const etapa of Object.keys(ETAPAS) as Etapa[]) {
        try {
          await this.objetos.buscar(ETAPAS[etapa], this.state.eventos);
        } catch (erro) {
          // Who can't have their expenses still wants to see their flight.
          falhas.push(erro);
        }
        if (execucao.sinal.aborted) return;
        this.mudar(execucao, etapa, await this.lerObjetos());
      }
      if (falhas.length > 0) throw falhas[0];
      return this.lerObjetos(true);
    });
    if (foi) this.enviar({ caso: 'CompletarObjetosEvent' });
  }

  private async atualizar(_: unknown, execucao: Executando): Promise<void> {
    const lidos = await this.lerObjetos();
    if (lidos.objetosDosEventos !== this.state.objetosDosEventos) {
      this.mudar(execucao, 'ObjetosAtualizados', lidos);
    }
  }

  /** What the device has, or no more than so many events of the past. What hasn't changed stays the same object. */
  private ler(passados = Number.POSITIVE_INFINITY) {
    return this.#leituras.naVez(async () => {
      const todos = await this.tabela.consultarEventos();
      const agora = DataHora.agora();
      const futuros = todos.length - todos.findLastIndex(({ data }) => data.comparar(agora) <= 0) - 1;
      const eventos = comoAntes(todos.slice(-(passados + futuros)), this.state.eventos);
      const { isFinalPage } = await this.tabela.consultarSincronizacaoDaTabelaDeEventos();
      const objetosDosEventos = await this.objetosDe(eventos);
      return { eventos, objetosDosEventos, carregamentoCompleto: isFinalPage };
    });
  }

  /** The records of the events that are shown. The events themselves change only with an answer of the back-end. */
  private lerObjetos(tudoBuscado = false) {
    return this.#leituras.naVez(async () => {
      let eventos: readonly Evento[];
      let objetosDosEventos: MapaDeObjetos;
      do {
        ({ eventos } = this.state);
        objetosDosEventos = await this.objetosDe(eventos, tudoBuscado);
      } while (eventos !== this.state.eventos);
      return { objetosDosEventos };
    });
  }

  /** Until all is fetched, a record that has to be fetched again stays as it was. */
  private objetosDe(eventos: readonly Evento[], tudoBuscado = false): Promise<MapaDeObjetos> {
    return this.objetos.construirMapaDeEventos(eventos, this.state.objetosDosEventos, tudoBuscado);
  }
}
