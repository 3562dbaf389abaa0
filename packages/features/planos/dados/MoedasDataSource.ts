/*
 * Fetches the currencies with a GET that has no parameters, and converts them to `Moeda` models.
 */
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { Moeda } from '#/models/planos';

export class MoedasDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/moedas';

  async consultar(): Promise<readonly Moeda[]> {
    return this.converterLista(Moeda, this.validarResposta(await this.executarGet()));
  }
}
