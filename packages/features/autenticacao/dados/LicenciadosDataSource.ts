/*
 * Requests licensees through ClienteAberto, so that they can be read before anybody has logged in.
 * Where a request needs a session, the caller hands over its token. Each answer is validated
 * before it is converted.
 */
import { doApp } from '#/base/Escopo';
import { texto } from '#/base/modelo';
import { ClienteAberto } from '#/core/http/ClienteAberto';
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { SILENCIO } from '#/core/http/silencio';
import { Licenciado } from '#/models/licenciado';

export class LicenciadosDataSource extends RemoteDataSource {
  /**
   * Replaces the inherited recipe, since this source lives as long as the app and not just for a
   * login.
   */
  static override readonly receita = doApp((ler) => new LicenciadosDataSource(ler(ClienteAberto)));

  protected readonly recurso = '/api/core.1/licenciados';

  /** Fetches the public data of a licensee. Works before the login. */
  async consultar(id: number): Promise<Licenciado> {
    const query = { usaLicenciadoSimples: true };
    const resposta = await this.executarGet({ path: id, query, espera: SILENCIO.licenciado });
    return this.converterObjeto(Licenciado, this.validarResposta(resposta));
  }

  /**
   * Asks for five fields only, so these licensees can hold less than one from `consultarComToken`,
   * which doesn't limit the fields.
   */
  async consultarTodos(): Promise<readonly Licenciado[]> {
    const resposta = await this.executarGet({
      query: { $select: 'id,nome,nomeCurto,usaExpense,parametros' },
      espera: SILENCIO.login,
    });
    return this.converterLista(Licenciado, this.validarResposta(resposta));
  }

  async consultarComToken(id: number, token: string): Promise<Licenciado> {
    // The token goes into the header by hand, as it comes from the session that was passed in.
    const headers = { SecurityToken: token };
    const resposta = await this.executarGet({ path: id, headers, espera: SILENCIO.login });
    return this.converterObjeto(Licenciado, this.validarResposta(resposta));
  }

  /** The newest version of the app: "1.2.3", or "1.2.3+40" with the number of its build. */
  async consultarUltimaVersao(): Promise<string> {
    const resposta = await this.executarGet({ query: { ultimaVersao: true } });
    return this.converter(this.validarResposta(resposta), texto().deJson);
  }
}
