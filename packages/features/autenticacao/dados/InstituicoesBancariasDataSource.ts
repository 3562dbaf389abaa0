/*
 * Asks the back-end for the banks that match a description, and turns the checked answer into
 * models.
 */
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { InstituicaoBancaria } from '#/models/usuarios';

export class InstituicoesBancariasDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/instituicoesBancarias';

  async pesquisar(descricao: string): Promise<readonly InstituicaoBancaria[]> {
    // Only the three selected fields are requested.
    const resposta = await this.executarGet({ query: { descricao, select: 'id,nome,descricao' } });
    return this.converterLista(InstituicaoBancaria, this.validarResposta(resposta));
  }
}
