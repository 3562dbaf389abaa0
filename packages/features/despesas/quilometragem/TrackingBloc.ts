import { Bloc, descartavel, type Execucao } from '#/base/Bloc';
import { comPaciencia } from '#/base/comPrazo';
import type { DataHora } from '#/base/DataHora';
import { doLogin } from '#/base/Escopo';
import { faltouEspaco, GeneralException, origemDaFalha } from '#/base/falhas';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { translate } from '#/core/i18n/traducoes';
import { Hodometro } from '#/features/despesas/dados/Hodometro';
import { DespesaPorKmRecusadaException } from '#/features/despesas/dados/recusaDaDespesaPorKm';
import { TrackingRepository } from '#/features/despesas/dados/TrackingRepository';
import type { Despesa } from '#/models/despesas';
import type { DespesaPorDistanciaRodadaErros } from '#/models/enumeracoes';
import { type DespesaPorDistanciaRodada, PontoGps } from '#/models/quilometragem';
import { cicloDeVida } from '#/platform/cicloDeVida';
import type { CicloDeVida } from '#/platform/cicloDeVida.tipos';
import { permissoes } from '#/platform/permissoes';
import type { PermissaoService } from '#/platform/permissoes.tipos';
import { posicao } from '#/platform/posicao';
import type { Coordenadas, Posicionamento } from '#/platform/posicao.tipos';

interface NovaPosicao {
  readonly caso: 'NovaPosicao';
  readonly ponto: PontoGps;
  /** Milliseconds since 1970 UTC. */
  readonly momento: number;
}

type TrackingEvent =
  | { readonly caso: 'IniciarTracking'; readonly inicio: DataHora }
  | NovaPosicao
  | { readonly caso: 'FinalizarTracking'; readonly fim: DataHora }
  /** Sends a drive that has ended. */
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
  /** The present drive, until people have seen its result. Its points and its distance are added at the end. */
  readonly trajeto?: DespesaPorDistanciaRodada | undefined;
  /** The distance up to now, in kilometres. */
  readonly distancia: number;
  /** The duration up to now, in milliseconds. */
  readonly duracao: number;
  /** The expense that the back-end has made of the drive. */
  readonly despesa?: Despesa | undefined;
  /** Whether the drive can't begin because the device is full. */
  readonly semEspaco?: boolean;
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
/** Whether new positions still belong to the drive. */
export const estaGravando = ({ caso }: TrackingState): boolean => GRAVANDO.has(caso);

/**
 * Whether a drive is under way: from people's start until the whole drive is on the disk. After
 * that, nobody has to wait.
 */
export const estaEmAndamento = (state: TrackingState): boolean =>
  estaGravando(state) ||
  state.caso === 'TrackingCarregando' ||
  (state.caso === 'TrackingFinalizando' && !state.trajeto?.dataFinal);

type Executando = Execucao<TrackingState>;
type Relatar = Executando['relatar'];

/** Metres. The first positions of a phone that has just begun to look for them may be wrong by kilometres. */
const EXATA = 100;

/** Records a drive, whatever screen is open, and then makes an expense of it. */
export class TrackingBloc extends Bloc<TrackingEvent, TrackingState> {
  #hodometro = new Hodometro();
  /** How many milliseconds the drive had lasted when the phone's clock was last looked at, and what that showed. */
  #duracao = 0;
  #ultimoMomento = 0;
  #pararSubscricoes = () => {};
  #soltarTrajeto = () => {};
  /** The latest position of the drive. */
  #ultimoLugar: Coordenadas | undefined;
  /** The positions that have come while the drive was being stored. */
  #adiantadas: NovaPosicao[] = [];

  static readonly receita = doLogin(
    (ler) =>
      new TrackingBloc(ler(TrackingRepository), ler(ConnectivityService), posicao, permissoes, cicloDeVida),
  );

  constructor(
    private readonly trajetos: TrackingRepository,
    private readonly conexao: ConnectivityService,
    private readonly gps: Posicionamento,
    private readonly permissoes: PermissaoService,
    private readonly ciclo: CicloDeVida,
  ) {
    super(INICIAL);
    this.tratar({
      IniciarTracking: [this.iniciar, descartavel],
      // Positions are handled at once, also before the end; the repository keeps them in order.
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
    this.#duracao = 0;
    this.#ultimoMomento = inicio.instante;
    try {
      if (!(await this.permissoes.solicitarPermissao('localizacaoPrecisa'))) {
        emitir({ ...INICIAL, caso: 'TrackingSemPermissao' });
        return emitir(INICIAL);
      }
      // Systems begin to record only while the app is in front, so nothing else may come before.
      await this.gps.ligar();
      if (sinal.aborted) return;
      this.#ultimoLugar = undefined;
      this.#adiantadas = [];
      const partida = this.gps.atual().then((lugar) => {
        this.#ultimoLugar ??= lugar;
        return lugar;
      });
      await this.gravarAte(partida, relatar);
      // The search may take minutes. By now, somebody else may be logged in, who would get the drive.
      if (sinal.aborted) return;
      const trajeto = await this.trajetos.criarDespesaPorKm(
        { dataInicial: inicio, enderecoInicial: '' },
        (numero) => {
          this.#soltarTrajeto = this.trajetos.segurar(numero);
        },
      );
      // The user has logged out meanwhile.
      if (sinal.aborted) return this.largar();
      this.#hodometro = new Hodometro();
      emitir({ ...INICIAL, caso: 'TrackingIniciado', trajeto });
      this.#adiantadas.forEach(this.enviar);
      // Looking for an address may take a minute.
      void this.anotarPartida(trajeto.idDespesaOffline, partida, relatar);
    } catch (erro) {
      this.largar();
      emitir({ ...INICIAL, caso: 'TrackingFalhaAoIniciar', semEspaco: faltouEspaco(erro) });
      relatar(erro);
    }
  }

  /**
   * Begins to record, and waits for the first position. People who leave the app meanwhile are on their way: a phone in
   * a garage finds its position only outside.
   */
  private async gravarAte(partida: Promise<unknown>, relatar: Relatar): Promise<void> {
    let ficar = () => {};
    const saida = new Promise<void>((sair, falhar) => {
      this.#pararSubscricoes = this.iniciarSubscricao((erro) =>
        this.state.caso === 'TrackingCarregando' ? falhar(erro) : relatar(erro),
      );
      ficar = this.ciclo.ouvir((fora) => fora && sair());
    });
    await Promise.race([partida, saida]).finally(ficar);
  }

  private async anotarPartida(
    numero: number,
    partida: Promise<Coordenadas>,
    relatar: Relatar,
  ): Promise<void> {
    try {
      const lugar = await partida;
      await this.voltaAoApp();
      const endereco = await this.enderecoDe(lugar, relatar);
      const { trajeto } = this.state;
      if (endereco && estaEmAndamento(this.state) && trajeto?.idDespesaOffline === numero) {
        await this.trajetos.anotarPartida(numero, endereco);
      }
    } catch (erro) {
      relatar(erro);
    }
  }

  /** Android looks for addresses only while the app is in front. */
  private async voltaAoApp(): Promise<void> {
    if (!this.ciclo.emSegundoPlano) return;
    await new Promise<void>((voltar) => {
      const parar = this.ciclo.ouvir((fora) => {
        if (fora) return;
        parar();
        voltar();
      });
    });
  }

  private iniciarSubscricao(aoFalhar: Relatar): () => void {
    const aviso = {
      titulo: translate('trajeto_em_andamento'),
      texto: translate('notificacao_tracking_em_andamento'),
    };
    return this.gps.ouvir(
      (posicao) => this.enviar({ caso: 'NovaPosicao', ponto: new PontoGps(posicao), momento: Date.now() }),
      { aviso, aoFalhar },
    );
  }

  private async avancar(evento: NovaPosicao, execucao: Executando): Promise<void> {
    const { ponto, momento } = evento;
    const { trajeto, caso } = this.state;
    if (caso === 'TrackingCarregando' && this.#ultimoLugar) this.#adiantadas.push(evento);
    if (!estaGravando(this.state) || !trajeto) return;
    if (!this.#ultimoLugar && (ponto.precisao ?? 0) > EXATA) return;
    const hora = this.contarAte(momento, trajeto);
    this.#ultimoLugar = ponto;
    this.#hodometro.passarPor(ponto);
    const andado = { duracao: this.#duracao, distancia: this.#hodometro.quilometros };
    try {
      await this.trajetos.adicionarPonto(trajeto.idDespesaOffline, ponto, hora);
      if (estaGravando(this.state)) this.mudar(execucao, 'TrackingPontoAdicionado', andado);
    } catch (erro) {
      if (estaGravando(this.state)) this.mudar(execucao, 'TrackingFalhaNoPonto', andado);
      execucao.relatar(erro);
    }
  }

  /**
   * Counts the drive's time up to this moment, and gives it on the clock with which the drive has begun. The phone's may
   * be set back on the way, by a border of time zones or by people: the drive would end before its beginning.
   */
  private contarAte(momento: number, { dataInicial }: DespesaPorDistanciaRodada): DataHora {
    this.#duracao += Math.max(0, momento - this.#ultimoMomento);
    this.#ultimoMomento = momento;
    return dataInicial.mais({ segundos: this.#duracao / 1000 });
  }

  /**
   * Ends the drive, and sends it. After people have created a plan for it, this is called once more, only to send it.
   */
  private async finalizar({ fim }: { readonly fim: DataHora }, execucao: Executando): Promise<void> {
    const { trajeto, caso } = this.state;
    if (!trajeto || caso === 'TrackingFinalizando') return;
    const { idDespesaOffline: numero, dataFinal } = trajeto;
    this.#pararSubscricoes();
    this.mudar(execucao, 'TrackingFinalizando');
    try {
      if (!dataFinal) await this.concluir(numero, this.contarAte(fim.instante, trajeto), execucao);
      this.enviar({ caso: 'EnviarTrajeto', numero });
    } catch (erro) {
      this.mudar(execucao, 'TrackingFalhaAoFinalizar');
      execucao.relatar(erro);
      this.largar();
    }
  }

  private async enviarTrajeto({ numero }: { readonly numero: number }, execucao: Executando): Promise<void> {
    const soltar = this.#soltarTrajeto;
    /** Changes the state, unless people have begun another drive meanwhile. */
    const contar: typeof this.mudar = (...novidade) => {
      if (this.state.trajeto?.idDespesaOffline === numero) this.mudar(...novidade);
    };
    try {
      if (!(await this.conexao.isConnected())) {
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
    // There may be no new position, such as in a garage.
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

  /** Stops recording. The drive stays in the outbox, and is sent like all others. */
  private largar(): void {
    this.#pararSubscricoes();
    this.#soltarTrajeto();
  }

  /** The address of a place; undefined if there is none now. The drive doesn't need it. */
  private async enderecoDe(lugar: Coordenadas, relatar: Relatar): Promise<string | undefined> {
    if (!(await this.conexao.isConnected())) return undefined;
    try {
      return await comPaciencia(this.gps.enderecoPorCoordenadas(lugar));
    } catch (erro) {
      relatar(erro);
      return undefined;
    }
  }
}
