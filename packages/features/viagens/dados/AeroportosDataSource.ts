/*
 * Asks the back-end for one airport by its code and converts the validated answer.
 */
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { Aeroporto } from '#/models/assistencia';

export class AeroportosDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/aeroportos';

  /** The airport with a code such as "GRU". */
  async consultarPorCodigo(codAeroporto: string): Promise<Aeroporto> {
    // Failures aren't caught here; AeroportoRepository deals with them through seExistir.
    const resposta = await this.executarGet({ query: { codAeroporto } });
    return this.converterObjeto(Aeroporto, this.validarResposta(resposta));
  }
}
