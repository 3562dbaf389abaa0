/*
 * Keeps the type of expense chosen for recorded drives, and sends single drives by their offline
 * id. Each event has its own handler, which reports its progress through caso and leaves storing
 * and sending to TrackingRepository. The handlers for choosing and sending run their work inside
 * tentar, which is given the state for a failure. The connection is checked only while loading.
 */
import { Bloc, descartavel, type Execucao } from '#/base/Bloc';
import { doLogin } from '#/base/Escopo';
import { origemDaFalha } from '#/base/falhas';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { DespesaPorKmRecusadaException } from '#/features/despesas/dados/recusaDaDespesaPorKm';
import { TrackingRepository } from '#/features/despesas/dados/TrackingRepository';
import type { DespesaPorDistanciaRodadaErros } from '#/models/enumeracoes';
import type { TipoDeItemDePlano } from '#/models/politicas';

type DespesaPorDistanciaRodadaEvent =
  | { readonly caso: 'RecarregarDespesasPorKm' }
  | { readonly caso: 'SelecionarTipoDespesaPorKm'; readonly tipo: TipoDeItemDePlano }
  | { readonly caso: 'EnviarDespesaPorKm'; readonly idDespesaOffline: number };

/**
 * motivo goes with DespesaPorKmFalhaAoEnviar: it is set there and cleared when the next sending
 * starts.
 */
interface DespesaPorDistanciaRodadaState {
  readonly caso:
    | 'DespesaPorKmInicial'
    | 'DespesaPorKmCarregada'
    | 'DespesaPorKmSalvandoTipo'
    | 'DespesaPorKmTipoSalvo'
    | 'DespesaPorKmFalhaAoSalvarTipo'
    | 'DespesaPorKmEnviando'
    | 'DespesaPorKmEnviada'
    | 'DespesaPorKmFalhaAoEnviar';
  /** The type that people have chosen for new drives. */
  readonly tipoDeDespesa?: TipoDeItemDePlano | undefined;
  /** Why the last drive that people have sent themselves was refused. */
  readonly motivo?: DespesaPorDistanciaRodadaErros | undefined;
}

type Executando = Execucao<DespesaPorDistanciaRodadaState>;

/** The settings and the sending of recorded drives. */
export class DespesaPorDistanciaRodadaBloc extends Bloc<
  DespesaPorDistanciaRodadaEvent,
  DespesaPorDistanciaRodadaState
> {
  static readonly receita = doLogin(
    (ler) => new DespesaPorDistanciaRodadaBloc(ler(TrackingRepository), ler(ConnectivityService)),
  );

  constructor(
    private readonly trajetos: TrackingRepository,
    private readonly conexao: ConnectivityService,
  ) {
    // Nothing is read yet, so tipoDeDespesa is undefined until an event brings one.
    super({ caso: 'DespesaPorKmInicial' });
    this.tratar({
      RecarregarDespesasPorKm: this.carregar,
      SelecionarTipoDespesaPorKm: this.selecionarTipo,
      EnviarDespesaPorKm: [this.enviarUma, descartavel],
    });
  }

  /** Runs right after a login. If the system had ended the app during a drive, it is completed now. */
  private async carregar(_: unknown, execucao: Executando): Promise<void> {
    // The stored type is published first, so that it doesn't wait for the steps below or for a
    // connection.
    this.mudar(execucao, 'DespesaPorKmCarregada', {
      tipoDeDespesa: await this.trajetos.consultarTipoEscolhido(),
    });
    // Stands before the check of the connection, so interrupted drives are completed offline too.
    await this.trajetos.concluirInterrompidas();
    // Offline, only the synchronisation of the standard type is left out, and the loaded state
    // stays.
    if (!(await this.conexao.isConnected())) return;
    await this.trajetos.sincronizarTipoPadrao();
  }

  private async selecionarTipo(
    { tipo }: { readonly tipo: TipoDeItemDePlano },
    execucao: Executando,
  ): Promise<void> {
    this.mudar(execucao, 'DespesaPorKmSalvandoTipo');
    await this.tentar(execucao, 'DespesaPorKmFalhaAoSalvarTipo', async () => {
      // The new type enters the state only once the repository has taken it. If this throws, the
      // next line isn't reached and DespesaPorKmTipoSalvo isn't reported.
      await this.trajetos.escolherTipo(tipo);
      this.mudar(execucao, 'DespesaPorKmTipoSalvo', { tipoDeDespesa: tipo });
    });
  }

  private async enviarUma(
    { idDespesaOffline }: { readonly idDespesaOffline: number },
    execucao: Executando,
  ): Promise<void> {
    // Clears the reason of an earlier refusal, which would otherwise seem to belong to this drive.
    this.mudar(execucao, 'DespesaPorKmEnviando', { motivo: undefined });
    // Success is reported only after the repository has finished; an error skips that and goes to
    // the function below for its motivo.
    const enviar = async () => {
      await this.trajetos.enviarDespesaPorKm(idDespesaOffline);
      this.mudar(execucao, 'DespesaPorKmEnviada');
    };
    await this.tentar(execucao, 'DespesaPorKmFalhaAoEnviar', enviar, (erro) => {
      // The check looks at what origemDaFalha finds, not at the caught error itself. A refusal
      // keeps its own motivo, and anything else, such as a failed request, becomes
      // 'FalhaAoCriarDespesa'.
      const origem = origemDaFalha(erro);
      return {
        motivo: origem instanceof DespesaPorKmRecusadaException ? origem.motivo : 'FalhaAoCriarDespesa',
      };
    });
  }
}
