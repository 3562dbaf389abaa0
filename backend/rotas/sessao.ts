/*
 * Opens sessions by password or by authorization code, and registers devices for QToken codes. The
 * stored sessions connect the routes: a logged-in user gets a code from authorize, and acesso
 * later exchanges it, with its verifier, for a new token. The validar route passes the current
 * token on to web pages as a cookie. Device registration has two routes, with a password or with
 * single sign-on, which check the user differently and then share one function.
 */
import { setCookie } from 'hono/cookie';
import { cifrarPin } from '#/base/qtoken';
import { singleSignOns } from '../dados/licenciados';
import { contaDe, pessoas } from '../dados/pessoas';
import { qtokens } from '../dados/qtokens';
import { COOKIE_DA_SESSAO, sessoes } from '../dados/sessoes';
import { Recusa, semPermissao, sessaoExpirada, usuarioBloqueado } from '../nucleo/recusas';
import type { Recurso } from '../nucleo/rotas';

/**
 * Login answers with 401. Registering a device answers with 400, because there the session itself
 * is valid.
 */
const credenciaisInvalidas = (status: 400 | 401) => new Recusa(status, 'Usuário ou senha inválidos.');

export const sessao: Recurso = ({ rotas, abertas, dados }) => {
  abertas.post('/api/core.1/acesso', (r) => {
    const corpo = r.corpo({
      idLicenciado: 'i',
      'usuario?': 't',
      'senha?': 't',
      'authorizationCode?': 't',
      'codeVerifier?': 't',
    });
    const { idLicenciado, usuario: login = '', senha, authorizationCode, codeVerifier = '' } = corpo;

    // With a code this result is replaced below, so a missing login does no harm there.
    let conta = contaDe(dados.ler(pessoas), { login, idLicenciado });
    if (authorizationCode !== undefined) {
      const { id } = dados.ler(sessoes).usuarioDoCodigo(authorizationCode, codeVerifier);
      // The code yields only a user id. The account is looked up again at the requested licensee,
      // and someone without one there is refused.
      conta = contaDe(dados.ler(pessoas), { id, idLicenciado });
      if (!conta) throw sessaoExpirada();
    } else if (conta?.bloqueado) {
      // Tested before the password, so a blocked account gets this message whatever password was
      // sent.
      throw usuarioBloqueado();
    } else if (!conta || conta.senha !== senha) {
      throw credenciaisInvalidas(401);
    }

    // The token and the user id travel in headers; the handler returns no body.
    r.c.header('securitytoken', dados.ler(sessoes).abrir(conta).token);
    r.c.header('idusuario', String(conta.id));
  });

  rotas.post('/api/core.1/authorize', 't', (r) => {
    const { usuario, codeChallenge } = r.corpo({ usuario: 't', codeChallenge: 't' });
    if (usuario.toLowerCase() !== r.usuario.login.toLowerCase()) throw sessaoExpirada();
    return dados.ler(sessoes).criarCodigo(r.usuario, codeChallenge);
  });

  // Checks a token. It also sets the cookie by which web pages recognise the user.
  rotas.get('/api/core.1/acesso/validar', (r) => {
    // With httpOnly, scripts in the page can't read the token.
    setCookie(r.c, COOKIE_DA_SESSAO, r.exigirSessao().token, { httpOnly: true });
  });

  rotas.post('/api/core.1/acesso/ultimoAcesso', (r) => {
    // The values are read but not stored.
    r.corpo({
      packageName: 't',
      versaoAppCliente: 't',
      sistemaOperacional: 't',
      versaoSistemaOperacional: 't',
    });
  });

  // Without idLicenciado the number is NaN, which equals nothing, so the list is empty.
  abertas.get('/api/core/singlesignon', ['SingleSignOn'], (r) =>
    dados.ler(singleSignOns).filter(({ idLicenciado }) => idLicenciado === Number(r.query('idLicenciado'))),
  );

  // Registers a device for codes. The PIN comes as JSON inside a text of JSON, encrypted for that device.
  const registrarQToken = (idUsuario: number, idMobile: string) => {
    // A UUID has 32 digits without its hyphens. This comes before the registration, so a refused
    // id leaves no new PIN behind.
    if (idMobile.replaceAll('-', '').length !== 32) {
      throw new Recusa(400, 'Identificador do aparelho inválido.');
    }
    return { d: JSON.stringify({ PIN: cifrarPin(dados.ler(qtokens).registrar(idUsuario), idMobile) }) };
  };
  rotas.post('/travel/Acesso.asmx/registrarQToken', { d: 't' }, (r) => {
    const { userLogin, userPwd, idMobile } = r.corpo({ userLogin: 't', userPwd: 't', idMobile: 't' });
    const { id, login, senha } = r.usuario;
    if (userLogin.toLowerCase() !== login.toLowerCase() || userPwd !== senha) throw credenciaisInvalidas(400);
    return registrarQToken(id, idMobile);
  });
  rotas.post('/travel/Acesso.asmx/registrarQTokenSSO', { d: 't' }, (r) => {
    const { idUsuario, idMobile } = r.corpo({ idUsuario: 'i', idMobile: 't' });
    // There is no password to compare here, so the id must be that of the session's user.
    if (idUsuario !== r.usuario.id) throw semPermissao();
    return registrarQToken(idUsuario, idMobile);
  });
};
