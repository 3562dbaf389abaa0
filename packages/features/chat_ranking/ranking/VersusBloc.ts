/*
 * Fetches the entry of one other person for the comparison with the logged-in user. The only event
 * starts a query that moves the state from loading to loaded, failed or offline. The bloc belongs
 * to one pair of people, who are fixed when it is created, so another comparison needs a new bloc.
 */
import { Bloc, type Execucao, reiniciavel } from '#/base/Bloc';
import type { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import type { RankingRepository } from '#/features/chat_ranking/dados/RankingRepository';
import type { RankingItem } from '#/models/ranking';

interface VersusEvent {
  readonly caso: 'CarregarVersusEvent';
}

interface VersusState {
  readonly caso:
    | 'VersusInicial'
    | 'CarregandoVersus'
    | 'VersusCarregado'
    | 'FalhaAoCarregarVersus'
    | 'VersusSemConexao';
  /** The other person; missing if they have left the ranking meanwhile. */
  readonly rankingOutroUsuario?: RankingItem | undefined;
}

/**
 * The states that the query passes through, by outcome.
 */
const CONSULTA = {
  fazendo: 'CarregandoVersus',
  feito: 'VersusCarregado',
  falha: 'FalhaAoCarregarVersus',
  semConexao: 'VersusSemConexao',
} as const;

/** Finds the places of the person with whom the user is compared. */
export class VersusBloc extends Bloc<VersusEvent, VersusState> {
  constructor(
    private readonly repository: RankingRepository,
    private readonly conexao: ConnectivityService,
    private readonly idOutroUsuario: number,
    private readonly daSessao: RankingItem,
  ) {
    super({ caso: 'VersusInicial' });
    this.tratar({ CarregarVersusEvent: [this.carregar, reiniciavel] });
  }

  private async carregar(_: unknown, execucao: Execucao<VersusState>): Promise<void> {
    await this.agir(execucao, this.conexao, CONSULTA, async () => {
      // The user's own categories decide what is asked for, since a comparison needs the other
      // person's places in the same ones.
      const categorias = Object.keys(this.daSessao.categorias);
      // The result may be undefined, and the state is 'VersusCarregado' even so. Whoever reads it
      // must check the person and not only `caso`.
      return {
        rankingOutroUsuario: await this.repository.consultarPorUsuarioId(this.idOutroUsuario, categorias),
      };
    });
  }
}
