import { HttpStatusException } from '#/base/falhas';
import { comPadrao, lista, modelo, qualquer } from '#/base/modelo';
import { textoParaLog } from '#/base/textoParaLog';
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { EstimativaDeCorrida } from '#/models/corridas';

class Estimativas extends modelo('Estimativas', {
  estimativas: comPadrao(qualquer(), []),
  /** Texts, or objects that hold them. */
  erros: comPadrao(lista(qualquer()), []),
}) {}

/** The start or the end of a ride. */
interface Parada {
  readonly endereco: string;
  readonly latitude: number;
  readonly longitude: number;
}

export class EstimativasDataSource extends RemoteDataSource {
  protected readonly recurso = '/api2/go/v1/estimativas';

  /** The prices of a ride with each provider. */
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
    // The back-end refuses with status 200, and says why in `erros`.
    if (erros.length > 0) {
      const motivo = erros.map((erro) => textoParaLog(erro)).join(', ');
      throw new HttpStatusException(motivo, resposta.status, resposta.corpo, this.baseUrl);
    }
    return this.converterLista(EstimativaDeCorrida, resposta, () => estimativas);
  }
}
