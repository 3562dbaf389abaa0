/*
 * Asks the back-end for countries by name, and reads each as a Nacionalidade.
 */
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { Nacionalidade } from '#/models/usuarios';

export class PaisesDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/paises';

  async pesquisar(nome: string): Promise<readonly Nacionalidade[]> {
    // Only name and code are requested.
    const resposta = await this.executarGet({ query: { nome, select: 'nome,codigo' } });
    return this.converterLista(Nacionalidade, this.validarResposta(resposta));
  }
}
