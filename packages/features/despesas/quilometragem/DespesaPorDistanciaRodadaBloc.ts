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
import type { DespesaPorDistanciaRodada } from '#/models/quilometragem';
import { TrackingBloc } from './TrackingBloc';

type DespesaPorDistanciaRodadaEvent =
  | { readonly caso: 'CarregarDespesasPorKm' | 'SincronizarDespesasPorKm' }
  | { readonly caso: 'SelecionarTipoDespesaPorKm'; readonly tipo: TipoDeItemDePlano }
  | { readonly caso: 'EnviarDespesaPorKm' | 'ExcluirDespesaPorKm'; readonly idDespesaOffline: number };

interface DespesaPorDistanciaRodadaState {
  readonly caso:
    | 'DespesaPorKmInicial'
    | 'DespesasPorKmCarregadas'
    | 'DespesaPorKmSincronizando'
    | 'DespesaPorKmSincronizada'
    | 'DespesaPorKmFalhaAoSincronizar'
    | 'DespesaPorKmSemConexao'
    | 'DespesaPorKmTipoSalvo'
    | 'DespesaPorKmFalhaAoSalvarTipo'
    | 'DespesaPorKmEnviando'
    | 'DespesaPorKmEnviada'
    | 'DespesaPorKmFalhaAoEnviar'
    | 'DespesaPorKmExcluindo'
    | 'DespesaPorKmExcluida'
    | 'DespesaPorKmFalhaAoExcluir';
  /** The trips that wait on the device. */
  readonly despesas: readonly DespesaPorDistanciaRodada[];
  /** What people have chosen for new trips. */
  readonly tipoDeDespesa?: TipoDeItemDePlano | undefined;
  /** Why the last one that people sent themselves was refused. */
  readonly motivo?: DespesaPorDistanciaRodadaErros | undefined;
  readonly ultimaSincronizacao?: DataHora | undefined;
}

type Executando = Execucao<DespesaPorDistanciaRodadaState>;

/** The recorded trips that wait on the device, and the type of expense that new ones get. */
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
    super({ caso: 'DespesaPorKmInicial', despesas: [] });
    this.tratar({
      CarregarDespesasPorKm: [this.carregar, agrupavel],
      SincronizarDespesasPorKm: [this.sincronizar, agrupavel],
      SelecionarTipoDespesaPorKm: this.selecionarTipo,
      EnviarDespesaPorKm: [this.enviarUma, descartavel],
      ExcluirDespesaPorKm: this.excluir,
    });

    const carregar = () => this.enviar({ caso: 'CarregarDespesasPorKm' });
    const sincronizar = () => this.enviar({ caso: 'SincronizarDespesasPorKm' });
    const assinaturas = [
      connectivity.statusStream.subscribe(sincronizar),
      ...(['adicionados', 'alterados', 'recusados', 'aceitos', 'removidos'] as const).map((mudanca) =>
        trajetos.quando(mudanca).subscribe(carregar),
      ),
    ];
    this.aoFechar(() => {
      for (const assinatura of assinaturas) assinatura.unsubscribe();
    });
    this.aoFechar(
      tracking.ouvir(({ caso }) => {
        // The network may be back by now. What was refused has just been tried.
        if (caso === 'TrackingDespesaSalvaOffline' || caso === 'TrackingFalhaAoFinalizar') sincronizar();
      }),
    );
  }

  private async carregar(_: unknown, execucao: Executando): Promise<void> {
    const despesas = await this.trajetos.consultarDespesasPorKm();
    const tipoDeDespesa = await this.trajetos.consultarTipoEscolhido();
    this.mudar(execucao, 'DespesasPorKmCarregadas', { despesas, tipoDeDespesa });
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

  private async excluir(
    { idDespesaOffline }: { readonly idDespesaOffline: number },
    execucao: Executando,
  ): Promise<void> {
    this.mudar(execucao, 'DespesaPorKmExcluindo');
    try {
      await this.trajetos.remover(idDespesaOffline);
      this.mudar(execucao, 'DespesaPorKmExcluida');
    } catch (erro) {
      this.mudar(execucao, 'DespesaPorKmFalhaAoExcluir');
      execucao.relatar(erro);
    }
  }
}
