import type { Query } from '#/core/http/buildRequestUri';
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { CategoriasDoRanking, RankingItem } from '#/models/ranking';

export class RankingApi extends RemoteDataSource {
  protected readonly recurso = '/api/reports.1/ranking/0';

  /** The first ten of a category. */
  obterRankingPorCategoria(categoria: string): Promise<readonly RankingItem[]> {
    return this.obterRanking({ categoria, $top: 10, $skip: 0 });
  }

  obterRankingPorUsuarios(idsUsuarios: readonly number[]): Promise<readonly RankingItem[]> {
    return this.obterRanking({ categoria: 'todas', idsUsuarios });
  }

  /** The places of the logged-in user; empty if they have none yet. */
  obterRankingDoUsuarioDaSessao(): Promise<readonly RankingItem[]> {
    return this.obterRanking({ filtrarUsuarioDaSessao: true, categoria: 'todas' });
  }

  /** The categories, in the order in which they are shown. */
  async obterCategorias(): Promise<CategoriasDoRanking> {
    const resposta = await this.executarGet({ path: 'GetCategorias' });
    return this.converterObjeto(CategoriasDoRanking, this.validarResposta(resposta));
  }

  private async obterRanking(query: Query): Promise<readonly RankingItem[]> {
    const resposta = await this.executarGet({ path: 'GetRanking', query });
    return this.converterLista(RankingItem, this.validarResposta(resposta));
  }
}
