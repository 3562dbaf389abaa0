/*
 * Holds a destination in its state and completes it with a position when asked. `IrAgoraEvent`
 * starts the search from the user's current position, and `agir` reports its progress through the
 * cases in `ROTA`. The same event serves as a retry, since a failed attempt leaves `destino`
 * without a `ponto`.
 */
import { Bloc, descartavel, type Execucao } from '#/base/Bloc';
import type { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import type { QuelvarGoRepository } from '#/features/assistente_de_viagem/dados/QuelvarGoRepository';
import type { Lugar } from '#/models/corridas';
import type { Posicionamento } from '#/platform/posicao.tipos';

interface IrAgoraEvent {
  readonly caso: 'IrAgoraEvent';
}

interface DirecoesState {
  readonly caso: 'RotaCarregando' | 'RotaCarregada' | 'RotaFalha' | 'RotaSemConexao';
  readonly destino: Lugar;
}

const ROTA = {
  fazendo: 'RotaCarregando',
  feito: 'RotaCarregada',
  falha: 'RotaFalha',
  semConexao: 'RotaSemConexao',
} as const;

/**
 * Finds the position of an address, which most map and ride apps need. It takes it from the end of
 * the way that leads there.
 */
export class DirecoesBloc extends Bloc<IrAgoraEvent, DirecoesState> {
  constructor(
    private readonly repository: QuelvarGoRepository,
    private readonly conexao: ConnectivityService,
    private readonly posicao: Pick<Posicionamento, 'atual'>,
    destino: Lugar,
  ) {
    // A destination with a known `ponto` starts out as loaded, so the screen needn't wait for an
    // event.
    super({ caso: destino.ponto ? 'RotaCarregada' : 'RotaCarregando', destino });
    this.tratar({ IrAgoraEvent: [this.aoIrAgora, descartavel] });
  }

  private async aoIrAgora(_: unknown, execucao: Execucao<DirecoesState>): Promise<void> {
    const { destino } = this.state;
    // Also ends events sent after a successful search, because the found `ponto` is then in the
    // state.
    if (destino.ponto) return;
    await this.agir(execucao, this.conexao, ROTA, async () => {
      const origem = { endereco: '', ponto: await this.posicao.atual() };
      const { end_location: ponto } = await this.repository.consultarDirecoes(destino, origem);
      return { destino: { ...destino, ponto } };
    });
  }
}
