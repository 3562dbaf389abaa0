import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { SingleSignOn } from '#/models/licenciado';

export class SingleSignOnDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core/singlesignon';

  async consultar(idLicenciado: number): Promise<readonly SingleSignOn[]> {
    const resposta = await this.executarGet({ query: { idLicenciado } });
    return this.converterLista(SingleSignOn, this.validarResposta(resposta));
  }
}
