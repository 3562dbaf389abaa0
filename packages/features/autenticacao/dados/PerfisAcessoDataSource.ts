import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { PerfilDeAcesso } from '#/models/empresas';

export class PerfisAcessoDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/perfisAcesso';

  async consultar(id: number): Promise<PerfilDeAcesso> {
    return this.converterObjeto(PerfilDeAcesso, this.validarResposta(await this.executarGet({ path: id })));
  }
}
