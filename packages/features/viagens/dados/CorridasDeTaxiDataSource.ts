/*
 * Reads rides from the back-end, by page or by ids, and converts the validated answers for
 * CorridasDeTaxiRepository to store.
 */
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { consultaDaPagina } from '#/core/paginacao/ListaPaginada';
import { CorridaDeTaxi } from '#/models/corridas';

export class CorridasDeTaxiDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/taxi/corridas';

  /** A page of rides, the latest first. The first page is 1. */
  async consultarPaginaDeCorridas(pagina = 1): Promise<readonly CorridaDeTaxi[]> {
    // The order is sent with each page, since pages sorted differently could repeat or skip rides.
    // It matches the repository's own order.
    const query = {
      ...consultaDaPagina(pagina),
      objetoOrdenacao: 'Data',
      ordem: 'decrescente',
    };
    return this.converterLista(CorridaDeTaxi, this.validarResposta(await this.executarGet({ query })));
  }

  /**
   * The ids all go out in one request.
   */
  async consultarCorridasPorIds(identificadores: readonly number[]): Promise<readonly CorridaDeTaxi[]> {
    const resposta = await this.executarGet({ query: { identificadores } });
    return this.converterAchados(CorridaDeTaxi, this.validarResposta(resposta));
  }
}
