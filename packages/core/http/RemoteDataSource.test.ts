/*
 * Runs a small data source against a test back-end, or a stubbed `fetch` or client, and checks the
 * records, failures and reports that result. Requests pass from the `MoedasDataSource` methods
 * through `RemoteDataSource` to `ClienteAberto`, without a login in between. Failures are caught
 * as plain values, so that their cause and context can be compared. Spies, stubbed globals and the
 * `rede` flag are shared state: a test that changes them has to restore them.
 */
import { expect, test, vi } from 'vitest';
import { type ExceptionFailure, foiRecusado, HttpRequestError, HttpRequestFailure } from '#/base/falhas';
import { inteiro, modelo, texto } from '#/base/modelo';
import { metricas } from '#/platform/metricas';
import { rede } from '#/platform/rede';
import { relatorios } from '#/platform/relatorios';
import { backendDeTeste } from '../../../backend/testes/cliente';
import { buildRequestUri } from './buildRequestUri';
import { ClienteAberto } from './ClienteAberto';
import { RemoteDataSource } from './RemoteDataSource';
import { Resposta } from './Resposta';

class Moeda extends modelo('Moeda', { id: inteiro(), nome: texto() }) {}

class MoedasDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/moedas';

  async consultar() {
    return this.converterObjeto(Moeda, this.validarResposta(await this.executarGet({ path: 7 })));
  }
  async consultarTodas(nome?: string) {
    return this.converterLista(Moeda, this.validarResposta(await this.executarGet({ query: { nome } })));
  }
  /**
   * Puts one secret in the headers and one in the body, so that tests can look for both in the
   * failure.
   */
  async criar() {
    const headers = { 'content-type': 'application/json', SecurityToken: 'segredo2' };
    this.validarResposta(await this.executarPost({ headers, body: { nome: 'Real', senha: 'segredo1' } }));
  }
  async mudar(changes: object) {
    this.validarResposta(await this.executarPatch(7, { ...changes }));
  }
  async pedirCom(opcoes: { sinal?: AbortSignal; espera?: number }) {
    return this.validarResposta(await this.executarGet(opcoes));
  }
  /**
   * `Object(undefined)` gives an empty object, so `nome` is undefined and reading its `length`
   * throws a `TypeError` while the answer is being converted.
   */
  async errarSozinho() {
    return this.converter(await this.executarGet(), () => Object(undefined).nome.length);
  }
}

async function preparar(resposta?: { status: number; body?: unknown }) {
  const backend = await backendDeTeste();
  // Both addresses need the answer: lists and `criar` use the first, `consultar` and `mudar` add
  // `/7`.
  if (resposta) backend.fail('* /api/core.1/moedas', resposta, 9);
  if (resposta) backend.fail('* /api/core.1/moedas/7', resposta, 9);
  return { backend, moedas: new MoedasDataSource(new ClienteAberto(backend.endereco)) };
}
/**
 * Gives the failure as a value, or `undefined` if the request succeeds, so a test that expects no
 * failure compares with `undefined`.
 */
const falhaDe = (pedido: Promise<unknown>) => pedido.then(() => undefined).catch((erro) => erro);

// An unreadable item is dropped as long as another one can be read: of the two records, the one
// without `nome` goes and one remains.
test.each([
  ['records', [{ id: 1, nome: 'Real' }], 1],
  ['JSON null', 'null', 0],
  ['records of which one can’t be read', [{ id: 1 }, { id: 2, nome: 'Euro' }], 1],
])('a list that comes as %s', async (_, body, quantos) => {
  const { moedas } = await preparar({ status: 200, body });
  expect(await moedas.consultarTodas()).toHaveLength(quantos);
});

// In `0.nome`, 0 is the item's position in the list. With its only item unreadable, the list fails
// with that item's error instead of coming out empty. 206 carries a good record, but lies outside
// the accepted 200 to 204.
test.each([
  ['an object where a list belongs', 200, { itens: [] }, 'esperava uma lista, veio object'],
  ['a record without its name', 200, [{ id: 1 }], '0.nome: esperava um texto, veio nada'],
  ['half a reply', 200, '[{"id": 1, "no', /JSON/],
  ['nothing', 200, '', 'esperava uma lista, veio nada'],
  ['no content', 204, undefined, 'esperava uma lista, veio nada'],
  ['a refusal', 422, { message: 'Plano fechado' }, 'Plano fechado'],
  ['an error page', 500, '<html>Erro</html>', 'Resposta 500 sem mensagem'],
  ['a refusal without a message', 400, ['x'], 'Resposta 400 sem mensagem'],
  ['a part of the list', 206, [{ id: 1, nome: 'Real' }], 'Resposta 206 sem mensagem'],
])('%s fails and names the request', async (_, status, body, mensagem) => {
  const { moedas } = await preparar({ status, body });
  const falha: ExceptionFailure = await falhaDe(moedas.consultarTodas('Real'));
  expect(falha).toBeInstanceOf(HttpRequestFailure);
  expect(falha.rootException?.message).toMatch(mensagem);
  // The query with `Real` must be missing here: failures keep just the path, because a query may
  // hold what people have typed.
  expect(falha.context?.[0]).toBe('/api/core.1/moedas');
});

// `mudar` doesn't read the body, so with status 200 only the check for a web page can fail. A byte
// order mark, a line break or a comment before the tag doesn't hide a page, whereas the quoted
// text is JSON. Even a page doesn't count as a refusal, as it doesn't tell whether the change was
// made.
test.each([
  ['a page of a firewall', '\ufeff\n<!DOCTYPE HTML><title>Acesso</title>', 'Veio uma página'],
  ['one with a comment before it', '<!-- Fora do ar --><html></html>', 'Veio uma página'],
  ['nothing', '', undefined],
  ['a text about pages', '"<html>"', undefined],
])('whether a change that is answered with status 200 and %s was carried out', async (_, body, mensagem) => {
  const { moedas } = await preparar({ status: 200, body });
  const falha = await falhaDe(moedas.mudar({ nome: 'Real' }));
  expect(falha?.rootException?.message).toBe(mensagem);
  expect(foiRecusado(falha)).toBe(false);
});

test('items that were left out of an answer are reported with their number, ids and cause, and nothing else', async () => {
  const linhas = vi.spyOn(relatorios, 'registrarLinha').mockReturnValue();
  const relatado = vi.spyOn(relatorios, 'registrarErro').mockReturnValue();
  const { moedas } = await preparar({ status: 200, body: [{ id: 1 }, { id: 2, nome: 'Segredo' }] });
  await moedas.consultarTodas();
  expect(relatado.mock.calls.map(([erro]) => String(erro))).toEqual([
    'LeituraException: 0.nome: esperava um texto, veio nada',
  ]);
  // The summary covers the whole body, so it names id 2 as well, although that record was
  // readable. Its name must stay out.
  expect(JSON.stringify(linhas.mock.calls)).toContain('2 itens: 1, 2');
  expect(JSON.stringify(linhas.mock.calls)).not.toContain('Segredo');
  vi.restoreAllMocks();
});

test('an empty body isn’t a record', async () => {
  const { moedas } = await preparar({ status: 200, body: '' });
  expect(await falhaDe(moedas.consultar())).toBeInstanceOf(HttpRequestFailure);
});

test('without a connection, the failure names the request, but no secrets', async () => {
  const { backend, moedas } = await preparar();
  await backend.fechar();
  const falha: ExceptionFailure = await falhaDe(moedas.criar());
  expect(falha).toBeInstanceOf(HttpRequestFailure);
  // The context holds path, body and headers, in this order. Of the body only the keys remain, and
  // the token is masked.
  expect(falha.context).toEqual([
    '/api/core.1/moedas',
    '{nome, senha}',
    '{content-type: application/json, SecurityToken: ***}',
  ]);
});

test('a refusal doesn’t contain secrets of the answer either', async () => {
  const corpo = new TextEncoder().encode('{"message":"Não","senha":"segredo1"}');
  const headers = new Headers({ SecurityToken: 'segredo2' });
  const moedas = new MoedasDataSource({
    enderecoDoBackend: 'https://x',
    enviar: async (endereco, { method }) => new Resposta(422, headers, corpo, { metodo: method, endereco }),
  });
  const falha: ExceptionFailure = await falhaDe(moedas.criar());
  // `Headers` turns names into lower case, so the masking must recognise `securitytoken` too. Of
  // the body, only the message keeps its value.
  expect(falha.context?.slice(1)).toEqual(['{message: Não, senha}', '{securitytoken: ***}']);
});

test('each request is measured once, whatever its status', async () => {
  const parar = vi.fn();
  const medir = vi.spyOn(metricas, 'medir').mockReturnValue(parar);
  const { backend, moedas } = await preparar({ status: 422, body: '{}' });
  await falhaDe(moedas.consultar());
  const endereco = `${backend.endereco}/api/core.1/moedas/7`;
  expect(medir.mock.calls).toEqual([[{ metodo: 'GET', endereco, cliente: 'MoedasDataSource' }]]);
  // The measurement ends before `validarResposta` throws, so a refusal is measured like a success.
  // The size is in bytes: 2 for `{}`.
  expect(parar.mock.calls).toMatchObject([[{ status: 422, tamanho: 2 }]]);
  medir.mockRestore();
});

test('a fault of our own code is reported as one', async () => {
  const { moedas } = await preparar({ status: 200, body: {} });
  const falha = await falhaDe(moedas.errarSozinho());
  // A `TypeError` is no `AppException`, so `falha` makes an `HttpRequestError` of it rather than
  // an `HttpRequestFailure`.
  expect(falha).toBeInstanceOf(HttpRequestError);
  expect(falha).toMatchObject({ acao: 'GET', key: 'MoedasDataSource', url: '/api/core.1/moedas' });
  expect(falha.rootError).toBeInstanceOf(TypeError);
});

test('a request ends when its time is over, or when nobody needs it any more', async () => {
  const { backend, moedas } = await preparar({ status: 200, body: [] });
  backend.delay('GET /api/core.1/moedas', 5_000, 2);
  const desistencia = new AbortController();
  const pedido = falhaDe(moedas.pedirCom({ sinal: desistencia.signal }));
  // Aborting before the request has arrived would not test the end of a running one.
  await vi.waitFor(() => expect(backend.requests).toHaveLength(1));
  desistencia.abort();
  expect(await pedido).toBeInstanceOf(HttpRequestFailure);

  const esgotado: ExceptionFailure = await falhaDe(
    moedas.pedirCom({ espera: 20, sinal: new AbortController().signal }),
  );
  // Silence on a GET becomes an answer with the made-up status 600, which `validarResposta` then
  // refuses like any other bad status. The signal that is passed along never fires, so the 20 ms
  // alone end this request.
  expect(esgotado.rootException).toMatchObject({ status: 600, message: 'time out' });
});

// The filter looks for `null` and `undefined`, not for falsy values: `false` must still be sent.
test('a patch sends only keys that have a value', async () => {
  const { backend, moedas } = await preparar({ status: 204 });
  await moedas.mudar({ nome: 'Real', simbolo: null, pais: undefined, ativa: false });
  expect(backend.requests.map(({ method, body }) => [method, body])).toEqual([
    ['PATCH', { nome: 'Real', ativa: false }],
  ]);
});

// The same letter is two bytes in UTF-8, which applies without a charset, and one byte in
// ISO-8859-1.
test.each([
  ['application/json', [0xc3, 0xa1]],
  ['text/xml; charset=ISO-8859-1', [0xe1]],
])('the bytes of %s become text', async (tipo, bytes) => {
  vi.stubGlobal(
    'fetch',
    async () => new Response(new Uint8Array(bytes), { headers: { 'content-type': tipo } }),
  );
  const { corpo } = await new ClienteAberto('https://x').enviar('https://x', { method: 'GET', headers: {} });
  vi.unstubAllGlobals();
  expect(corpo).toBe('á');
});

// `foto` has 4 bytes: fewer than 8 means a part is missing. A length of 24 is ignored because of
// the `content-encoding`, and a missing length counts as 0, which nothing falls short of.
test.each([
  ['half of it', { 'content-length': '8' }, 'Resposta pela metade'],
  ['all of it', { 'content-length': '4' }, 'foto'],
  ['all of it, unpacked', { 'content-length': '24', 'content-encoding': 'gzip' }, 'foto'],
  ['an unknown part of it', {}, 'foto'],
])('if a phone gives only a part of a picture: %s', async (_, headers: HeadersInit, esperado) => {
  vi.stubGlobal('fetch', async () => new Response('foto', { headers }));
  // The length is compared only while this flag is set. `rede` is a shared object, so the flag is
  // cleared again below.
  Object.assign(rede, { entregaMetades: true });
  const cliente = new ClienteAberto('https://x');
  const veio = await cliente.enviar('https://x', { method: 'GET', headers: {} }).catch((erro) => erro);
  Object.assign(rede, { entregaMetades: undefined });
  vi.unstubAllGlobals();
  expect(veio.corpo ?? veio.message).toBe(esperado);
});

// The token must go along only within the same origin. A picture that redirects to itself is asked
// for once and then 20 more times, until the limit of redirects is used up and the 302 itself is
// the answer.
test.each([
  ['another host, without the token', 'https://fotos.example/7.png', [undefined]],
  ['another page of the same host, with the token', '/outra.png', ['segredo']],
  ['itself, but not for ever', '/foto.png', Array(20).fill('segredo')],
])('an answer may redirect to %s', async (_, location, esperados) => {
  const tokens: unknown[] = [];
  vi.stubGlobal('fetch', async (endereco: string, { headers, redirect }: RequestInit) => {
    const token = new Headers(headers).get('SecurityToken') ?? undefined;
    // `fetch` must not follow the redirect with the token by itself.
    expect(redirect).toBe(token ? 'manual' : 'follow');
    tokens.push(token);
    return endereco.endsWith('/foto.png')
      ? new Response(null, { status: 302, headers: { location } })
      : new Response('foto');
  });
  const pedido = { method: 'GET', headers: { SecurityToken: 'segredo' } } as const;
  await new ClienteAberto('https://x').enviar('https://x/foto.png', pedido);
  vi.unstubAllGlobals();
  // The first request has the token in all three cases, so only those after it are compared.
  expect(tokens.slice(1)).toEqual(esperados);
});

// `undefined` drops the key, and with no keys left there is no question mark. `null` leaves the
// bare key, 0 is kept, and a list is joined by commas. A space becomes `%20`, since a plus sign in
// the text is itself written as `%2B`.
test.each([
  [{}, 'https://x'],
  [{ a: undefined }, 'https://x'],
  [
    { $top: 20, $skip: 0, $basic: null, status: ['Pendente', 'Agendado'] },
    'https://x?$top=20&$skip=0&$basic&status=Pendente,Agendado',
  ],
  [{ nome: 'a&b=c#d+e f' }, 'https://x?nome=a%26b%3Dc%23d%2Be%20f'],
])('the query %j is written as %s', (query, endereco) => {
  expect(buildRequestUri('https://x', undefined, query)).toBe(endereco);
});
