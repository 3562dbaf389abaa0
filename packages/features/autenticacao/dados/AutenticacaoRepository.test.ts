/*
 * Tests how a session is created, renewed, changed and ended, with real requests to a test
 * back-end and a store in memory. The list requests go through `ApiClient`, which asks the
 * repository for the session and for a new token after a 401; the login requests use the open
 * client directly. Most tests log in, make the back-end expire tokens, fail, delay or hold a
 * route, and then check the stored session, the reported statuses and the requests that arrived.
 * Tests of races wait until a request has reached the back-end before they act.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { SemEspacoException } from '#/base/falhas';
import { ApiClient } from '#/core/http/ApiClient';
import { ClienteAberto } from '#/core/http/ClienteAberto';
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { SILENCIO } from '#/core/http/silencio';
import { armazemEmMemoria } from '#/core/store/armazemEmMemoria';
import { SessaoStore } from '#/core/store/caixas';
import type { StatusAutenticacao } from '#/models/enumeracoes';
import { Sessao } from '#/models/sessao';
import { ArquivosEmMemoria } from '#/platform/ArquivosEmMemoria';
import { backendDeTeste } from '../../../../backend/testes/cliente';
import { AutenticacaoDataSource } from './AutenticacaoDataSource';
import { AutenticacaoRepository } from './AutenticacaoRepository';

const ana = { idLicenciado: 121, usuario: 'ana', senha: 'Senha1', nomeLicenciado: 'tamarindo' };
const ACESSO = 'POST /api/core.1/acesso';

/** Stands for any request that needs a login. The test can change its address. */
class ListaDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/empresas';
  async consultar(uri?: string) {
    return this.validarResposta(await this.executarGet({ uri, query: { $top: 1 } })).status;
  }
}

let backend: Awaited<ReturnType<typeof backendDeTeste>>;
let arquivos: ArquivosEmMemoria;
let sessoes: SessaoStore;
let autenticacao: AutenticacaoRepository;
let lista: ListaDataSource;
let status: StatusAutenticacao[];
/**
 * Takes the place of the function that deletes personal data, so the tests can see whether a
 * logout calls it and can make it fail.
 */
const apagarDados = vi.fn<() => Promise<void>>();

beforeEach(async () => {
  backend = await backendDeTeste();
  // Both paths share this client: logins use it as it is, and `ApiClient` wraps it for requests
  // that need a session.
  const aberto = new ClienteAberto(backend.endereco);
  arquivos = new ArquivosEmMemoria();
  sessoes = new SessaoStore(armazemEmMemoria({ arquivos }));
  apagarDados.mockReset().mockResolvedValue();
  autenticacao = new AutenticacaoRepository(new AutenticacaoDataSource(aberto), sessoes, apagarDados);
  lista = new ListaDataSource(new ApiClient(aberto, autenticacao));
  status = [];
  // Registering already reports `desconhecido` at once and then, from the empty store,
  // `naoAutenticado`. Each test therefore starts with these two in `status`.
  autenticacao.observarStatusAutenticacao((novo) => status.push(novo));
});

const pedidos = (rota: string) => backend.requests.filter(({ method, path }) => `${method} ${path}` === rota);
/**
 * Turns a failure into a value: gives the error if the request fails, and undefined if it
 * succeeds. `toBeDefined()` on the result thus means that it failed.
 */
const falhaDe = (pedido: Promise<unknown>) => pedido.then(() => undefined).catch((erro) => erro);

/** The ways to log in that can also renew a session. */
const logins = {
  'the password': () => autenticacao.loginPorSenha(ana),
  'a code': async () => autenticacao.atualizarSessaoParaPkce(await autenticacao.loginPorSenha(ana)),
};

describe.each(Object.entries(logins))('a session renewed by %s', (_, entrar) => {
  test('three requests that find the session expired share one login, and each is repeated once', async () => {
    const antes = await entrar();
    backend.expireTokens();
    // Forgets the requests of the login, which are one or two to `ACESSO` depending on the way in,
    // so that the counts below cover only the renewal.
    backend.requests.length = 0;
    expect(await Promise.all([lista.consultar(), lista.consultar(), lista.consultar()])).toEqual([
      200, 200, 200,
    ]);

    expect(pedidos(ACESSO)).toHaveLength(1);
    const depois = await autenticacao.obterSessaoObrigatoria();
    const tokens = pedidos('GET /api/core.1/empresas').map(({ headers }) => headers['securitytoken']);
    // Three requests carry the old token and three repeats the new one. Both sides are sorted
    // because the order of arrival isn't fixed.
    expect(tokens.sort()).toEqual(
      [...Array(3).fill(antes.accessToken), ...Array(3).fill(depois.accessToken)].sort(),
    );
    expect(depois).toEqual(antes.copyWith({ accessToken: depois.accessToken }));
  });

  test.each([
    ['500', { status: 500, body: '<html>' }],
    ['a reply without a token', { status: 200 }],
    ['a 401 that is not the back-end’s own', { status: 401, body: '<html>' }],
  ])('the session survives a renewal that fails with %s', async (_erro, resposta) => {
    const antes = await entrar();
    backend.expireTokens();
    backend.fail(ACESSO, resposta);
    // The caller gets the 401 of its own request, not the error of the renewal behind it.
    expect(await falhaDe(lista.consultar())).toMatchObject({ rootException: { status: 401 } });
    expect(await autenticacao.obterSessao()).toEqual(antes);
    // The prepared failure is used up, so this request renews the session that was kept and
    // succeeds.
    expect(await lista.consultar()).toBe(200);
  });

  test('the session ends when the back-end refuses to renew it, but the person’s data stay', async () => {
    await entrar();
    backend.expireTokens();
    // The message makes this a refusal. A 401 without one counts as a failed renewal, as in the
    // test above, and keeps the session.
    backend.fail(ACESSO, { status: 401, body: { message: 'Sessão expirada.' } });
    await falhaDe(Promise.all([lista.consultar(), lista.consultar()]));
    expect(await autenticacao.obterSessao()).toBeUndefined();
    // The first two come from registering the listener, the third from the refusal. Both requests
    // share one renewal, so it is reported once. The login adds nothing, since only
    // `informarAutenticado` reports `autenticado`.
    expect(status).toEqual(['desconhecido', 'naoAutenticado', 'naoAutenticado']);
    expect(apagarDados).not.toHaveBeenCalled();
  });
});

test('a second 401 is a failure, not a loop', async () => {
  await autenticacao.loginPorSenha(ana);
  // Nine failures are more than the request can use, so its repeat gets a 401 too although the
  // renewal in between succeeds.
  backend.fail('GET /api/core.1/empresas', { status: 401, body: { message: 'Sessão expirada.' } }, 9);
  expect(await falhaDe(lista.consultar())).toMatchObject({ rootException: { status: 401 } });
  expect(pedidos('GET /api/core.1/empresas')).toHaveLength(2);
});

test('on a full phone people stay logged in, and the session is stored once there is room', async () => {
  const antes = await autenticacao.loginPorSenha(ana);
  const encher = () => vi.spyOn(arquivos, 'anexar').mockRejectedValue(new SemEspacoException());
  const cheio = encher();
  // The first renewal leaves the new session in memory only. The second round shows that a renewal
  // can start from there.
  for (const _ of [1, 2]) {
    backend.expireTokens();
    expect(await lista.consultar()).toBe(200);
  }
  await autenticacao.alterarSessao((atual) => atual.copyWith({ usuario: 'ana.moreira' }));
  expect(await autenticacao.obterSessao()).toMatchObject({ usuario: 'ana.moreira' });
  // The store still has the session of the login, with its old token: no later write has
  // succeeded.
  expect(await sessoes.fetch()).toEqual(antes);

  cheio.mockRestore();
  // Any change writes the whole session, so this one also brings the renewed token to the store
  // and ends the use of the copy in memory.
  await autenticacao.alterarSessao((atual) => atual.copyWith({ usuario: 'ana' }));
  const guardada = await sessoes.fetch();
  expect(guardada?.accessToken).not.toBe(antes.accessToken);
  expect(await autenticacao.obterSessao()).toEqual(guardada);

  // With the device full again, the renewed session is in memory only. The logout must drop that
  // copy as well as the stored one, or `obterSessao` would still find it.
  encher();
  await autenticacao.renovarSessao();
  await autenticacao.encerrarSessao();
  expect(await autenticacao.obterSessao()).toBeUndefined();
});

test('without a connection nobody is logged out', async () => {
  const antes = await autenticacao.loginPorSenha(ana);
  await backend.fechar();
  expect(await falhaDe(lista.consultar())).toBeDefined();
  expect(await falhaDe(autenticacao.renovarSessao())).toBeDefined();
  expect(await autenticacao.obterSessao()).toEqual(antes);
});

test.each([
  ['a wrong password', { senha: 'x' }, undefined, 'Usuário ou senha inválidos.'],
  ['a blocked user', { usuario: 'marta' }, undefined, /^Usuário bloqueado por excesso/],
  ['an error page', {}, { status: 500, body: '<html>' }, 'Resposta 500 sem mensagem'],
  ['no token', {}, { status: 200 }, 'SecurityToken não retornado.'],
])('a login that ends in %s stores nothing', async (_, credenciais, resposta, mensagem) => {
  // The first two cases prepare no reply: the test back-end itself refuses these credentials.
  if (resposta) backend.fail(ACESSO, resposta);
  const falha = await falhaDe(autenticacao.loginPorSenha({ ...ana, ...credenciais }));
  expect((falha.rootException ?? falha).message).toMatch(mensagem);
  expect(await autenticacao.obterSessao()).toBeUndefined();
});

// A failed `authorize` gives no code; a failed `acesso` gives a code that can't be exchanged. In
// both cases the error comes before anything is written to the session.
test.each([['authorize'], ['acesso']])('a failed “%s” leaves the session with its password', async (rota) => {
  const sessao = await autenticacao.loginPorSenha(ana);
  backend.fail(`POST /api/core.1/${rota}`, { status: 500, body: '' });
  expect(await falhaDe(autenticacao.atualizarSessaoParaPkce(sessao))).toBeDefined();
  expect(await autenticacao.obterSessao()).toEqual(sessao);
});

test('a session that can’t log in again lasts as long as its token', async () => {
  const { accessToken, idUsuario } = await autenticacao.loginPorSenha(ana);
  // Without login name, password or code, a renewal can only ask whether the token is still valid.
  // While it is, the same session comes back; once it has expired, the refusal ends the session.
  const soToken = await autenticacao.salvarSessao(new Sessao({ accessToken, idUsuario, licenciado: 121 }));
  expect(await autenticacao.renovarSessao()).toEqual(soToken);
  backend.expireTokens();
  await falhaDe(lista.consultar());
  expect(await autenticacao.obterSessao()).toBeUndefined();
});

test('only the back-end’s own host sees the token', async () => {
  const { accessToken } = await autenticacao.loginPorSenha(ana);
  // Another name for the same machine: the request still reaches the test back-end, which records
  // its headers, but the host differs from the app's own.
  const fora = backend.endereco.replace('localhost', '127.0.0.1');
  await falhaDe(lista.consultar(`${fora}/api/core.1/empresas`));
  await lista.consultar(`${backend.endereco}/api/core.1/empresas`);
  const [deFora, daCasa] = pedidos('GET /api/core.1/empresas');
  expect([deFora?.headers['securitytoken'], daCasa?.headers['securitytoken']]).toEqual([
    undefined,
    accessToken,
  ]);
  // The only login is the one at the start, so the request to the other host hasn't set off a
  // renewal.
  expect(pedidos(ACESSO)).toHaveLength(1);
});

describe('a logout while a request is under way', () => {
  test('an answer that comes later is dropped', async () => {
    await autenticacao.loginPorSenha(ana);
    backend.delay('GET /api/core.1/empresas', 50);
    const pedido = falhaDe(lista.consultar());
    // The logout must come after the request has left and before its delayed answer.
    await vi.waitFor(() => expect(pedidos('GET /api/core.1/empresas')).toHaveLength(1));
    await autenticacao.encerrarSessao();
    expect((await pedido).rootException.name).toBe('SemSessaoException');
    expect(apagarDados).toHaveBeenCalledOnce();
  });

  test('a renewal that ends later logs nobody in', async () => {
    const sessao = await autenticacao.loginPorSenha(ana);
    backend.delay(ACESSO, 50);
    const renovacao = falhaDe(autenticacao.renovarSessao());
    // The first of the two is the login, the second the renewal that is now under way.
    await vi.waitFor(() => expect(pedidos(ACESSO)).toHaveLength(2));
    await autenticacao.encerrarSessao();
    // The back-end has granted a new token, but `completar` finds no session to put it into. The
    // error has no wrapper here, as the repository is called without `ApiClient`.
    expect((await renovacao).name).toBe('SemSessaoException');
    expect([await autenticacao.obterSessao(), await autenticacao.continua(sessao)]).toEqual([
      undefined,
      false,
    ]);
  });

  test('a renewal that gets no answer doesn’t hold up the next person', async () => {
    await autenticacao.loginPorSenha(ana);
    backend.hold(ACESSO);
    void falhaDe(autenticacao.renovarSessao());
    await vi.waitFor(() => expect(pedidos(ACESSO)).toHaveLength(2));
    await autenticacao.encerrarSessao();
    const { idUsuario } = await autenticacao.loginPorSenha({ ...ana, usuario: 'bruno' });
    // The logout has to forget the pending renewal. Otherwise `reautenticar` would hand out the
    // promise that is still waiting for the held answer.
    expect(await autenticacao.renovarSessao()).toMatchObject({ idUsuario });
  });
});

test('a change of the session that meets a logout doesn’t bring it back', async () => {
  await autenticacao.loginPorSenha(ana);
  // Not awaited, so that the logout is requested while the change is pending. The queue runs them
  // in this order; without it, the write could land after the deletion.
  const semSenha = autenticacao.alterarSessao((atual) => atual.copyWith({ senha: undefined }));
  await Promise.all([semSenha, autenticacao.encerrarSessao()]);
  expect(await autenticacao.obterSessao()).toBeUndefined();
});

test('a password that changes during a renewal stays changed', async () => {
  await autenticacao.loginPorSenha(ana);
  backend.delay(ACESSO, 50);
  const renovacao = autenticacao.renovarSessao();
  await vi.waitFor(() => expect(pedidos(ACESSO)).toHaveLength(2));
  await autenticacao.alterarSessao((atual) => atual.copyWith({ senha: 'Nova12' }));
  const { accessToken } = await renovacao;
  // The renewal logged in with the old password, but adds only its token to the session as it is
  // by then.
  expect(await autenticacao.obterSessao()).toMatchObject({ accessToken, senha: 'Nova12' });
});

test('a logout is reported once the person’s data are deleted, even if some can’t be', async () => {
  await autenticacao.loginPorSenha(ana);
  // Drops the two statuses from registering the listener.
  status.length = 0;
  // Runs inside the queued logout. `obterSessao` doesn't use the queue, so it can be awaited here,
  // whereas a queued method would wait for the logout itself. If the check of `status` failed, its
  // error would replace “disk full” and fail the test below.
  apagarDados.mockImplementation(async () => {
    await autenticacao.obterSessao();
    expect(status).toEqual([]);
    throw new Error('disk full');
  });
  expect(await falhaDe(autenticacao.encerrarSessao())).toMatchObject({ message: 'disk full' });
  expect([await autenticacao.obterSessao(), status]).toEqual([undefined, ['naoAutenticado']]);
});

test('if the session can’t be deleted, everything else still is', async () => {
  await autenticacao.loginPorSenha(ana);
  vi.spyOn(SessaoStore.prototype, 'clear').mockRejectedValueOnce(new Error('disk full'));
  expect(await falhaDe(autenticacao.encerrarSessao())).toMatchObject({ message: 'disk full' });
  expect(apagarDados).toHaveBeenCalledOnce();
});

test.each([
  ['once: the next attempt serves all waiting requests', 1, 200],
  ['at all: the waiting requests fail, and people stay logged in', 9, 'Sessão expirada.'],
])('a login that renews the token gets no answer %s', async (_, vezes, esperado) => {
  const sessao = await autenticacao.loginPorSenha(ana);
  backend.expireTokens();
  backend.hold(ACESSO, vezes);
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const listas = Promise.all([lista.consultar(), lista.consultar()]).catch((erro) => erro);
  // Request 2 is the first renewal, after the login as request 1; request 3 is the one retry after
  // silence. Each time the clock moves on by the full wait for a login.
  for (const tentativa of [2, 3]) {
    await vi.waitFor(() => expect(pedidos(ACESSO)).toHaveLength(tentativa));
    await vi.advanceTimersByTimeAsync(SILENCIO.login);
  }
  vi.useRealTimers();
  const fim = await listas;
  // `fim` is either the error or the list of statuses, so this gives the message of the first or
  // the 200 of the second.
  expect(fim.rootException?.message ?? fim[0]).toBe(esperado);
  expect((await autenticacao.obterSessao())?.idUsuario).toBe(sessao.idUsuario);
});

test('on a slow network people can log in, and an expired session is renewed', async () => {
  // Only the app's clock runs ahead: the back-end answers soon, but after half a minute for the app.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  backend.delay(ACESSO, 200, 2);
  // `login` is the number of the login to wait for: 1 for the password, 2 for the renewal. The
  // clock moves only once that request has arrived, so the 30 seconds count as time without an
  // answer.
  const devagar = async <T>(pedido: Promise<T>, login: number) => {
    await vi.waitFor(() => expect(pedidos(ACESSO)).toHaveLength(login));
    await vi.advanceTimersByTimeAsync(30_000);
    return pedido;
  };
  await devagar(autenticacao.loginPorSenha(ana), 1);
  backend.expireTokens();
  expect(await devagar(lista.consultar(), 2)).toBe(200);
  vi.useRealTimers();
});

test('a request of the previous person is not repeated in the name of the next', async () => {
  const daAna = await autenticacao.loginPorSenha(ana);
  backend.expireTokens();
  // The 401 for the first person's token arrives only after the second person has logged in.
  backend.delay('GET /api/core.1/empresas', 50);
  const pedido = falhaDe(lista.consultar());
  await vi.waitFor(() => expect(pedidos('GET /api/core.1/empresas')).toHaveLength(1));
  await autenticacao.encerrarSessao();
  const doBruno = await autenticacao.loginPorSenha({ ...ana, usuario: 'bruno' });
  await pedido;
  expect(pedidos('GET /api/core.1/empresas')).toHaveLength(1);
  expect((await falhaDe(autenticacao.reautenticar(daAna))).name).toBe('SemSessaoException');
  // Has no effect, because the token of the present session is a different one. A late refusal
  // thus can't log out the next person.
  await autenticacao.descartarSessao(daAna);
  expect(await autenticacao.obterSessao()).toEqual(doBruno);
});

test('until the next login it is known whether the back-end or the person has ended the session', async () => {
  await autenticacao.loginPorSenha(ana);
  await autenticacao.encerrarSessao();
  expect(autenticacao.sessaoRecusada).toBe(false);
  await autenticacao.descartarSessao(await autenticacao.loginPorSenha(ana));
  expect(autenticacao.sessaoRecusada).toBe(true);
  await autenticacao.loginPorSenha(ana);
  // The login alone doesn't reset `sessaoRecusada`; this call does.
  autenticacao.informarAutenticado();
  expect(autenticacao.sessaoRecusada).toBe(false);
});

test('a new listener hears whether somebody is logged in, not how that came about', async () => {
  await autenticacao.loginPorSenha(ana);
  autenticacao.informarAutenticado();
  const vistos: StatusAutenticacao[] = [];
  autenticacao.observarStatusAutenticacao((novo) => vistos.push(novo));
  // The second status is read from the store in the queue, so it arrives a little later.
  await vi.waitFor(() => expect(vistos).toEqual(['desconhecido', 'autenticado']));
});
