/*
 * Reads companies from the back-end and builds the addresses of their logos. A search asks for a
 * few properties only, while a lookup by id doesn't limit them.
 */
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { Empresa } from '#/models/empresas';

export class EmpresasDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/empresas';

  /**
   * Builds the address without sending a request. For id 7 it ends in `/7/logotipo?`.
   */
  enderecoDoLogotipo(id: number): string {
    return `${this.baseUrl}/${id}/logotipo?`;
  }

  async consultarPorId(id: number): Promise<Empresa> {
    return this.converterObjeto(Empresa, this.validarResposta(await this.executarGet({ path: id })));
  }

  /** The first hundred companies whose names contain this text. */
  async pesquisar(nome: string): Promise<readonly Empresa[]> {
    const resposta = await this.executarGet({
      query: { $top: 100, $select: 'id,nome,razaoSocial,logoTipo', nome },
    });
    return this.converterLista(Empresa, this.validarResposta(resposta));
  }
}
