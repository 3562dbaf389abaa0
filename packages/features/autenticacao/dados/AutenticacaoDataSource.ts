import { doApp } from '#/base/Escopo';
import { type AppException, GeneralException, HttpStatusException } from '#/base/falhas';
import { ClienteAberto } from '#/core/http/ClienteAberto';
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import type { Resposta } from '#/core/http/Resposta';
import { SILENCIO } from '#/core/http/silencio';
import { Sessao } from '#/models/sessao';
import { Usuario } from '#/models/usuarios';
import { CONSULTA_DO_USUARIO } from './UsuarioDataSource';

/** What people type to log in, and the licensee that they belong to. */
export interface CredenciaisLogin {
  readonly idLicenciado: number;
  readonly usuario: string;
  readonly senha: string;
  /** The licensee's short name. */
  readonly nomeLicenciado: string;
}

/** The back-end refuses the password, the code or the token; its message says why. */
export class CredenciaisInvalidasException extends HttpStatusException {
  override name = 'CredenciaisInvalidasException';
}

/** Whether an answer refuses the login. A refusal has a message; a 401 without one comes from a proxy or the like. */
const recusaDoLogin = ({ status, message, corpo, pedido }: Resposta): AppException | undefined =>
  status === 401 && message !== undefined
    ? new CredenciaisInvalidasException(message, status, corpo, pedido.endereco)
    : undefined;

const JSON_APENAS = { 'content-type': 'application/json' };

/** The requests that log in. They only carry a token if they set one themselves. */
export class AutenticacaoDataSource extends RemoteDataSource {
  static override readonly receita = doApp((ler) => new AutenticacaoDataSource(ler(ClienteAberto)));

  protected readonly recurso = '/api/core.1';

  async loginPorSenha({ idLicenciado, usuario, senha, nomeLicenciado }: CredenciaisLogin): Promise<Sessao> {
    const resposta = await this.acessar({ idLicenciado, usuario, senha });
    return new Sessao({
      ...this.lerAcesso(resposta),
      licenciado: idLicenciado,
      usuario,
      senha,
      nomeCurtoLicenciado: nomeLicenciado,
    });
  }

  /** The login name of the person to whom a session's token belongs. */
  async consultarLogin({ accessToken, idUsuario }: Sessao): Promise<string> {
    const resposta = await this.executarGet({
      path: `usuarios/${idUsuario}`,
      query: CONSULTA_DO_USUARIO,
      headers: { ...JSON_APENAS, SecurityToken: accessToken },
      espera: SILENCIO.login,
    });
    return this.converterObjeto(Usuario, this.validarResposta(resposta, recusaDoLogin)).login;
  }

  /** Asks for a code with which the app can log in again and again, without the password. */
  async solicitarCodigoPkce({ accessToken, licenciado, usuario, codeChallenge }: Sessao): Promise<string> {
    const resposta = await this.executarPost({
      path: 'authorize',
      headers: { ...JSON_APENAS, SecurityToken: accessToken },
      espera: SILENCIO.login,
      body: { idLicenciado: licenciado, usuario, codeChallenge, codeChallengeMethod: true },
    });
    return this.converter(this.validarResposta(resposta, recusaDoLogin), String);
  }

  /** Logs in with the session's code. Gives the same session with a new token. */
  async trocarCodigoPkce(sessao: Sessao): Promise<Sessao> {
    const { licenciado, authorizationCode, codeVerifier } = sessao;
    const corpo = { idLicenciado: licenciado, authorizationCode, codeVerifier, tipo: 'Pkce' };
    return sessao.copyWith(this.lerAcesso(await this.acessar(corpo)));
  }

  /** Fails with a `CredenciaisInvalidasException` if the back-end doesn't accept the token any more. */
  async validarAcesso(token: string): Promise<void> {
    const headers = { ...JSON_APENAS, SecurityToken: token };
    const resposta = await this.executarGet({ path: 'acesso/validar', headers, espera: SILENCIO.login });
    this.validarResposta(resposta, recusaDoLogin);
  }

  private async acessar(body: object): Promise<Resposta> {
    const opcoes = { path: 'acesso', headers: JSON_APENAS, espera: SILENCIO.login, body };
    return this.validarResposta(await this.executarPost(opcoes), recusaDoLogin);
  }

  private lerAcesso({ headers }: Resposta): Pick<Sessao, 'accessToken' | 'idUsuario'> {
    const accessToken = headers.get('securitytoken');
    if (!accessToken) throw new GeneralException('SecurityToken não retornado.');
    const idUsuario = headers.get('idusuario') ?? '';
    if (!/^\d+$/.test(idUsuario)) throw new GeneralException('Id do usuário não retornado.');
    return { accessToken, idUsuario: Number(idUsuario) };
  }
}
