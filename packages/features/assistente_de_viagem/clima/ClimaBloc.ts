/*
 * Keeps the forecasts of a trip's two cities and the packing tips, and decides which city is on
 * view. Starting reads what is stored for today, then sends separate events that fetch each city
 * and the tips, so one can fail without holding up the others. A change of the connection sends
 * the same events again. The handlers all write to one state, in which each fetch replaces only
 * its own part.
 */
import { agrupavel, Bloc, descartavel, type Execucao } from '#/base/Bloc';
import type { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import type { ClimaRepository, ViagemDoClima } from '#/features/assistente_de_viagem/dados/ClimaRepository';
import { idiomaDaConsulta } from '#/features/assistente_de_viagem/idiomaDaConsulta';
import type { PrevisaoDoTempo } from '#/models/assistencia';

interface ClimaEvent {
  readonly caso:
    | 'IniciarClimaEvent'
    | 'AtualizarPrevisoesDaOrigemEvent'
    | 'AtualizarPrevisoesDoDestinoEvent'
    | 'CarregarDicasDoTempoEvent'
    | 'AlternarCidadeDoClimaEvent';
}

interface ClimaState {
  readonly caso:
    | 'ClimaInicial'
    | 'ClimaIniciado'
    | 'FalhaAoIniciarClima'
    | 'AtualizandoPrevisoes'
    | 'PrevisoesAtualizadas'
    | 'FalhaAoAtualizarPrevisoes'
    | 'CarregandoDicasDoTempo'
    | 'DicasDoTempoCarregadas'
    | 'FalhaAoCarregarDicasDoTempo'
    | 'ClimaSemConexao'
    | 'CidadeDoClimaAlternada';
  readonly previsoesOrigem: readonly PrevisaoDoTempo[];
  readonly previsoesDestino: readonly PrevisaoDoTempo[];
  /**
   * Whether the city of the departure is shown, or that of the arrival. Undefined until one of them has forecasts;
   * after that, only people change it.
   */
  readonly mostrarOrigem?: boolean | undefined;
  readonly dicas: readonly string[];
  /** Whether fetching the forecasts of a city has failed. */
  readonly falhou: boolean;
}

/**
 * Both cities share these names, so the case alone doesn't tell whose forecasts are being fetched
 * or have failed.
 */
const DAS_PREVISOES = {
  fazendo: 'AtualizandoPrevisoes',
  feito: 'PrevisoesAtualizadas',
  falha: 'FalhaAoAtualizarPrevisoes',
  semConexao: 'ClimaSemConexao',
} as const;
const DAS_DICAS = {
  fazendo: 'CarregandoDicasDoTempo',
  feito: 'DicasDoTempoCarregadas',
  falha: 'FalhaAoCarregarDicasDoTempo',
  semConexao: 'ClimaSemConexao',
} as const;

/** The weather at both ends of a flight. It first shows what was fetched earlier today, and then the latest. */
export class ClimaBloc extends Bloc<ClimaEvent, ClimaState> {
  constructor(
    private readonly clima: ClimaRepository,
    private readonly conexao: ConnectivityService,
    private readonly viagem: ViagemDoClima,
    private readonly mostrarDicas: boolean,
  ) {
    super({ caso: 'ClimaInicial', previsoesOrigem: [], previsoesDestino: [], dicas: [], falhou: false });
    // Both cities go through one method; the wrappers only fix which end is meant, true being the
    // departure.
    this.tratar({
      IniciarClimaEvent: [this.iniciar, descartavel],
      AtualizarPrevisoesDaOrigemEvent: [(_, execucao) => this.atualizar(true, execucao), agrupavel],
      AtualizarPrevisoesDoDestinoEvent: [(_, execucao) => this.atualizar(false, execucao), agrupavel],
      CarregarDicasDoTempoEvent: [this.carregarDicas, agrupavel],
      AlternarCidadeDoClimaEvent: this.alternar,
    });
    // Runs on each status that the stream reports, not just on a regained connection. The
    // connection service is also given to agir, which has a state for being offline.
    this.aoFechar(conexao.statusStream.ouvir(() => this.atualizarTudo()));
  }

  private async iniciar(_: unknown, execucao: Execucao<ClimaState>): Promise<void> {
    await this.tentar(execucao, 'FalhaAoIniciarClima', async () => {
      const { cidadeOrigem, cidadeDestino } = this.viagem;
      // Stored data is read one after the other and put into the state in a single change, so the
      // page doesn't show one city first and then jump.
      const previsoesOrigem = await this.clima.consultarPrevisoesDeHoje(cidadeOrigem);
      const previsoesDestino = await this.clima.consultarPrevisoesDeHoje(cidadeDestino);
      const dicas = this.mostrarDicas ? await this.clima.consultarDicasGuardadas(this.viagem) : [];
      // The departure goes first if it has forecasts. With 0 for the departure and 120 for the
      // arrival this gives false; with none at all it stays undefined, and the first successful
      // fetch may decide.
      const mostrarOrigem =
        previsoesOrigem.length > 0 ? true : previsoesDestino.length > 0 ? false : undefined;
      this.mudar(execucao, 'ClimaIniciado', { previsoesOrigem, previsoesDestino, dicas, mostrarOrigem });
    });
    // Sent only after the stored data is in the state. The other way round, older forecasts could
    // overwrite those just fetched.
    this.atualizarTudo();
  }

  private atualizarTudo(): void {
    this.enviar({ caso: 'AtualizarPrevisoesDaOrigemEvent' });
    this.enviar({ caso: 'AtualizarPrevisoesDoDestinoEvent' });
    if (this.mostrarDicas) this.enviar({ caso: 'CarregarDicasDoTempoEvent' });
  }

  private async atualizar(daOrigem: boolean, execucao: Execucao<ClimaState>): Promise<void> {
    const { cidadeOrigem, cidadeDestino } = this.viagem;
    const buscar = async () => {
      const previsoes = await this.clima.consultarPrevisoesDaApi(daOrigem ? cidadeOrigem : cidadeDestino);
      // Read after the request, so a choice made in the meantime counts. The ?? operator also
      // keeps a false, which means the arrival was chosen; an empty answer decides nothing.
      const mostrarOrigem = this.state.mostrarOrigem ?? (previsoes.length > 0 ? daOrigem : undefined);
      return daOrigem
        ? { previsoesOrigem: previsoes, mostrarOrigem }
        : { previsoesDestino: previsoes, mostrarOrigem };
    };
    const inicio = { falhou: false };
    const foi = await this.agir(execucao, this.conexao, DAS_PREVISOES, buscar, { inicio });
    // Passes on the present case, so that only the flag changes and the outcome set by agir
    // remains.
    if (!foi) this.mudar(execucao, this.state.caso, { falhou: true });
  }

  /**
   * A failure here shows in the case alone. The flag falhou is left as it is, because it speaks of
   * forecasts.
   */
  private async carregarDicas(_: unknown, execucao: Execucao<ClimaState>): Promise<void> {
    await this.agir(execucao, this.conexao, DAS_DICAS, async () => ({
      dicas: await this.clima.consultarDicasDaApi(this.viagem, idiomaDaConsulta()),
    }));
  }

  private alternar(_: unknown, execucao: Execucao<ClimaState>): void {
    const { mostrarOrigem } = this.state;
    // While neither city has been picked there is nothing to flip. Whether the other city has
    // forecasts isn't checked here; the page copes with that.
    if (mostrarOrigem !== undefined) {
      this.mudar(execucao, 'CidadeDoClimaAlternada', { mostrarOrigem: !mostrarOrigem });
    }
  }
}
