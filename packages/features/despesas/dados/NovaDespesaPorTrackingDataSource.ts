import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { Despesa } from '#/models/despesas';
import type { DespesaPorDistanciaRodada } from '#/models/quilometragem';
import { DespesaPorKmRecusadaException } from './DespesaPorKmRecusadaException';

export class NovaDespesaPorTrackingDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/tracking/NovaDespesaPorTracking';

  /** Gives the expense that the back-end made of the trip, in a plan of its choice. */
  async enviar(trajeto: DespesaPorDistanciaRodada): Promise<Despesa> {
    const resposta = await this.executarPost({ body: trajeto });
    const recusa = this.erroDaResposta(resposta);
    if (recusa) throw new DespesaPorKmRecusadaException(recusa);
    return this.converterObjeto(Despesa, resposta);
  }
}
