/*
 * Checks the web pages and the two logins beside them over HTTP, with a new test server for each
 * test. A login is proved by using what it hands out, the token or the cookie, in a later request.
 */
import { expect, test } from 'vitest';
import { backendDeTeste, Cliente } from '../testes/cliente';

test('single sign-on answers with a link into the app, and refuses any other link', async () => {
  const cliente = new Cliente(await backendDeTeste());
  expect((await cliente.get('/login/')).texto).toContain('Ana Beatriz Moreira');
  const entrar = (idUsuario: number, redirect: string) =>
    cliente.post('/login/sso', { idUsuario, idLicenciado: 121, redirect });

  const link = new URL((await entrar(7, 'appquelvar://app/login/sso')).json);
  expect(link.href).toMatch(/^appquelvar:\/\/app\/login\/sso\?/);
  expect(Object.fromEntries(link.searchParams)).toMatchObject({ idUsuario: '7', idLicenciado: '121' });
  // The token from the link goes into a second client of the same server, which shows that it
  // opens a real session.
  const ana = new Cliente(cliente.servidor, link.searchParams.get('token') ?? '');
  expect((await ana.get('/api/core.1/acesso/validar')).status).toBe(200);

  // The first request fails because of its link, the second because no account fits user 20 in
  // this licence.
  expect((await entrar(7, 'https://outro.example/')).status).toBe(400);
  expect((await entrar(20, 'appquelvar://app/login/sso')).status).toBe(401);
});

// The addresses in capitals and with a query must reach the same pages as the plain ones.
test.each([
  ['/travel/AguardeMobile.aspx', 'Aguarde…'],
  ['/expense.1/', 'Planos e despesas'],
  ['/EXPENSECONFIG/', 'Esqueci minha senha'],
  ['/travel/Geral/RecuperarSenha.aspx?IDLicenciado=121', 'Esqueci minha senha'],
  ['/br/pt/check-in', 'Check-in'],
])('%s is a page with the title %s', async (caminho, titulo) => {
  const { status, headers, texto } = await new Cliente(await backendDeTeste()).get(caminho);
  expect([status, headers.get('content-type')]).toEqual([200, 'text/html; charset=UTF-8']);
  expect(texto).toContain(`<title>${titulo}</title>`);
});

test('the travel system’s form logs in to the web pages, and also accepts a login that exists already', async () => {
  const cliente = new Cliente(await backendDeTeste());
  const postar = (userPwd: string, cookie = '') => {
    const formulario = new FormData();
    const campos = { company: 'tamarindo', userLogin: 'ana', userPwd };
    for (const [nome, valor] of Object.entries(campos)) formulario.set(nome, valor);
    // Without a password no form is sent at all, so the cookie alone decides.
    return cliente.enviar('POST', '/travel/logon.aspx', userPwd ? formulario : undefined, { cookie });
  };
  const entrou = await postar('Senha1');
  const cookie = entrou.headers.get('set-cookie')?.split(';')[0] ?? '';
  // A wrong password is refused even with a valid cookie, since a filled form takes precedence
  // over the session.
  const depois = [await postar('errada'), await postar('errada', cookie), await postar('', cookie)];
  expect([entrou, ...depois].map(({ status }) => status)).toEqual([200, 401, 401, 200]);
  const { texto } = await cliente.enviar('GET', '/empresa/Pedidos.aspx', undefined, { cookie });
  expect(texto).toContain('Você entrou como Ana Beatriz Moreira.');
});
