/*
 * Fetches one profile of policies, with its id as the path, and converts the validated response to
 * a `PerfilDePolitica`.
 */
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { PerfilDePolitica } from '#/models/politicas';

export class PerfisPoliticaDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/perfisPolitica';

  async consultar(id: number): Promise<PerfilDePolitica> {
    return this.converterObjeto(PerfilDePolitica, this.validarResposta(await this.executarGet({ path: id })));
  }
}
