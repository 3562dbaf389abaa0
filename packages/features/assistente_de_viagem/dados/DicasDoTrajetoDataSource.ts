import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { DicaDoTrajeto } from '#/models/assistencia';

export class DicasDoTrajetoDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/DicasDoTrajetoSegmento';

  /** The tips for one flight, in a language such as "pt_BR". */
  async buscarDicasDoTrajeto(idSegmento: number, idioma: string): Promise<readonly DicaDoTrajeto[]> {
    const resposta = await this.executarGet({ path: idSegmento, query: { idioma } });
    return this.converterLista(DicaDoTrajeto, this.validarResposta(resposta));
  }
}
