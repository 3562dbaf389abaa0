import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { CalculoDeTrajeto } from '#/models/assistencia';

export class CalculoDeTrajetoDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/CalculoTrajetoResidenciaParaEmbarque';

  /**
   * The way between home and the airport of a flight. `antecedencia` is how many minutes before the flight people want
   * to be there. `placeIdOrigem` is where they leave from, if not from the home in their profile.
   */
  async buscarCalculoDeTrajeto(
    idPedido: number,
    idsegmento: number,
    antecedencia?: number,
    placeIdOrigem?: string,
  ): Promise<CalculoDeTrajeto> {
    const query = { idsegmento, antecedencia, placeIdOrigem };
    const resposta = await this.executarGet({ path: idPedido, query });
    return this.converterObjeto(CalculoDeTrajeto, this.validarResposta(resposta));
  }
}
