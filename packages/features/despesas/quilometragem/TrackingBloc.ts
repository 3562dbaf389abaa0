import { Bloc, descartavel, type Execucao } from '#/base/Bloc';
import { comPaciencia } from '#/base/comPrazo';
import { DataHora } from '#/base/DataHora';
import { doLogin } from '#/base/Escopo';
import { GeneralException, origemDaFalha } from '#/base/falhas';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { translate } from '#/core/i18n/traducoes';
import { Hodometro } from '#/features/despesas/dados/Hodometro';
import { DespesaPorKmRecusadaException } from '#/features/despesas/dados/recusaDaDespesaPorKm';
import { TrackingRepository } from '#/features/despesas/dados/TrackingRepository';
import type { Despesa } from '#/models/despesas';
import type { DespesaPorDistanciaRodadaErros } from '#/models/enumeracoes';
import { type DespesaPorDistanciaRodada, PontoGps } from '#/models/quilometragem';
import { permissoes } from '#/platform/permissoes';
import type { PermissaoService } from '#/platform/permissoes.tipos';
import { posicao } from '#/platform/posicao';
import type { Coordenadas, Posicionamento } from '#/platform/posicao.tipos';

type TrackingEvent =
  | { readonly caso: 'IniciarTracking'; readonly inicio: DataHora }
  | { readonly caso: 'NovaPosicao'; readonly ponto: PontoGps; readonly momento: DataHora }
  | { readonly caso: 'FinalizarTracking'; readonly fim: DataHora }
  /** Of a trip that has ended. */
  | { readonly caso: 'EnviarTrajeto'; readonly numero: number }
  | { readonly caso: 'ReiniciarTracking' };

export interface TrackingState {
  readonly caso:
    | 'TrackingInicial'
    | 'TrackingCarregando'
    | 'TrackingSemPermissao'
    | 'TrackingFalhaAoIniciar'
    | 'TrackingIniciado'
    | 'TrackingPontoAdicionado'
    | 'TrackingFalhaNoPonto'
    | 'TrackingFinalizando'
    | 'TrackingFalhaAoFinalizar'
    | 'TrackingDespesaCriada'
    | 'TrackingDespesaSalvaOffline'
    | 'TrackingFalhaNaCriacaoDoMapa'
    | 'TrackingSemPlanoValido'
    | 'TrackingFalhaAoCriarDespesa';
  /** From its beginning until people have seen how it ended, and whole once it has ended. */
  readonly trajeto?: DespesaPorDistanciaRodada | undefined;
  /** How far it has come, in kilometres. */
  readonly distancia: number;
  /** How long it has taken so far, in milliseconds. */
  readonly duracao: number;
  /** What the back-end has made of the trip. */
  readonly despesa?: Despesa | undefined;
}

const INICIAL: TrackingState = { caso: 'TrackingInicial', distancia: 0, duracao: 0 };

const RECUSAS: Readonly<Record<DespesaPorDistanciaRodadaErros, TrackingState['caso']>> = {
  NaoExistePlanoValidoParaCriarDespesaPorKm: 'TrackingSemPlanoValido',
  FalhaNaCriacaoDoMapaDaDespesa: 'TrackingFalhaNaCriacaoDoMapa',
  FalhaAoCriarDespesa: 'TrackingFalhaAoCriarDespesa',
};

const GRAVANDO: ReadonlySet<TrackingState['caso']> = new Set([
  'TrackingIniciado',
  'TrackingPontoAdicionado',
  'TrackingFalhaNoPonto',
]);
/** Whether the trip grows with each position. */
export const estaGravando = ({ caso }: TrackingState): boolean => GRAVANDO.has(caso);

/** From the start that people ask for until the whole trip is on the disk: then nobody has to wait for the rest. */
export const estaEmAndamento = (state: TrackingState): boolean =>
  estaGravando(state) ||
  state.caso === 'TrackingCarregando' ||
  (state.caso === 'TrackingFinalizando' && !state.trajeto?.dataFinal);

type Executando = Execucao<TrackingState>;

/** Records a trip, whatever screen is open, until it ends and has become an expense. */
export class TrackingBloc extends Bloc<TrackingEvent, TrackingState> {
  #hodometro = new Hodometro();
  #pararSubscricoes = () => {};
  #soltarTrajeto = () => {};
  #ultimoLugar: Coordenadas | undefined;

  static readonly receita = doLogin(
    (ler) => new TrackingBloc(ler(TrackingRepository), ler(ConnectivityService), posicao, permissoes),
  );

  constructor(
    private readonly trajetos: TrackingRepository,
    private readonly connectivity: ConnectivityService,
    private readonly gps: Posicionamento,
    private readonly permissoes: PermissaoService,
  ) {
    super(INICIAL);
    this.tratar({
      IniciarTracking: [this.iniciar, descartavel],
      // Whatever comes before the stop counts; the repository keeps the order.
      NovaPosicao: this.avancar,
      FinalizarTracking: [this.finalizar, descartavel],
      EnviarTrajeto: this.enviarTrajeto,
      ReiniciarTracking: this.reiniciar,
    });
    this.aoFechar(() => this.largar());
  }

  private async iniciar({ inicio }: { readonly inicio: DataHora }, execucao: Executando): Promise<void> {
    const { emitir, relatar, sinal } = execucao;
    if (estaGravando(this.state)) return;
    emitir({ ...INICIAL, caso: 'TrackingCarregando' });
    try {
      if (!(await this.permissoes.solicitarPermissao('localizacao'))) {
        emitir({ ...INICIAL, caso: 'TrackingSemPermissao' });
        return emitir(INICIAL);
      }
      this.#ultimoLugar = await this.gps.atual();
      const enderecoInicial = (await this.enderecoDe(this.#ultimoLugar, relatar)) ?? '';
      const trajeto = await this.trajetos.criarDespesaPorKm(
        { dataInicial: inicio, enderecoInicial },
        (numero) => {
          this.#soltarTrajeto = this.trajetos.segurar(numero);
        },
      );
      // Somebody has logged out meanwhile.
      if (sinal.aborted) return this.largar();
      this.#hodometro = new Hodometro();
      emitir({ ...INICIAL, caso: 'TrackingIniciado', trajeto });
      this.#pararSubscricoes = this.iniciarSubscricao(relatar);
    } catch (erro) {
      this.largar();
      emitir({ ...INICIAL, caso: 'TrackingFalhaAoIniciar' });
      relatar(erro);
    }
  }

  private iniciarSubscricao(aoFalhar: (erro: unknown) => void): () => void {
    const aviso = {
      titulo: translate('trajeto_em_andamento'),
      texto: translate('notificacao_tracking_em_andamento'),
    };
    return this.gps.ouvir(
      (posicao) =>
        this.enviar({ caso: 'NovaPosicao', ponto: new PontoGps(posicao), momento: DataHora.agora() }),
      { aviso, aoFalhar },
    );
  }

  private async avancar(
    { ponto, momento }: { readonly ponto: PontoGps; readonly momento: DataHora },
    execucao: Executando,
  ): Promise<void> {
    const { trajeto } = this.state;
    if (!estaGravando(this.state) || !trajeto) return;
    const duracao = Math.max(0, momento.instante - trajeto.dataInicial.instante);
    try {
      await this.trajetos.adicionarPonto(trajeto.idDespesaOffline, ponto, momento);
      this.#ultimoLugar = ponto;
      this.#hodometro.passarPor(ponto);
      if (!estaGravando(this.state)) return;
      this.mudar(execucao, 'TrackingPontoAdicionado', { duracao, distancia: this.#hodometro.quilometros });
    } catch (erro) {
      if (estaGravando(this.state)) this.mudar(execucao, 'TrackingFalhaNoPonto', { duracao });
      execucao.relatar(erro);
    }
  }

  /** Comes a second time when people have created a plan for the trip. It has ended all the same. */
  private async finalizar({ fim }: { readonly fim: DataHora }, execucao: Executando): Promise<void> {
    const { trajeto, caso } = this.state;
    if (!trajeto || caso === 'TrackingFinalizando') return;
    const { idDespesaOffline: numero, dataFinal } = trajeto;
    this.#pararSubscricoes();
    this.mudar(execucao, 'TrackingFinalizando');
    try {
      if (!dataFinal) await this.concluir(numero, fim, execucao);
      this.enviar({ caso: 'EnviarTrajeto', numero });
    } catch (erro) {
      this.mudar(execucao, 'TrackingFalhaAoFinalizar');
      execucao.relatar(erro);
      this.largar();
    }
  }

  private async enviarTrajeto({ numero }: { readonly numero: number }, execucao: Executando): Promise<void> {
    const soltar = this.#soltarTrajeto;
    /** People may have left by then, and be on their next trip. */
    const contar: typeof this.mudar = (...novidade) => {
      if (this.state.trajeto?.idDespesaOffline === numero) this.mudar(...novidade);
    };
    try {
      if (!(await this.connectivity.isConnected())) {
        return contar(execucao, 'TrackingDespesaSalvaOffline');
      }
      const despesa = await this.trajetos.enviarDespesaPorKm(numero);
      contar(execucao, 'TrackingDespesaCriada', { despesa });
    } catch (erro) {
      const origem = origemDaFalha(erro);
      const recusada = origem instanceof DespesaPorKmRecusadaException;
      contar(execucao, recusada ? RECUSAS[origem.motivo] : 'TrackingFalhaAoFinalizar');
      execucao.relatar(erro);
    } finally {
      soltar();
    }
  }

  private async concluir(numero: number, dataFinal: DataHora, execucao: Executando): Promise<void> {
    const { relatar } = execucao;
    // In a garage there may be no new position.
    const lugar = await this.gps.atual().catch((erro: unknown) => {
      relatar(erro);
      return this.#ultimoLugar;
    });
    const enderecoFinal = lugar && (await this.enderecoDe(lugar, relatar));
    const trajeto = await this.trajetos.concluirDespesaPorKm(numero, { dataFinal, enderecoFinal });
    if (!trajeto) throw new GeneralException('O trajeto não está mais no aparelho');
    this.mudar(execucao, 'TrackingFinalizando', { trajeto, distancia: trajeto.distancia });
  }

  private reiniciar(_: unknown, { emitir }: Executando): void {
    this.largar();
    emitir(INICIAL);
  }

  /** What has been recorded goes the way of all trips. */
  private largar(): void {
    this.#pararSubscricoes();
    this.#soltarTrajeto();
  }

  /** A trip goes on without it. */
  private async enderecoDe(
    lugar: Coordenadas,
    relatar: (erro: unknown) => void,
  ): Promise<string | undefined> {
    if (!(await this.connectivity.isConnected())) return undefined;
    try {
      return await comPaciencia(this.gps.enderecoPorCoordenadas(lugar));
    } catch (erro) {
      relatar(erro);
      return undefined;
    }
  }
}
