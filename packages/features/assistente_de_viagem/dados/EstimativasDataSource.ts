import { HttpStatusException } from '#/base/falhas';
import { comPadrao, lista, modelo, texto } from '#/base/modelo';
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { EstimativaDeCorrida } from '#/models/corridas';

class Estimativas extends modelo('Estimativas', {
  estimativas: comPadrao(
    lista(() => EstimativaDeCorrida),
    [],
  ),
  erros: comPadrao(lista(texto()), []),
}) {}

/** One end of a ride. */
interface Parada {
  readonly endereco: string;
  readonly latitude: number;
  readonly longitude: number;
}

export class EstimativasDataSource extends RemoteDataSource {
  protected readonly recurso = '/api2/go/v1/estimativas';

  /** What each provider would take for a ride. */
  async consultarEstimativa(destino: Parada, origem: Parada): Promise<readonly EstimativaDeCorrida[]> {
    const resposta = await this.executarGet({
      query: {
        enderecoOrigem: origem.endereco,
        latitudeOrigem: origem.latitude,
        longitudeOrigem: origem.longitude,
        enderecoDestino: destino.endereco,
        latitudeDestino: destino.latitude,
        longitudeDestino: destino.longitude,
      },
    });
    const { estimativas, erros } = this.converterObjeto(Estimativas, this.validarResposta(resposta));
    // Refusals come with status 200.
    if (erros.length > 0) {
      throw new HttpStatusException(erros.join(', '), resposta.status, resposta.corpo, this.baseUrl);
    }
    return estimativas;
  }
}
