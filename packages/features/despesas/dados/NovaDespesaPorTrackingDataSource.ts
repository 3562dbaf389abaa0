import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { Despesa } from '#/models/despesas';
import type { DespesaPorDistanciaRodada } from '#/models/quilometragem';
import { recusaDaDespesaPorKm } from './recusaDaDespesaPorKm';

export class NovaDespesaPorTrackingDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/tracking/NovaDespesaPorTracking';

  /** Sends a recorded drive. Gives the expense that the back-end has made, in a plan of its choice. */
  async enviar(trajeto: DespesaPorDistanciaRodada): Promise<Despesa> {
    const resposta = await this.executarPost({ body: trajeto });
    return this.converterObjeto(Despesa, this.validarResposta(resposta, recusaDaDespesaPorKm));
  }
}
