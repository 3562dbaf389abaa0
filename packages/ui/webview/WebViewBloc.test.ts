/*
 * Drives a `WebViewBloc` through logins, lost connections, downloads and requests for codes, on a
 * fake clock and without a real web view. `abrir` builds the bloc around fakes that a test can
 * vary, and returns helpers that send events and let the pending work finish. The tests play the
 * web view's part: they report loading phases and check `bloc.state` and the scripts given to
 * `executar`. With a login, the phases that count are 'terminou' for the waiting page, 'comecou'
 * when it gives way, and 'terminou' for the page that people want.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { GeneralException } from '#/base/falhas';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { Licenciado } from '#/models/licenciado';
import { Sessao } from '#/models/sessao';
import type { TipoDeRede } from '#/platform/rede.tipos';
import type { AcessoWeb } from './AcessoWeb';
import { WebViewBloc } from './WebViewBloc';

const RAIZ = 'https://web.exemplo';
/**
 * The token is a text that is easy to find, so that tests can look for it in scripts and make sure
 * that states lack it.
 */
const SESSAO = new Sessao({ accessToken: 'token-novo', licenciado: 121 });

// The bloc waits for 60,000 or 780,000 ms. The clock must be fake before a bloc is made, or its
// timers would be real ones.
beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
});

/**
 * What a test may change about the surroundings. Whatever it leaves out gets a default: a session
 * that is found and renewed, no licensee, no authenticator, and cookies as on a phone.
 */
interface Situacao extends Partial<AcessoWeb['sessoes']>, Pick<Partial<AcessoWeb>, 'qtoken'> {
  readonly licenciado?: Licenciado;
  readonly noNavegador?: boolean;
}

function abrir(acesso: Situacao = {}) {
  // `isConnected` and the listener must agree about the network, so both depend on this variable,
  // which `rede` changes.
  let tipo: TipoDeRede = 'wifi';
  // Does nothing until the connectivity service listens and puts its own listener here.
  let avisar = (_: TipoDeRede): void => undefined;
  const executar = vi.fn<(script: string) => void>();
  // Wrapped even if the test brings its own function, so that calls are counted and a later answer
  // can be replaced.
  const renovarSessao = vi.fn(acesso.renovarSessao ?? (async () => SESSAO));
  const bloc = new WebViewBloc({
    raiz: RAIZ,
    argumentos: { url: 'expense/#/plano/5', titulo: 'Plano', irParaTravel: acesso.licenciado !== undefined },
    acesso: {
      sessoes: { obterSessao: acesso.obterSessao ?? (async () => SESSAO), renovarSessao },
      pessoa: { state: { licenciado: acesso.licenciado } },
      qtoken: acesso.qtoken,
    },
    conexao: new ConnectivityService({
      cabecalhos: {},
      tipo: async () => tipo,
      ouvir: (ouvinte) => {
        avisar = ouvinte;
        return () => undefined;
      },
    }),
    visao: { executar, limparCache: () => undefined },
    cookies: { soNoProprioSite: !acesso.noNavegador, apagar: async () => undefined },
  });
  // Even 0 ms is useful: the asynchronous variant also lets promises that are ready run their
  // handlers, so the state is up to date afterwards.
  const passar = (ms = 0) => vi.advanceTimersByTimeAsync(ms);
  return {
    bloc,
    executar,
    renovarSessao,
    passar,
    // Changes the type before telling the listener, since the bloc asks for the connection again
    // when it reopens the page.
    rede: (nova: TipoDeRede) => {
      tipo = nova;
      avisar(nova);
      return passar();
    },
    // Pauses after every phase. The bloc listens for 'comecou' only after 'terminou' has led to
    // the login's script, so phases sent at once could come too early.
    pagina: async (...fases: ('comecou' | 'terminou' | 'falhou')[]) => {
      for (const fase of fases) {
        bloc.enviar({ caso: 'CarregamentoEvent', fase });
        await passar();
      }
    },
    abrir: () => {
      bloc.enviar({ caso: 'AbrirPaginaEvent' });
      return passar();
    },
  };
}

test('people who are logged in to the app see a waiting page until they are logged in on the web, too', async () => {
  const { bloc, executar, passar, pagina, ...tela } = abrir();
  await tela.abrir();
  expect(bloc.state.visao?.endereco).toBe(`${RAIZ}/travel/AguardeMobile.aspx`);
  expect(executar).not.toHaveBeenCalled();
  // The waiting page's 'terminou' lets the login's script run. The state still says that the page
  // is loading, because these phases go to the login and not to the state.
  await pagina('comecou', 'terminou');
  expect(executar).toHaveBeenCalledOnce();
  expect(executar.mock.lastCall?.[0]).toContain('token-novo');
  expect(bloc.state.caso).toBe('CarregandoPagina');
  await pagina('comecou', 'terminou');
  expect(bloc.state.caso).toBe('PaginaAberta');
  // States go into reports, so they must not contain the token.
  expect(JSON.stringify(bloc.state)).not.toContain('token-novo');

  // The renewal is due 780,000 ms after the login and runs a second script. It must not navigate,
  // since people may be using the page. The timer isn't set again, so another hour adds no call.
  await passar(780_000);
  expect(executar).toHaveBeenCalledTimes(2);
  expect(executar.mock.lastCall?.[0]).not.toContain('location');
  await passar(3_600_000);
  expect(executar).toHaveBeenCalledTimes(2);
});

// The licensee's own system needs three things at once: cookies limited to their own site, a
// session without an authorization code, and an address for the login. The second and third rows
// each take away one of the first two.
test.each([
  [
    'phones with a password wait in the licensee’s own travel system',
    SESSAO,
    false,
    'https://viagens.exemplo',
  ],
  ['phones with a code wait in ours', SESSAO.copyWith({ authorizationCode: 'codigo' }), false, RAIZ],
  ['browsers wait in ours', SESSAO, true, RAIZ],
])(
  'if the licensee has a travel system of its own, %s wait at %4$s',
  async (_, sessao, noNavegador, site) => {
    // The waiting page is resolved against this address, so `logon.aspx` is replaced and
    // `/travel/` stays.
    const valor = 'https://viagens.exemplo/travel/logon.aspx';
    const licenciado = Licenciado.fromJson({
      ...{ id: 121, nome: 'Tamarindo', nomeCurto: 'tamarindo', usaExpense: true },
      parametros: [{ id: 1, chave: 'UrlSistemaAlternativo', valor }],
    });
    const { bloc, ...tela } = abrir({ licenciado, noNavegador, obterSessao: async () => sessao });
    await tela.abrir();
    expect(bloc.state.visao).toMatchObject({
      endereco: `${site}/travel/AguardeMobile.aspx`,
      // Else the login's script wouldn't run there.
      origens: expect.arrayContaining([site]),
    });
  },
);

test('without a login the page opens at once', async () => {
  const { bloc, executar, passar, pagina, ...tela } = abrir({ obterSessao: async () => undefined });
  await tela.abrir();
  // The module `expense` in the path becomes `expense.1`, and the web view gets this address
  // directly instead of the waiting page.
  expect(bloc.state.visao).toMatchObject({ endereco: `${RAIZ}/expense.1/#/plano/5`, semLogin: true });
  await pagina('comecou', 'terminou');
  expect(bloc.state.caso).toBe('PaginaAberta');
  await passar(3_600_000);
  expect(executar).not.toHaveBeenCalled();
});

test('a failed login is tried once more, from a new page', async () => {
  const { bloc, renovarSessao, pagina, ...tela } = abrir();
  // Rejects only the first call. The second attempt falls back to the default, which answers with
  // the session.
  renovarSessao.mockRejectedValueOnce(new GeneralException('sem resposta'));
  await tela.abrir();
  // The refusal came while opening, so all four phases belong to the second web view, and its
  // number is 2.
  await pagina('comecou', 'terminou', 'comecou', 'terminou');
  expect(renovarSessao).toHaveBeenCalledTimes(2);
  expect(bloc.state).toMatchObject({ caso: 'PaginaAberta', visao: { numero: 2 } });
});

// Two attempts of 60,000 ms each make 120,000 ms. A refusal needs no time, as it ends an attempt
// at once.
test.each([
  ['takes too long', () => new Promise<never>(() => {}), 120_000, 'tempo_de_carregamento_esgotado_webview'],
  ['is refused', () => Promise.reject(new GeneralException('não')), 0, 'erro_desconhecido_webview'],
])('a login that %s twice is a failure, which people can retry', async (_, renovar, ms, mensagem) => {
  const { bloc, renovarSessao, passar, pagina, ...tela } = abrir({ renovarSessao: renovar });
  await tela.abrir();
  await passar(ms);
  expect(renovarSessao).toHaveBeenCalledTimes(2);
  expect(bloc.state).toMatchObject({ caso: 'FalhaAoAbrirPagina', mensagem });
  // Opening again starts a new pair of attempts, and the first of them succeeds now.
  renovarSessao.mockResolvedValue(SESSAO);
  await tela.abrir();
  await pagina('terminou', 'comecou', 'terminou');
  expect(bloc.state.caso).toBe('PaginaAberta');
});

test('people who get logged out by the refusal don’t see a page that asks for a login', async () => {
  // The session is there for the first attempt and gone for the second. The bloc must go on with
  // the one it remembers, or it would open the page without a login.
  const obterSessao = vi.fn(async (): Promise<Sessao | undefined> => undefined).mockResolvedValueOnce(SESSAO);
  const { bloc, ...tela } = abrir({
    obterSessao,
    renovarSessao: () => Promise.reject(new GeneralException('Sessão expirada.')),
  });
  await tela.abrir();
  expect(bloc.state).toMatchObject({
    caso: 'FalhaAoAbrirPagina',
    visao: { endereco: `${RAIZ}/travel/AguardeMobile.aspx` },
  });
});

test('an answer to an earlier login doesn’t disturb the next attempt', async () => {
  // Keeps the function that answers each login, so that the test decides when, and in which order,
  // the answers come.
  const entrar: ((sessao: Sessao) => void)[] = [];
  const { executar, passar, pagina, ...tela } = abrir({
    renovarSessao: () => new Promise((pronta) => entrar.push(pronta)),
  });
  await tela.abrir();
  await pagina('terminou');
  // The first attempt runs out of time here and the second begins, with a listener of its own.
  await passar(60_000);
  // The late answer completes everything the first attempt waited for. It must still not run a
  // script, which would land in the second attempt's web view.
  entrar[0]?.(SESSAO);
  await pagina('terminou');
  expect(executar).not.toHaveBeenCalled();
  entrar[1]?.(SESSAO);
  await passar();
  expect(executar).toHaveBeenCalledOnce();
});

test('offline, the page opens as soon as there is a connection, and an open page stays', async () => {
  const { bloc, pagina, rede, ...tela } = abrir();
  await rede('nenhuma');
  await tela.abrir();
  // Without a connection the bloc stops before it chooses an address, so there is no web view yet.
  expect([bloc.state.semConexao, bloc.state.visao]).toEqual([true, undefined]);
  await rede('movel');
  // A change from one working connection to another doesn't interrupt the loading.
  await rede('wifi');
  await pagina('terminou', 'comecou', 'terminou');
  expect(bloc.state).toMatchObject({ caso: 'PaginaAberta', semConexao: false, visao: { numero: 1 } });

  // An open page must survive the interruption with the same web view. A new number would replace
  // it and lose what people typed.
  const { visao } = bloc.state;
  await rede('nenhuma');
  expect(bloc.state.semConexao).toBe(true);
  await rede('wifi');
  expect(bloc.state).toMatchObject({ caso: 'PaginaAberta', semConexao: false, visao });
});

test('a download starts like a page but never ends, so the page is shown again', async () => {
  const { bloc, passar, pagina, ...tela } = abrir();
  await tela.abrir();
  // The first three phases log in and open the page; the last 'comecou' is the download.
  await pagina('terminou', 'comecou', 'terminou', 'comecou');
  expect(bloc.state.caso).toBe('CarregandoPagina');
  await passar(60_000);
  expect(bloc.state.caso).toBe('PaginaAberta');
});

test('a page that asks gets the code of a registered device, including its leading zeros', async () => {
  const lerPin = vi.fn(async (): Promise<string | undefined> => 'GEZDGNBVGY3TQOJQGEZDGNBVGY3TQOJQ');
  const { bloc, executar, passar } = abrir({ qtoken: { lerPin, abrir: () => undefined } });
  // The standard (RFC 6238) gives the code of this moment.
  vi.setSystemTime(1_111_111_109_000);
  // No page was opened before: the answer needs just the authenticator and the web view.
  bloc.enviar({ caso: 'QTokenPedidoEvent' });
  await passar();
  expect(executar).toHaveBeenLastCalledWith('confirmaQToken("081804")');
  lerPin.mockResolvedValue(undefined);
  bloc.enviar({ caso: 'QTokenPedidoEvent' });
  await passar();
  // Still the one call from before: without a secret the page gets no answer.
  expect(executar).toHaveBeenCalledOnce();
});
