/*
 * Runs the test back-end and compares its replies with what the app must receive: routes, errors,
 * CORS, number formats, failures, delays and the request log. The usual path is `backendDeTeste`,
 * which starts a server on a free port, then `entrar`, which logs in, then a switch on `servidor`,
 * and last a request whose status, headers or raw text are checked. The echo test instead builds
 * the app in memory and calls `app.request`, without a port. Back-ends don't share data, so what
 * one test changes isn't seen by another.
 */
import { expect, test, vi } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { criarApp } from './nucleo/criarApp';
import { Dados } from './nucleo/dados';
import type { Registro } from './nucleo/formas';
import { Interruptores } from './nucleo/interruptores';
import { criarRotas } from './nucleo/rotas';
import { backendDeTeste, Cliente, entrar } from './testes/cliente';

/**
 * The record of the user whom `entrar` logs in as "ana". She may read and change it, while number
 * 8 gives her a 403.
 */
const ANA = '/api/core.1/usuarios/7';

// Paths match without regard to capitals or a slash at the end. The third address has a parameter
// with an empty name and an encoded `$select`. It asks for `id` alone, yet `nome` must still come
// back.
test.each([
  '/api/core.1/licenciados/121?usaLicenciadoSimples=true',
  '/API/Core.1/LICENCIADOS/121/?usaLicenciadoSimples=true',
  '/api/core.1/licenciados/121?=&usaLicenciadoSimples=true&%24select=id',
])('%s finds the licensee', async (caminho) => {
  const { json, headers } = await new Cliente(await backendDeTeste()).get(caminho);
  expect(json).toMatchObject({ id: 121, nome: 'Grupo Tamarindo' });
  expect(headers.get('content-type')).toBe('application/json; charset=utf-8');
});

test('errors say what is wrong, in JSON', async () => {
  const ana = await entrar(await backendDeTeste(), 'ana');
  // Sent one after the other, in the order of the expected rows below. A missing token and an
  // unknown one give the same 401, and an absent record gives the same 404 as an absent route.
  const respostas = [
    await new Cliente(ana.servidor).get(ANA),
    await new Cliente(ana.servidor, 'desconhecido').get(ANA),
    await ana.get('/api/core.1/usuarios/8'),
    await ana.get('/api/core.1/empresas/999'),
    await ana.get('/api/core.1/nada'),
    await ana.patch(ANA, { cargo: 5 }),
  ];
  expect(respostas.map(({ status, json }) => [status, json.message])).toEqual([
    [401, 'Sessão expirada.'],
    [401, 'Sessão expirada.'],
    [403, 'Usuário sem permissão para esta operação.'],
    [404, 'Registro não encontrado.'],
    [404, 'Registro não encontrado.'],
    [400, 'Requisição inválida: .cargo: esperava um texto.'],
  ]);
});

test('a browser may send requests from another address, and can read the login headers and errors', async () => {
  const cliente = new Cliente(await backendDeTeste());
  const origem = { Origin: 'http://localhost:8081' };
  // This is the question that browsers ask before the real request. It carries no token, so it
  // must be answered before any check of the login.
  const permissao = await cliente.enviar('OPTIONS', ANA, undefined, {
    ...origem,
    'Access-Control-Request-Method': 'PATCH',
  });
  expect(permissao.status).toBe(204);
  expect(permissao.headers.get('access-control-allow-origin')).toBe('http://localhost:8081');
  expect(permissao.headers.get('access-control-allow-credentials')).toBe('true');
  // Other methods and another order would pass too, but the list must have no spaces after its
  // commas, because the parts aren't trimmed.
  expect(permissao.headers.get('access-control-allow-methods')?.split(',')).toEqual(
    expect.arrayContaining(['GET', 'POST', 'PATCH', 'DELETE']),
  );
  expect(permissao.headers.get('access-control-allow-headers')).toContain('securitytoken');

  // Refusals need the CORS headers as well: without them a browser hides the reply from the app,
  // which then couldn't tell an expired session from a broken network.
  const recusa = await cliente.enviar('GET', ANA, undefined, origem);
  expect(recusa.status).toBe(401);
  expect(recusa.headers.get('access-control-allow-origin')).toBe('http://localhost:8081');
  expect(recusa.headers.get('access-control-expose-headers')).toBe('securitytoken,idusuario');
});

test('numbers, absent keys and the charset can be written in other ways', async () => {
  const ana = await entrar(await backendDeTeste(), 'ana');
  await ana.patch(ANA, { latitudeResidencia: -23 });
  const normal = await ana.get(ANA);
  // Checked in the raw text, since `JSON.parse` makes the same number of `-23.0` and `-23`.
  expect(normal.texto).toContain('"latitudeResidencia":-23.0');
  expect(normal.json).not.toHaveProperty('autorizadorDelegado');

  // The switches work on a running back-end: the next request for the same record is already
  // written differently.
  ana.servidor.wholeDoubles = true;
  ana.servidor.nullForAbsent = true;
  ana.servidor.noCharset = true;
  const outra = await ana.get(ANA);
  // The comma belongs to the check: it proves that no `.0` follows.
  expect(outra.texto).toContain('"latitudeResidencia":-23,');
  expect(outra.json.autorizadorDelegado).toBeNull();
  expect(outra.headers.get('content-type')).toBe('application/json');
  expect(outra.json.nome).toBe('Ana Beatriz Moreira');
});

test('echo sends back a posted record unchanged, and a new one with its id', async () => {
  // The app and its routes share this object, so setting `echo` further down changes a route that
  // is already registered.
  const modo = new Interruptores();
  const dados = new Dados(() => DataHora.de(2025));
  const app = criarApp(dados, modo, undefined);
  const gravada: Registro<'Despesa'> = {
    id: 1001,
    nome: 'Táxi',
    valor: { total: 50 },
    data: DataHora.de(2025),
    status: 'Criado',
  };
  criarRotas(app, dados, modo, { abertas: true }).post('/despesas', 'Despesa', () => gravada);
  // Differs from the stored record in three keys. Without echo the reply is `gravada`, with none
  // of these differences. With echo, `idOffline: 17` and `tipo: null` come back, and only the id 0
  // becomes 1001.
  const enviada = { ...gravada, id: 0, idOffline: 17, tipo: null };
  const postar = async () => {
    const headers = { 'content-type': 'application/json' };
    return (
      await app.request('/despesas', { method: 'POST', headers, body: JSON.stringify(enviada) })
    ).json();
  };
  // Writing and parsing the expected record gives its dates the same form as in the parsed reply.
  expect(await postar()).toEqual(JSON.parse(JSON.stringify(gravada)));
  modo.echo = true;
  expect(await postar()).toEqual({ ...JSON.parse(JSON.stringify(enviada)), id: 1001 });
});

// The expected content type follows from the body: an object or a text that starts like JSON, even
// if cut off, is JSON, `<html>` is HTML, and another tag is XML. Without a body there is no
// content type.
test.each([
  [
    { status: 422, body: { message: 'Não pode.' } },
    '{"message":"Não pode."}',
    'application/json; charset=utf-8',
  ],
  [{ status: 502, body: '<html>Fora do ar</html>' }, '<html>Fora do ar</html>', 'text/html; charset=utf-8'],
  [{ status: 200, body: '{"id":' }, '{"id":', 'application/json; charset=utf-8'],
  [{ status: 500, body: '<soap:Envelope/>' }, '<soap:Envelope/>', 'text/xml; charset=utf-8'],
  [{ status: 204 }, '', null],
])('fail answers with %o, as often as it should', async (resposta, texto, tipo) => {
  const ana = await entrar(await backendDeTeste(), 'ana');
  // The pattern matches although its method and path use other capitals, and `*` stands for the
  // id. The 2 is how often it fails.
  ana.servidor.fail('patch /api/core.1/Usuarios/*', resposta, 2);
  for (const _ of [1, 2]) {
    const falha = await ana.patch(ANA, { cargo: 'Diretora' });
    expect([falha.status, falha.texto, falha.headers.get('content-type')]).toEqual([
      resposta.status,
      texto,
      tipo,
    ]);
  }
  // The old value shows that the failed requests changed nothing. The third PATCH is past the
  // count of 2 and succeeds.
  expect((await ana.get(ANA)).json.cargo).toBe('Engenheira de campo');
  expect((await ana.patch(ANA, { cargo: 'Diretora' })).status).toBe(200);
});

test('a delayed answer comes after later ones, and has the data of its own time', async () => {
  const ana = await entrar(await backendDeTeste(), 'ana');
  ana.servidor.delay(`GET ${ANA}`, 300);
  const chegadas: string[] = [];
  // Notes the values in the order in which the replies arrive, not in which they were asked for.
  const pedir = async () => chegadas.push((await ana.get(ANA)).json.cargo);
  const lenta = pedir();
  // The PATCH may only start once the back-end has received the slow GET. Otherwise it could
  // overtake it, and the slow reply would hold the new value too.
  await vi.waitFor(() => expect(ana.servidor.requests.at(-1)?.path).toBe(ANA));
  await ana.patch(ANA, { cargo: 'Diretora' });
  // The second GET isn't held back, so the delay counts for one request. It arrives first with
  // "Diretora", and then the slow one with the value from before the PATCH.
  await Promise.all([lenta, pedir()]);
  expect(chegadas).toEqual(['Diretora', 'Engenheira de campo']);
});

test('an answer can get lost after its request was carried out', async () => {
  const ana = await entrar(await backendDeTeste(), 'ana');
  ana.servidor.dropAfterStoring(`PATCH ${ANA}`);
  await expect(ana.patch(ANA, { cargo: 'Diretora' })).rejects.toThrow('fetch failed');
  expect((await ana.get(ANA)).json.cargo).toBe('Diretora');
  // One entry means that nothing between the test and the back-end silently repeated the request
  // after the connection broke.
  expect(ana.servidor.requests.filter(({ method }) => method === 'PATCH')).toHaveLength(1);
});

test('received requests are kept unchanged', async () => {
  const ana = await entrar(await backendDeTeste(), 'ana');
  // In the query, `+` is a space and `%2B` a real plus, so the name becomes "São Tomé+". `$basic`
  // has no value and is kept as an empty text.
  await ana.get('/api/core.1/Paises?nome=S%C3%A3o+Tom%C3%A9%2B&%24select=id%2Cnome&$basic');
  await ana.patch(ANA, { id: 7, cargo: null });
  // The first request is the login that `entrar` sent, so it is skipped.
  expect(ana.servidor.requests.slice(1)).toMatchObject([
    {
      method: 'GET',
      path: '/api/core.1/Paises',
      query: { nome: 'São Tomé+', $select: 'id,nome', $basic: '' },
    },
    {
      method: 'PATCH',
      body: { id: 7, cargo: null },
      text: '{"id":7,"cargo":null}',
      headers: { securitytoken: ana.token },
    },
  ]);
});

test('several back-ends can run at the same time, each with its own data and clock, under both names of this machine', async () => {
  const agora = DataHora.de(2025, 3, 5, 10);
  const ana = await entrar(await backendDeTeste({ agora }), 'ana');
  const outra = await entrar(await backendDeTeste(), 'ana');
  await ana.patch(ANA, { cargo: 'Diretora' });
  expect((await outra.get(ANA)).json.cargo).toBe('Engenheira de campo');
  // A token is only known to the back-end that issued it.
  expect((await new Cliente(outra.servidor, ana.token).get(ANA)).status).toBe(401);

  // `hoje` is `agora` without its time: 10 o'clock is dropped.
  expect(ana.servidor.dados.hoje).toEqual(DataHora.de(2025, 3, 5));
  ana.servidor.now = DataHora.de(2025, 3, 6);
  // `Dados` asks the back-end for the time at each use, so it follows a clock that is set later.
  expect(ana.servidor.dados.agora).toEqual(DataHora.de(2025, 3, 6));

  const porNumero = ana.servidor.endereco.replace('localhost', '127.0.0.1');
  expect((await fetch(`${porNumero}/api/core.1/licenciados`)).status).toBe(200);
});

test('if the port is in use, an error says so', async () => {
  const { endereco } = await backendDeTeste();
  // The first back-end got a free port from the system, so its number has to be read from its
  // address.
  await expect(backendDeTeste({ porta: Number(new URL(endereco).port) })).rejects.toMatchObject({
    code: 'EADDRINUSE',
  });
});

test('crash reports are kept, and can’t write control characters to the terminal', async () => {
  const cliente = new Cliente(await backendDeTeste());
  const linha = vi.spyOn(console, 'log').mockImplementation(() => {});
  // Contains a line break and two characters that start terminal commands, `\x1b` and `\x9b`.
  const relatorio = { texto: 'TypeError\nna \x1b[2J\x9b2Jtela', senha: 'Senha1' };
  expect((await cliente.post('/relatorios', relatorio)).status).toBe(200);
  expect(cliente.servidor.relatorios).toEqual([relatorio]);
  // The space and the `\x1b` after it come out as a single space, and so do the line break and the
  // `\x9b`. The password is masked in the printed line only: the kept report stays as it was sent.
  expect(linha.mock.calls).toEqual([['Relatório do app: {texto: TypeError na [2J 2Jtela, senha: ***}']]);
  linha.mockRestore();
});
