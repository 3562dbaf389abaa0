import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { Despesa } from '#/models/despesas';
import type { DespesaPorDistanciaRodada } from '#/models/quilometragem';
import { relatarFalha } from '#/platform/relatarFalha';
import { recusaDaDespesaPorKm } from './recusaDaDespesaPorKm';

export class NovaDespesaPorTrackingDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/tracking/NovaDespesaPorTracking';

  /**
   * Sends a recorded drive. Gives the expense that the back-end has made, in a plan of its choice. Nothing if it can't be
   * read: it was made all the same, and the drive must not be sent again.
   */
  async enviar(trajeto: DespesaPorDistanciaRodada): Promise<Despesa | undefined> {
    const resposta = this.validarResposta(await this.executarPost({ body: trajeto }), recusaDaDespesaPorKm);
    try {
      return this.converterObjeto(Despesa, resposta);
    } catch (erro) {
      return relatarFalha(erro);
    }
  }
}
