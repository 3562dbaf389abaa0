/*
 * Fetches the types of expense plans with one GET, checks the answer and converts it into
 * TipoDePlano objects.
 */
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { TipoDePlano } from '#/models/planos';

export class TiposPlanoDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/expense/tiposPlano';

  async consultar(): Promise<readonly TipoDePlano[]> {
    // Asks for a single page: types beyond the first 100 are not requested.
    const resposta = await this.executarGet({
      query: {
        categoria: 'PlanoDeDespesa',
        $select: 'id,nome,permiteOrigemDestino,areaPadrao,categoria,moeda,perfilPolitica',
        $top: 100,
      },
    });
    return this.converterLista(TipoDePlano, this.validarResposta(resposta));
  }
}
