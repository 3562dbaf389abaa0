/*
 * Gets the route between two fixed places and then the price estimates for it, as a chain of
 * states. One event starts the search, and `agir` runs it with the state names from `BUSCA`.
 * Between the two requests the handler emits `RotaEncontrada`, so listeners have the route while
 * the prices are still on their way.
 */
import { Bloc, type Execucao, reiniciavel } from '#/base/Bloc';
import type { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import type { QuelvarGoRepository } from '#/features/assistente_de_viagem/dados/QuelvarGoRepository';
import type { EstimativaDeCorrida, Lugar, RotaDirections } from '#/models/corridas';

interface BuscarEstimativasEvent {
  readonly caso: 'BuscarEstimativasEvent';
}

interface EstimativasState {
  readonly caso:
    | 'BuscandoEstimativas'
    | 'RotaEncontrada'
    | 'EstimativasCarregadas'
    | 'FalhaAoBuscarEstimativas'
    | 'EstimativasSemConexao';
  /**
   * Can be missing even beside loaded prices: that happens if the directions failed but both
   * places have a `ponto`.
   */
  readonly rota?: RotaDirections;
  readonly estimativas: readonly EstimativaDeCorrida[];
}

const BUSCA = {
  fazendo: 'BuscandoEstimativas',
  feito: 'EstimativasCarregadas',
  falha: 'FalhaAoBuscarEstimativas',
  semConexao: 'EstimativasSemConexao',
} as const;

/** The prices of one ride. Make a new bloc for another ride, so that its prices don't get mixed up with these. */
export class EstimativasBloc extends Bloc<BuscarEstimativasEvent, EstimativasState> {
  constructor(
    private readonly repository: QuelvarGoRepository,
    private readonly conexao: ConnectivityService,
    private readonly origem: Lugar,
    private readonly destino: Lugar,
  ) {
    super({ caso: 'BuscandoEstimativas', estimativas: [] });
    this.tratar({ BuscarEstimativasEvent: [this.aoBuscarEstimativas, reiniciavel] });
  }

  private async aoBuscarEstimativas(_: unknown, execucao: Execucao<EstimativasState>): Promise<void> {
    const { repository, origem, destino } = this;
    await this.agir(execucao, this.conexao, BUSCA, async () => {
      // Both repository calls take the destination first and the origin second. Both are a
      // `Lugar`, so the compiler wouldn't notice a swap.
      const rota = await repository.consultarDirecoes(destino, origem).catch((erro: unknown) => {
        // If both positions are known, the prices don't need the route.
        if (!origem.ponto || !destino.ponto) throw erro;
        // Reported but not thrown, so the search goes on with `rota` undefined.
        execucao.relatar(erro);
        return undefined;
      });
      // Without a route this state is skipped, and the search goes straight on to the prices.
      if (rota) this.mudar(execucao, 'RotaEncontrada', { rota });
      return { estimativas: await repository.consultarEstimativas(destino, origem, rota) };
    });
  }
}
