import { umMomento } from '#/base/aosPoucos';
import { agrupavel, Bloc, descartavel, type Execucao, reiniciavel } from '#/base/Bloc';
import { comPaciencia } from '#/base/comPrazo';
import type { DataHora } from '#/base/DataHora';
import { doLogin } from '#/base/Escopo';
import { Fila } from '#/base/Fila';
import { comoAntes } from '#/base/igualdade';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { Carteiro } from '#/core/saida/Carteiro';
import { Novidades } from '#/core/sincronizacao/Novidades';
import { TabelaDeEventosRepository } from '#/features/viagens/dados/TabelaDeEventosRepository';
import type { Evento } from '#/models/assistencia';
import type { TipoEvento } from '#/models/enumeracoes';
import { type MapaDeObjetos, ObjetosDosEventos, tiposDeObjeto } from './ObjetosDosEventos';

type TabelaDeEventosEvent =
  | {
      readonly caso: 'CarregarTabelaDeEventosEvent';
      /** Whether the user is a consultant, who sees the trips that they look after instead of their own. */
      readonly isConsultor: boolean;
    }
  | {
      readonly caso: 'SincronizarTabelaDeEventosEvent';
      /** Fetches only the latest events. Otherwise also the older ones to which people have scrolled. */
      readonly deNovo?: boolean;
    }
  | {
      readonly caso:
        | 'SincronizarDadosDeViagemEvent'
        | 'CompletarObjetosEvent'
        | 'CarregarMaisEventosEvent'
        | 'ObjetosAlteradosEvent';
    };

/** Events of this bloc that can add something to the agenda without people asking for it. */
export const SINCRONIZACAO_DA_AGENDA = [
  'CarregarTabelaDeEventosEvent',
  'SincronizarTabelaDeEventosEvent',
  'SincronizarDadosDeViagemEvent',
] as const satisfies readonly TabelaDeEventosEvent['caso'][];

/** The objects are fetched in this order, and the agenda is updated after each step. */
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
    /** Something stored on the device has changed. */
    | 'ObjetosAtualizados';
  /** The events, the oldest first. */
  readonly eventos: readonly Evento[];
  readonly objetosDosEventos: MapaDeObjetos;
  /** Whether all older events have been fetched. */
  readonly carregamentoCompleto: boolean;
  /** The begin of the time for which people have loaded events. */
  readonly inicioDaJanela?: DataHora | undefined;
  /** Whether the latest synchronisation failed, whatever has changed on the device since. */
  readonly falhou?: boolean;
}

type Executando = Execucao<TabelaDeEventosState>;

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

/** Milliseconds that the news may wait for what people have captured: mostly, the agenda then has it at once. */
const ATE_ENVIAR = 2_000;

const AO_FALHAR = { aoFalhar: () => ({ falhou: true }) };

/**
 * The events of the agenda with the records that they are about. It first shows what is stored, then the back-end's
 * list, and then the records that were missing.
 */
export class TabelaDeEventosBloc extends Bloc<TabelaDeEventosEvent, TabelaDeEventosState> {
  #isConsultor = false;
  /** Whether captured records are being sent, which happens before the events are fetched. */
  #enviando = false;
  /** Reads the store one call at a time, so that an older result never replaces a newer one. */
  readonly #leituras = new Fila();

  static readonly receita = doLogin(
    (ler) =>
      new TabelaDeEventosBloc(
        ler(TabelaDeEventosRepository),
        new ObjetosDosEventos(ler(tiposDeObjeto), ler),
        ler(ConnectivityService),
        ler(Carteiro),
        ler(Novidades),
      ),
  );

  constructor(
    private readonly tabela: TabelaDeEventosRepository,
    private readonly objetos: ObjetosDosEventos,
    private readonly conexao: ConnectivityService,
    private readonly carteiro: Pick<Carteiro, 'enviar'>,
    novidades: Pick<Novidades, 'ouvir'>,
  ) {
    super({ caso: 'TabelaDeEventosInicial', ...VAZIA });
    this.tratar({
      CarregarTabelaDeEventosEvent: [this.carregar, descartavel],
      SincronizarTabelaDeEventosEvent: [this.sincronizar, agrupavel],
      // A newer event replaces this one: the list may need other records now.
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
        if (haOutrosEventos && !this.#enviando) seCarregada('SincronizarTabelaDeEventosEvent');
      }),
    );
    this.aoFechar(novidades.ouvir(() => seCarregada('SincronizarTabelaDeEventosEvent')));
  }

  /**
   * Compares objects by identity: equal records may differ in what people have marked in them, and comparing
   * thousands would take long.
   */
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
    // The agenda is on the screen already: keep it and only fetch what is new.
    if (this.state.eventos.length > 0) return this.enviar({ caso: 'SincronizarTabelaDeEventosEvent' });
    this.mudar(execucao, 'CarregandoTabelaDeEventos', VAZIA);
    const carregar = async () => {
      const primeiros = await this.ler(true);
      this.mudar(execucao, 'TabelaDeEventosCarregada', primeiros);
      if (primeiros.eventos.length === 0) return;
      // The home may not be drawn yet. It has to be there to say that the news can't be fetched.
      await umMomento();
      this.mudar(execucao, 'TabelaDeEventosCarregada', await this.ler());
    };
    await this.tentar(execucao, 'FalhaAoCarregarTabelaDeEventos', carregar, () => VAZIA);
    this.enviar({ caso: 'SincronizarTabelaDeEventosEvent', deNovo: true });
  }

  private async sincronizar(
    { deNovo = false }: { readonly deNovo?: boolean },
    execucao: Executando,
  ): Promise<void> {
    // Before the state says that events are being fetched: what arrives after that may not be among them.
    this.#enviando = true;
    // Whoever has them sent hears of failures.
    await comPaciencia(this.carteiro.enviar(), ATE_ENVIAR).catch(() => undefined);
    this.#enviando = false;
    const buscar = async () => {
      await this.tabela.sincronizarTabelaDeEventos(this.#isConsultor, deNovo);
      return this.ler();
    };
    const foi = await this.agir(execucao, this.conexao, DA_TABELA, buscar, AO_FALHAR);
    if (foi) this.enviar({ caso: 'SincronizarDadosDeViagemEvent' });
  }

  private async carregarMais(_: unknown, execucao: Executando): Promise<void> {
    const foi = await this.agir(execucao, this.conexao, DE_MAIS_EVENTOS, async () => {
      await this.tabela.carregarMaisEventos(this.#isConsultor);
      const janela = await this.tabela.consultarJanelaDaTabelaDeEventos();
      return { ...(await this.ler()), inicioDaJanela: janela?.inicio };
    });
    if (foi) this.enviar({ caso: 'SincronizarDadosDeViagemEvent' });
  }

  private async sincronizarObjetos(_: unknown, execucao: Executando): Promise<void> {
    const buscar = async () => {
      const falhas: unknown[] = [];
      for (const etapa of Object.keys(ETAPAS) as Etapa[]) {
        let caso: TabelaDeEventosState['caso'] = etapa;
        try {
          await this.objetos.buscar(ETAPAS[etapa], this.state.eventos);
        } catch (erro) {
          // Go on with the other kinds: people without access to their expenses still need to see their flight.
          falhas.push(erro);
          caso = 'ObjetosAtualizados';
        }
        if (execucao.sinal.aborted) return;
        this.mudar(execucao, caso, await this.lerObjetos());
      }
      if (falhas.length > 0) throw falhas[0];
      return { ...(await this.lerObjetos()), falhou: false };
    };
    const foi = await this.agir(execucao, this.conexao, DOS_DADOS, buscar, AO_FALHAR);
    if (foi) this.enviar({ caso: 'CompletarObjetosEvent' });
  }

  private async atualizar(_: unknown, execucao: Executando): Promise<void> {
    const lidos = await this.lerObjetos();
    if (lidos.objetosDosEventos !== this.state.objetosDosEventos) {
      this.mudar(execucao, 'ObjetosAtualizados', lidos);
    }
  }

  /** The stored events with their objects, or the first of them. What hasn't changed stays the same object. */
  private ler(soPrimeiros = false) {
    return this.#leituras.naVez(async () => {
      const { tabela } = this;
      const lidos = await (soPrimeiros ? tabela.consultarPrimeiros() : tabela.consultarEventos());
      const eventos = comoAntes(lidos, this.state.eventos);
      const { isFinalPage } = await tabela.consultarSincronizacaoDaTabelaDeEventos();
      // As long as all events follow, nobody has to know yet whether each object is really there.
      const objetosDosEventos = await (soPrimeiros
        ? this.objetos.primeiros(eventos)
        : this.objetosDe(eventos));
      return { eventos, objetosDosEventos, carregamentoCompleto: isFinalPage };
    });
  }

  /** Reads the objects of the events in the state anew, without changing the events themselves. */
  private lerObjetos() {
    return this.#leituras.naVez(async () => {
      let eventos: readonly Evento[];
      let objetosDosEventos: MapaDeObjetos;
      do {
        ({ eventos } = this.state);
        objetosDosEventos = await this.objetosDe(eventos);
      } while (eventos !== this.state.eventos);
      return { objetosDosEventos };
    });
  }

  private objetosDe(eventos: readonly Evento[]): Promise<MapaDeObjetos> {
    return this.objetos.construirMapaDeEventos(eventos, this.state.objetosDosEventos);
  }
}
