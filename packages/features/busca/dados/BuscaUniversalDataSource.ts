/*
 * Asks the back-end for records that match a search text and converts the answer into result
 * models.
 */
import { semCerquilha } from '#/base/contemTexto';
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { ResultadoDaBuscaUniversal } from '#/models/busca';

export class BuscaUniversalDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/busca/universal';

  async pesquisarNoServidor(
    texto: string,
    sinal: AbortSignal,
  ): Promise<readonly ResultadoDaBuscaUniversal[]> {
    // The list shows numbers as #12, so people may type the sign too; semCerquilha prepares the
    // text for the filter. At most 10 results are requested.
    const resposta = await this.executarGet({ query: { filtro: semCerquilha(texto), $top: 10 }, sinal });
    return this.converterLista(ResultadoDaBuscaUniversal, this.validarResposta(resposta));
  }
}
