/*
 * Asks which external login services a licensee offers. The answer is needed to log in, so the
 * requests go through ClienteAberto.
 */
import { doApp } from '#/base/Escopo';
import { ClienteAberto } from '#/core/http/ClienteAberto';
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { SILENCIO } from '#/core/http/silencio';
import { SingleSignOn } from '#/models/licenciado';

export class SingleSignOnDataSource extends RemoteDataSource {
  /**
   * Replaces the inherited recipe with one for the whole app, which doesn't depend on a login.
   */
  static override readonly receita = doApp((ler) => new SingleSignOnDataSource(ler(ClienteAberto)));

  protected readonly recurso = '/api/core/singlesignon';

  async consultar(idLicenciado: number): Promise<readonly SingleSignOn[]> {
    const resposta = await this.executarGet({ query: { idLicenciado }, espera: SILENCIO.login });
    return this.converterLista(SingleSignOn, this.validarResposta(resposta));
  }
}
