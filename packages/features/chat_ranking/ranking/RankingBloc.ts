/*
 * Holds the people sorted by one category, together with the entry of the logged-in user. Loading
 * shows what the repository has stored and then sends the event for synchronising; both results
 * pass through the same sorting step before they reach the state. Choosing a category only sorts
 * the list already in the state again, without the repository. The choice is also remembered
 * outside the state, so that results arriving later respect it.
 */
import { Bloc, descartavel, type Execucao } from '#/base/Bloc';
import { doLogin } from '#/base/Escopo';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { idDoUsuario } from '#/features/autenticacao/usuario/idDoUsuario';
import {
  CATEGORIAS_INICIAIS,
  type Ranking,
  RankingRepository,
} from '#/features/chat_ranking/dados/RankingRepository';
import type { CategoriasDoRanking, RankingItem } from '#/models/ranking';

type RankingEvent =
  | { readonly caso: 'CarregarRankingEvent' | 'SincronizarRankingEvent' }
  | { readonly caso: 'SelecionarCategoriaRankingEvent'; readonly categoria: string };

export interface RankingState {
  readonly caso:
    | 'RankingInicial'
    | 'RankingCarregado'
    | 'FalhaAoCarregarRanking'
    | 'SincronizandoRanking'
    | 'RankingSincronizado'
    | 'FalhaAoSincronizarRanking'
    | 'RankingSemConexao'
    | 'CategoriaSelecionada';
  /** The people in the order of `categoria`. */
  readonly ranking: readonly RankingItem[];
  /**
   * The categories by key. A remembered choice counts only while its key is in here.
   */
  readonly categorias: CategoriasDoRanking;
  readonly categoria: string;
  /**
   * Undefined if the user isn't among the people received; there is then nobody to compare others
   * with.
   */
  readonly rankingUsuarioDaSessao?: RankingItem | undefined;
}

/**
 * The states that a synchronisation passes through: running, done, failed, or no connection.
 */
const SINCRONIZACAO = {
  fazendo: 'SincronizandoRanking',
  feito: 'RankingSincronizado',
  falha: 'FalhaAoSincronizarRanking',
  semConexao: 'RankingSemConexao',
} as const;

/** Shows the ranking in the chosen category: first as it is stored, then as the back-end has it. */
export class RankingBloc extends Bloc<RankingEvent, RankingState> {
  static readonly receita = doLogin(
    (ler) => new RankingBloc(ler(RankingRepository), idDoUsuario(ler), ler(ConnectivityService)),
  );

  /**
   * Undefined until somebody picks a category. Kept apart from `categoria` in the state, which may
   * be a mere default; otherwise the first default would look like a choice and 'todas' could no
   * longer take over.
   */
  #escolhida: string | undefined;

  constructor(
    private readonly repository: RankingRepository,
    private readonly idUsuario: number,
    private readonly conexao: ConnectivityService,
  ) {
    super({ caso: 'RankingInicial', ranking: [], categorias: CATEGORIAS_INICIAIS, categoria: 'geral' });
    this.tratar({
      CarregarRankingEvent: [this.carregar, descartavel],
      SincronizarRankingEvent: [this.sincronizar, descartavel],
      SelecionarCategoriaRankingEvent: this.selecionarCategoria,
    });
  }

  private async carregar(_: unknown, execucao: Execucao<RankingState>): Promise<void> {
    await this.tentar(execucao, 'FalhaAoCarregarRanking', async () =>
      this.mudar(execucao, 'RankingCarregado', this.emOrdem(await this.repository.consultar())),
    );
    // Sent after the attempt and not as a part of it, so that the stored places are on screen
    // before the slower step starts.
    this.enviar({ caso: 'SincronizarRankingEvent' });
  }

  private async sincronizar(_: unknown, execucao: Execucao<RankingState>): Promise<void> {
    await this.agir(execucao, this.conexao, SINCRONIZACAO, async () =>
      this.emOrdem(await this.repository.sincronizar()),
    );
  }

  private selecionarCategoria(
    { categoria }: { readonly categoria: string },
    execucao: Execucao<RankingState>,
  ): void {
    // Remembered for a synchronisation that may be running: it reads this field only once its
    // answer is there, and so sorts by the newest choice.
    this.#escolhida = categoria;
    const ranking = ordenarPorCategoria(this.state.ranking, categoria);
    this.mudar(execucao, 'CategoriaSelecionada', { ranking, categoria });
  }

  /** Sorts new places by the category that people have chosen. */
  private emOrdem({ itens, categorias }: Ranking): Partial<RankingState> {
    // If 'economia' was chosen and still exists, it stays. If it is gone, 'todas' is taken where
    // present, and otherwise 'geral', which isn't looked up. The check of `chave` itself skips the
    // undefined of a choice not yet made.
    const categoria =
      [this.#escolhida, 'todas'].find((chave) => chave && chave in categorias.categorias) ?? 'geral';
    return {
      ranking: ordenarPorCategoria(itens, categoria),
      categorias,
      categoria,
      rankingUsuarioDaSessao: itens.find(({ usuario }) => usuario.id === this.idUsuario),
    };
  }
}

/** Sorts people by their places in a category. Those without one come last. */
function ordenarPorCategoria(itens: readonly RankingItem[], categoria: string): readonly RankingItem[] {
  // A large finite number and not Infinity, because Infinity minus Infinity is NaN, while two
  // people without a place must compare as equal.
  const posicao = (item: RankingItem) =>
    item.categorias[categoria]?.posicaoRankingEmpresa ?? Number.MAX_SAFE_INTEGER;
  // Sorts a copy, since `sort` works in place and the list may be the one in the current state.
  // The sort is stable: people with equal places keep the order they had before, which after a
  // change of category is that of the previous one.
  return [...itens].sort((a, b) => posicao(a) - posicao(b));
}
