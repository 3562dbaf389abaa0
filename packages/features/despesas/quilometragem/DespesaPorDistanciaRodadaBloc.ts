import { agrupavel, Bloc, descartavel, type Execucao } from '#/base/Bloc';
import { DataHora } from '#/base/DataHora';
import { doLogin } from '#/base/Escopo';
import { origemDaFalha } from '#/base/falhas';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { AuxiliarDeSincronizacao } from '#/core/sincronizacao/AuxiliarDeSincronizacao';
import { DespesaPorKmRecusadaException } from '#/features/despesas/dados/recusaDaDespesaPorKm';
import { TrackingRepository } from '#/features/despesas/dados/TrackingRepository';
import type { DespesaPorDistanciaRodadaErros } from '#/models/enumeracoes';
import type { TipoDeItemDePlano } from '#/models/politicas';
import { TrackingBloc } from './TrackingBloc';

type DespesaPorDistanciaRodadaEvent =
  | { readonly caso: 'CarregarDespesasPorKm' | 'SincronizarDespesasPorKm' }
  | { readonly caso: 'SelecionarTipoDespesaPorKm'; readonly tipo: TipoDeItemDePlano }
  | { readonly caso: 'EnviarDespesaPorKm'; readonly idDespesaOffline: number };

interface DespesaPorDistanciaRodadaState {
  readonly caso:
    | 'DespesaPorKmInicial'
    | 'DespesaPorKmCarregada'
    | 'DespesaPorKmSincronizando'
    | 'DespesaPorKmSincronizada'
    | 'DespesaPorKmFalhaAoSincronizar'
    | 'DespesaPorKmSemConexao'
    | 'DespesaPorKmTipoSalvo'
    | 'DespesaPorKmFalhaAoSalvarTipo'
    | 'DespesaPorKmEnviando'
    | 'DespesaPorKmEnviada'
    | 'DespesaPorKmFalhaAoEnviar';
  /** What people have chosen for new trips. */
  readonly tipoDeDespesa?: TipoDeItemDePlano | undefined;
  /** Why the last one that people sent themselves was refused. */
  readonly motivo?: DespesaPorDistanciaRodadaErros | undefined;
  readonly ultimaSincronizacao?: DataHora | undefined;
}

type Executando = Execucao<DespesaPorDistanciaRodadaState>;

/** Sends the recorded trips that wait on the device, and knows the type of expense that new ones get. */
export class DespesaPorDistanciaRodadaBloc extends Bloc<
  DespesaPorDistanciaRodadaEvent,
  DespesaPorDistanciaRodadaState
> {
  static readonly receita = doLogin(
    (ler) =>
      new DespesaPorDistanciaRodadaBloc(
        ler(TrackingRepository),
        ler(ConnectivityService),
        ler(TrackingBloc),
        ler(AuxiliarDeSincronizacao),
      ),
  );

  constructor(
    private readonly trajetos: TrackingRepository,
    private readonly connectivity: ConnectivityService,
    tracking: TrackingBloc,
    private readonly auxiliar: AuxiliarDeSincronizacao,
  ) {
    super({ caso: 'DespesaPorKmInicial' });
    this.tratar({
      CarregarDespesasPorKm: this.carregar,
      SincronizarDespesasPorKm: [this.sincronizar, agrupavel],
      SelecionarTipoDespesaPorKm: this.selecionarTipo,
      EnviarDespesaPorKm: [this.enviarUma, descartavel],
    });

    const sincronizar = () => this.enviar({ caso: 'SincronizarDespesasPorKm' });
    const rede = connectivity.statusStream.subscribe(sincronizar);
    this.aoFechar(() => rede.unsubscribe());
    this.aoFechar(
      tracking.ouvir(({ caso }) => {
        // The network may be back by now. What was refused has just been tried.
        if (caso === 'TrackingDespesaSalvaOffline' || caso === 'TrackingFalhaAoFinalizar') sincronizar();
      }),
    );
  }

  private async carregar(_: unknown, execucao: Executando): Promise<void> {
    this.mudar(execucao, 'DespesaPorKmCarregada', {
      tipoDeDespesa: await this.trajetos.consultarTipoEscolhido(),
    });
    await this.trajetos.concluirInterrompidas();
  }

  private async sincronizar(_: unknown, execucao: Executando): Promise<void> {
    if (this.auxiliar.consultadoHaMenosDe(this.state.ultimaSincronizacao)) return;
    if (!(await this.connectivity.isConnected())) return this.mudar(execucao, 'DespesaPorKmSemConexao');
    this.mudar(execucao, 'DespesaPorKmSincronizando');
    try {
      // Without it, trips travel with the type that they have.
      await this.trajetos.sincronizarTipoPadrao().catch(execucao.relatar);
      await this.trajetos.sincronizarDespesasPorKm();
      this.mudar(execucao, 'DespesaPorKmSincronizada', { ultimaSincronizacao: DataHora.agora() });
    } catch (erro) {
      this.mudar(execucao, 'DespesaPorKmFalhaAoSincronizar');
      execucao.relatar(erro);
    }
  }

  private async selecionarTipo(
    { tipo }: { readonly tipo: TipoDeItemDePlano },
    execucao: Executando,
  ): Promise<void> {
    try {
      await this.trajetos.escolherTipo(tipo);
      this.mudar(execucao, 'DespesaPorKmTipoSalvo', { tipoDeDespesa: tipo });
    } catch (erro) {
      this.mudar(execucao, 'DespesaPorKmFalhaAoSalvarTipo');
      execucao.relatar(erro);
    }
  }

  private async enviarUma(
    { idDespesaOffline }: { readonly idDespesaOffline: number },
    execucao: Executando,
  ): Promise<void> {
    this.mudar(execucao, 'DespesaPorKmEnviando', { motivo: undefined });
    try {
      await this.trajetos.enviarDespesaPorKm(idDespesaOffline);
      this.mudar(execucao, 'DespesaPorKmEnviada');
    } catch (erro) {
      const origem = origemDaFalha(erro);
      const motivo = origem instanceof DespesaPorKmRecusadaException ? origem.motivo : 'FalhaAoCriarDespesa';
      this.mudar(execucao, 'DespesaPorKmFalhaAoEnviar', { motivo });
      execucao.relatar(erro);
    }
  }
}
