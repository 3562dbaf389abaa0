/*
 * Asks the back-end for the airports that match a text, sent as the query parameter `busca`, and
 * validates the response before converting it to models.
 */
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { AeroportoDisponibilidade } from '#/models/disponibilidade';

export class AeroportosDisponibilidadeDataSource extends RemoteDataSource {
  protected readonly recurso = '/api.travel/api/Aeroportos';

  async buscarAeroportos(busca: string): Promise<readonly AeroportoDisponibilidade[]> {
    const resposta = await this.executarGet({ query: { busca } });
    return this.converterLista(AeroportoDisponibilidade, this.validarResposta(resposta));
  }
}
