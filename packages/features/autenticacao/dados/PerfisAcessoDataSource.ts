/*
 * Fetches one access profile by its id, which becomes part of the path, and converts the validated
 * answer into a PerfilDeAcesso.
 */
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { SILENCIO } from '#/core/http/silencio';
import { PerfilDeAcesso } from '#/models/empresas';

export class PerfisAcessoDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/perfisAcesso';

  async consultar(id: number): Promise<PerfilDeAcesso> {
    const resposta = await this.executarGet({ path: id, espera: SILENCIO.login });
    return this.converterObjeto(PerfilDeAcesso, this.validarResposta(resposta));
  }
}
