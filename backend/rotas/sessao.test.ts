/*
 * Checks the ways into the backend: passwords, authorization codes with a verifier, the life of
 * tokens, and the registration of devices for QToken codes. The tests send requests as the app
 * would, and change the server's data only to expire tokens or block an account. Every test, and
 * each row of the table, starts a new backend, so such changes don't reach the others.
 */
import { createHash, randomUUID } from 'node:crypto';
import { expect, test } from 'vitest';
import { decifrarPin, gerarCodigoQToken } from '#/base/qtoken';
import { contaDe, pessoas } from '../dados/pessoas';
import { backendDeTeste, Cliente, entrar } from '../testes/cliente';

const ACESSO = '/api/core.1/acesso';
const BLOQUEADO = 'Usuário bloqueado por excesso de tentativas de login inválido.';

test('a password logs in, and the answer has both headers', async () => {
  const cliente = new Cliente(await backendDeTeste());
  const { status, headers } = await cliente.post(ACESSO, {
    idLicenciado: 121,
    usuario: 'ana',
    senha: 'Senha1',
  });
  expect(status).toBe(200);
  expect(headers.get('idusuario')).toBe('7');
  expect(headers.get('securitytoken')).toMatch(/\+.*=$/);
});

// A wrong password, an unknown login, another licensee and a missing password share one message,
// so the answer doesn't tell which part was wrong. Only a blocked account and an unknown code get
// messages of their own.
test.each([
  [{ idLicenciado: 121, usuario: 'ana', senha: 'senha1' }, 'Usuário ou senha inválidos.'],
  [{ idLicenciado: 121, usuario: 'ninguem', senha: 'Senha1' }, 'Usuário ou senha inválidos.'],
  [{ idLicenciado: 122, usuario: 'ana', senha: 'Senha1' }, 'Usuário ou senha inválidos.'],
  [{ idLicenciado: 121, usuario: 'ana' }, 'Usuário ou senha inválidos.'],
  [{ idLicenciado: 121, usuario: 'marta', senha: 'Senha1' }, BLOQUEADO],
  [{ idLicenciado: 121, authorizationCode: 'nenhum', codeVerifier: 'x', tipo: 'Pkce' }, 'Sessão expirada.'],
])('%o is refused', async (credenciais, message) => {
  const resposta = await new Cliente(await backendDeTeste()).post(ACESSO, credenciais);
  expect([resposta.status, resposta.json]).toEqual([401, { message }]);
  expect(resposta.headers.has('securitytoken')).toBe(false);
});

test('a code logs in again and again, but only with its verifier', async () => {
  const ana = await entrar(await backendDeTeste(), 'ana');
  const codeVerifier = 'dBjftJeZ4CVP-mB92K27uhbUJU1p1r_wW1gFWFOEjXk';
  // The challenge is the SHA-256 hash of the verifier. It is sent when the code is requested, and
  // the verifier itself only when the code is exchanged.
  const codeChallenge = createHash('sha256').update(codeVerifier).digest('base64url');
  const pedido = { idLicenciado: 121, usuario: 'ana', codeChallenge, codeChallengeMethod: true };
  const { json: authorizationCode } = await ana.post('/api/core.1/authorize', pedido);
  expect(authorizationCode).toEqual(expect.any(String));
  // A valid session isn't enough: the login in the request must be that of the session's user.
  expect((await ana.post('/api/core.1/authorize', { ...pedido, usuario: 'bruno' })).status).toBe(401);

  const troca = { idLicenciado: 121, authorizationCode, codeVerifier, tipo: 'Pkce' };
  // Old tokens are expired in each round, so only the code can bring the session back, and the
  // second round shows that the first didn't use it up.
  for (const _ of [1, 2]) {
    ana.servidor.expireTokens();
    const { headers } = await ana.post(ACESSO, troca);
    expect(headers.get('idusuario')).toBe('7');
    const renovada = new Cliente(ana.servidor, headers.get('securitytoken') ?? '');
    expect((await renovada.get(`${ACESSO}/validar`)).status).toBe(200);
  }
  const errada = await ana.post(ACESSO, { ...troca, codeVerifier: `${codeVerifier}x` });
  expect([errada.status, errada.json]).toEqual([401, { message: 'Sessão expirada.' }]);

  const conta = contaDe(ana.servidor.dados.ler(pessoas), { id: 7, idLicenciado: 121 });
  // The login route looks at bloqueado only for passwords. For a code, the refusal comes from the
  // calls into sessoes.
  Object.assign(conta ?? {}, { bloqueado: true });
  expect((await ana.post(ACESSO, troca)).json).toEqual({ message: BLOQUEADO });
});

test('tokens of one login stay valid beside others, until they expire', async () => {
  const servidor = await backendDeTeste();
  const logins = [
    await entrar(servidor, 'ana'),
    await entrar(servidor, 'ana'),
    await entrar(servidor, 'bruno'),
  ];
  // Asks with all three tokens at once; the results keep the order of the logins.
  const validar = () => Promise.all(logins.map(async (c) => (await c.get(`${ACESSO}/validar`)).status));
  expect(await validar()).toEqual([200, 200, 200]);
  // Expires the tokens of user 7 only: both logins of ana end, and that of bruno goes on.
  servidor.expireTokens(7);
  expect(await validar()).toEqual([401, 401, 200]);
  // Expiry ends the old tokens, not the account, so a new login works at once.
  expect((await (await entrar(servidor, 'ana')).get(`${ACESSO}/validar`)).status).toBe(200);
});

test('people who only have an access profile at the licensee for expenses get it there', async () => {
  const karina = await entrar(await backendDeTeste(), 'karina');
  const { json: usuario } = await karina.get('/api/core.1/usuarios/18');
  expect(usuario).not.toHaveProperty('perfilAcesso');

  // Her company names a second licensee for expenses. The same login and password open an account
  // there with the same user id, 18, but with an access profile.
  const { idLicenciadoExpense: idLicenciado } = usuario.empresa;
  const { headers } = await karina.post(ACESSO, { idLicenciado, usuario: 'karina', senha: 'Senha1' });
  const nova = new Cliente(karina.servidor, headers.get('securitytoken') ?? '');
  const { json } = await nova.get('/api/core.1/usuarios/18');
  expect((await nova.get(`/api/core.1/perfisAcesso/${json.perfilAcesso.id}`)).json.permissoes).not.toEqual(
    [],
  );
});

test('the web pages accept the codes of a registered device', async () => {
  const ana = await entrar(await backendDeTeste(), 'ana');
  const idMobile = randomUUID();
  const pedido = {
    company: 'tamarindo',
    idUsuario: null,
    userLogin: 'ana',
    userPwd: 'Senha1',
    idMobile,
    idType: 2,
  };
  const { texto, json } = await ana.post('/travel/Acesso.asmx/registrarQToken', pedido);
  // The value of d is itself a text of JSON, so the PIN is reached only after parsing twice.
  expect(texto).toMatch(/^\{"d":"\{\\"PIN\\":\\"[\w+/=]+\\"\}"\}$/);
  // The PIN is encrypted with the id of the device, so the same id is needed to read it.
  const pin = decifrarPin(JSON.parse(json.d).PIN, idMobile);

  const validacao = await ana.get(`${ACESSO}/validar`);
  // The cookie tells the web page whose code this is, so the helper takes it separately and can
  // also send none.
  const conferir = async (codigo: string, cookie: string) => {
    const corpo = { codigos: [codigo] };
    return (await ana.enviar('POST', '/travel/Acesso.asmx/confirmarQToken', corpo, { cookie })).json;
  };
  // Only the name and value go back to the server, without the attributes after the first
  // semicolon.
  const cookie = validacao.headers.get('set-cookie')?.split(';')[0] ?? '';
  expect(await conferir(gerarCodigoQToken(pin), cookie)).toBe(true);
  // Neither a code made with 0 as its second argument nor a good code without the cookie is
  // accepted.
  expect(await conferir(gerarCodigoQToken(pin, 0), cookie)).toBe(false);
  expect(await conferir(gerarCodigoQToken(pin), '')).toBe(false);

  // With single sign-on there is no login or password to send, so the user id stands in their
  // place. It must match the session, which is why 8 is refused.
  const sso = { ...pedido, userLogin: null, userPwd: null };
  const registrar = async (idUsuario: number) =>
    (await ana.post('/travel/Acesso.asmx/registrarQTokenSSO', { ...sso, idUsuario })).status;
  expect([await registrar(7), await registrar(8)]).toEqual([200, 403]);
  expect((await ana.post('/travel/Acesso.asmx/registrarQToken', { ...pedido, userPwd: 'x' })).status).toBe(
    400,
  );
});
