/*
 * Drives a LoginBloc with the events the screen would send, against a test back-end, and checks
 * its state, the stored session and the requests made. An Aparelho holds what outlives a run of
 * the app: files, store, secrets and network. Each call of `abrirLogin` builds new services and a
 * new bloc on it, so a second call stands for a restart. Most tests wait for the company's
 * services to be loaded before they act, since the start changes the state too and could hide what
 * is tested.
 */
import { base64 } from '@scure/base';
import { expect, onTestFinished, test, vi } from 'vitest';
import { SemEspacoException } from '#/base/falhas';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { SILENCIO } from '#/core/http/silencio';
import { DeepLinkService } from '#/core/links/DeepLinkService';
import { armazemEmMemoria } from '#/core/store/armazemEmMemoria';
import { AutenticacaoRepository } from '#/features/autenticacao/dados/AutenticacaoRepository';
import { LicenciadoRepository } from '#/features/autenticacao/dados/LicenciadoRepository';
import { SingleSignOnRepository } from '#/features/autenticacao/dados/SingleSignOnRepository';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import type { StatusAutenticacao } from '#/models/enumeracoes';
import { ArquivosEmMemoria } from '#/platform/ArquivosEmMemoria';
import type { TipoDeRede } from '#/platform/rede.tipos';
import { licenciados } from '../../../../backend/dados/licenciados';
import { backendDeTeste, entrar } from '../../../../backend/testes/cliente';
import { LoginBloc, type LoginState } from './LoginBloc';

/**
 * A login with a password posts here twice, first with the password and then with the code that
 * replaces it. Delays and failures set for this route can therefore meet either request.
 */
const ACESSO = 'POST /api/core.1/acesso';

/** A phone that keeps its data between runs of the app. */
class Aparelho {
  readonly arquivos = new ArquivosEmMemoria();
  /**
   * The store writes to the same `arquivos` that tests can reach, so a failing file makes the
   * store fail.
   */
  readonly armazem = armazemEmMemoria({ arquivos: this.arquivos });
  readonly segredos = new Map<string, string>();
  rede: TipoDeRede = 'wifi';
  linkInicial: string | undefined;
  /**
   * Does nothing until `abrirLogin` puts the link listener of the newest run here. `conectar` is
   * replaced in the same way.
   */
  abrirLink = (_: string): void => undefined;

  constructor(readonly backend: Awaited<ReturnType<typeof backendDeTeste>>) {}

  conectar = (_: TipoDeRede): void => undefined;

  /** Starts the app and opens the login screen. */
  async abrirLogin() {
    const { ler, mudarRede } = await aparelhoDeTeste(undefined, this);
    this.conectar = mudarRede;
    const links = new DeepLinkService({
      abrirUrlExterna: async () => true,
      podeAbrirUrl: async () => true,
      // Read when the app starts, so a test has to set `linkInicial` before it calls `abrirLogin`.
      lerLinkInicial: async () => this.linkInicial,
      ouvir: (ouvinte) => {
        this.abrirLink = ouvinte;
        return () => undefined;
      },
    });
    const autenticacao = ler(AutenticacaoRepository);
    const status: StatusAutenticacao[] = [];
    // Observed from the start, so the list also holds the statuses from before any login,
    // beginning with "desconhecido".
    autenticacao.observarStatusAutenticacao((novo) => status.push(novo));
    await links.iniciarDeepLinks();
    const bloc = new LoginBloc({
      autenticacao,
      licenciados: ler(LicenciadoRepository),
      singleSignOn: ler(SingleSignOnRepository),
      conexao: ler(ConnectivityService),
      links,
      segredos: {
        // The secrets belong to the phone and not to the run, so a login begun in the browser is
        // still known after a restart.
        ler: async (nome) => this.segredos.get(nome),
        gravar: async (nome, valor) => void this.segredos.set(nome, valor),
        apagar: async (nome) => void this.segredos.delete(nome),
      },
      enderecoDoBackend: this.backend.endereco,
    });
    // Tests that simulate a closed app have closed the bloc already, so `fechar` has to bear a
    // second call.
    onTestFinished(() => bloc.fechar());
    // Polls the state, so a `caso` that lasts only a moment can be missed. Tests that need a
    // passing one delay the back-end to make it last.
    const chegar = (caso: LoginState['caso']) => vi.waitFor(() => expect(bloc.state.caso).toBe(caso));
    bloc.enviar({ caso: 'IniciarLoginEvent' });
    // Sends the event without the check that the screen makes first, so what the bloc does is
    // tested alone.
    const entrarPorSenha = (usuario: string, senha = 'Senha1') => {
      bloc.formulario.alterar('usuario', usuario);
      bloc.formulario.alterar('senha', senha);
      bloc.enviar({ caso: 'LoginPorSenhaEvent' });
    };
    return { bloc, ler, autenticacao, status, chegar, entrarPorSenha };
  }
}

const novoAparelho = async () => new Aparelho(await backendDeTeste());
/**
 * The list belongs to the back-end and keeps growing over restarts of the app, so counts include
 * the requests of earlier runs.
 */
const pedidos = ({ backend }: Aparelho, rota: string) =>
  backend.requests.filter(({ method, path }) => `${method} ${path}` === rota);

test('a password logs people in once, however often they tap, and is replaced by a code', async () => {
  const aparelho = await novoAparelho();
  const { bloc, autenticacao, status, chegar, entrarPorSenha } = await aparelho.abrirLogin();
  await chegar('SingleSignOnSincronizado');
  // The space at the end has to be gone by the time the session is stored, where the user is
  // "ana".
  entrarPorSenha('ana ');
  // Sent while the first login still runs. The exact list of two requests below shows that this
  // event added none.
  bloc.enviar({ caso: 'LoginPorSenhaEvent' });
  await chegar('LoginPorSenhaSucesso');
  expect(pedidos(aparelho, ACESSO).map(({ body }) => Object.keys(body as object))).toEqual([
    ['idLicenciado', 'usuario', 'senha'],
    ['idLicenciado', 'authorizationCode', 'codeVerifier', 'tipo'],
  ]);
  expect(status.at(-1)).toBe('autenticado');
  expect(await autenticacao.obterSessao()).toMatchObject({
    usuario: 'ana',
    idUsuario: 7,
    nomeCurtoLicenciado: 'tamarindo',
    authorizationCode: expect.any(String),
  });
});

test.each([
  ['a wrong password', 'ana', 'x', undefined, 'falha_autenticacao_por_credenciais_invalidas'],
  ['a blocked user', 'marta', 'Senha1', undefined, 'falha_autenticacao_usuario_bloqueado_por_tentativas'],
  ['an error page', 'ana', 'Senha1', { status: 500, body: '<html>' }, 'falha_inesperada'],
  ['an empty answer', 'ana', 'Senha1', { status: 200 }, 'falha_inesperada'],
])('%s has a message of its own, and nobody is logged in', async (_, usuario, senha, resposta, mensagem) => {
  const aparelho = await novoAparelho();
  const { bloc, autenticacao, status, chegar, entrarPorSenha } = await aparelho.abrirLogin();
  await chegar('SingleSignOnSincronizado');
  // Set only after the start has finished, right before the login that it is meant for.
  if (resposta) aparelho.backend.fail(ACESSO, resposta);
  entrarPorSenha(usuario, senha);
  await chegar('LoginPorSenhaFalha');
  expect(bloc.state.mensagem).toBe(mensagem);
  // The whole list of statuses is compared, so even a brief "autenticado" would fail the test.
  expect([await autenticacao.obterSessao(), status]).toEqual([undefined, ['desconhecido', 'naoAutenticado']]);
});

test('people whose session can’t be stored for lack of room get a message that says so', async () => {
  const aparelho = await novoAparelho();
  const { bloc, chegar, entrarPorSenha } = await aparelho.abrirLogin();
  await chegar('SingleSignOnSincronizado');
  // Spied on only now, so that the start could still write its data and the login is what meets
  // the full disk.
  vi.spyOn(aparelho.arquivos, 'anexar').mockRejectedValue(new SemEspacoException());
  entrarPorSenha('ana');
  await chegar('LoginPorSenhaFalha');
  expect(bloc.state.mensagem).toBe('aparelho_sem_espaco');
});

test.each(['authorize', 'acesso'])('a password is enough if “%s” gives no code', async (rota) => {
  const aparelho = await novoAparelho();
  const { autenticacao, status, chegar, entrarPorSenha } = await aparelho.abrirLogin();
  await chegar('SingleSignOnSincronizado');
  // Keeps the password's request open for 100 ms, which leaves time to set the failure below while
  // it is under way.
  aparelho.backend.delay(ACESSO, 100);
  entrarPorSenha('ana');
  // The failure must come after the password's request has arrived. In the "acesso" case both
  // requests share a route, and an earlier failure would hit the password instead of the code.
  await vi.waitFor(() => expect(pedidos(aparelho, ACESSO)).toHaveLength(1));
  aparelho.backend.fail(`POST /api/core.1/${rota}`, { status: 500, body: '' });
  await chegar('LoginPorSenhaSucesso');
  // Without a code, the password itself stays in the session as the means to log in.
  expect(await autenticacao.obterSessao()).toMatchObject({ senha: 'Senha1', authorizationCode: undefined });
  expect(status.at(-1)).toBe('autenticado');
});

test('texts and messages stay while the company’s services are fetched', async () => {
  const aparelho = await novoAparelho();
  // Holds the services back for 300 ms, so that the login fails while they are still being
  // fetched.
  aparelho.backend.delay('GET /api/core/singlesignon', 300);
  const { bloc, chegar, entrarPorSenha } = await aparelho.abrirLogin();
  await chegar('SincronizarSingleSignOnEmProgresso');
  entrarPorSenha('ana', 'x');
  await chegar('LoginPorSenhaFalha');
  // Proves the order: the login has failed and the services aren't there yet. Once they arrive,
  // `caso` and `mensagem` must still be those of the failed login.
  expect(bloc.state.provedoresSso).toEqual([]);
  await vi.waitFor(() => expect(bloc.state.provedoresSso).toHaveLength(1));
  expect(bloc.state).toMatchObject({
    caso: 'LoginPorSenhaFalha',
    mensagem: 'falha_autenticacao_por_credenciais_invalidas',
  });
  expect(bloc.formulario.valores).toMatchObject({ usuario: 'ana', senha: 'x' });
});

test('without a connection the screen shows what is stored, and loads the rest once there is one', async () => {
  const aparelho = await novoAparelho();
  // Set directly, because `conectar` does nothing before the first run has started.
  aparelho.rede = 'nenhuma';
  const primeira = await aparelho.abrirLogin();
  await primeira.chegar('FalhaCarregarLicenciado');
  aparelho.conectar('wifi');
  await primeira.chegar('SingleSignOnSincronizado');
  primeira.entrarPorSenha('ana');
  await primeira.chegar('LoginPorSenhaSucesso');
  // The app does the same for every logged-in user.
  const sessao = await primeira.autenticacao.obterSessaoObrigatoria();
  await primeira.ler(LicenciadoRepository).consultarLicenciadoAutenticado(121, sessao);

  // Still the function of the first run. The second run then starts on a phone that is offline.
  aparelho.conectar('nenhuma');
  const segunda = await aparelho.abrirLogin();
  await segunda.chegar('FalhaSelecionarLicenciado');
  expect(segunda.bloc.state).toMatchObject({
    licenciado: { id: 121 },
    provedoresSso: [{ id: 3 }],
    mensagem: 'falha_sso_por_estar_offline',
  });
  segunda.entrarPorSenha('ana');
  await segunda.chegar('LoginPorSenhaFalha');
  expect(segunda.bloc.state.mensagem).toBe('falha_autenticacao_por_esta_offline');
  // By now `conectar` belongs to the second run, whose bloc has to notice the network and drop its
  // message by itself.
  aparelho.conectar('wifi');
  await vi.waitFor(() => expect(segunda.bloc.state.mensagem).toBeUndefined());
});

test('if the back-end doesn’t know the app’s company, people choose theirs', async () => {
  const aparelho = await novoAparelho();
  // Takes the first company, 121, out of the back-end's data, which leaves 122 as the only choice.
  aparelho.backend.dados.ler(licenciados).shift();
  const { bloc, autenticacao, chegar, entrarPorSenha } = await aparelho.abrirLogin();
  await chegar('LicenciadoCarregado');
  expect(bloc.state).toMatchObject({ licenciado: undefined, licenciados: [{ id: 122 }] });
  // Changing the field is enough: no event is sent, and the bloc loads the services of the chosen
  // company.
  bloc.formulario.alterar('licenciado', bloc.state.licenciados[0]);
  await chegar('SingleSignOnSincronizado');
  entrarPorSenha('karina');
  await chegar('LoginPorSenhaSucesso');
  expect(await autenticacao.obterSessao()).toMatchObject({ licenciado: 122 });
});

/**
 * The address with which the login page of a company leads back to the app. Like the real one, it doesn't escape "+".
 */
async function retornoDoSso({ backend }: Aparelho, usuario = 'ana', idUsuario = 7): Promise<string> {
  // The token comes from a login made directly at the back-end, so the app under test has no part
  // in it.
  const { token } = await entrar(backend, usuario);
  return `vuvurovide://app/login/sso?token=${token}&idUsuario=${idUsuario}&idLicenciado=121`;
}

test.each([
  ['fails', (backend: Aparelho['backend'], rota: string) => backend.fail(rota, { status: 500 })],
  ['doesn’t answer', (backend: Aparelho['backend'], rota: string) => backend.hold(rota)],
])('people can log in at a stored company while the back-end %s', async (_, falhar) => {
  const aparelho = await novoAparelho();
  const primeira = await aparelho.abrirLogin();
  await primeira.chegar('SingleSignOnSincronizado');
  // Stores the list of companies, which the second run has to fall back on.
  await primeira.ler(LicenciadoRepository).sincronizarLicenciados();
  for (const rota of ['licenciados/121', 'licenciados']) falhar(aparelho.backend, `GET /api/core.1/${rota}`);
  // Empties the log, so that the wait below can only be met by a request of the second run.
  aparelho.backend.requests.length = 0;
  // Only the timeouts are faked, so the time limit passes at once while promises and requests go
  // on as usual.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const { bloc, chegar } = await aparelho.abrirLogin();
  // The clock may move only after a request has gone out. Otherwise the time would pass before its
  // limit had begun to run.
  await vi.waitFor(() => expect(aparelho.backend.requests).not.toHaveLength(0));
  await vi.advanceTimersByTimeAsync(SILENCIO.licenciado);
  vi.useRealTimers();
  await chegar('SingleSignOnSincronizado');
  expect(bloc.state.licenciado?.id).toBe(121);
});

test('a login through the browser leads back to the app, even if the app was closed meanwhile', async () => {
  const aparelho = await novoAparelho();
  const antes = await aparelho.abrirLogin();
  await antes.chegar('SingleSignOnSincronizado');
  antes.bloc.enviar({ caso: 'IniciarSingleSignOnEvent', idSso: 3 });
  await antes.chegar('SingleSignOnIniciado');
  expect(antes.bloc.state.enderecoSso).toBe(
    `${aparelho.backend.endereco}/login/#!/?idLicenciado=121&idSso=3` +
      '&usaSSo=true&redirect=appquelvar://app/login/sso&tipoRelayState=1',
  );
  antes.bloc.fechar();

  // The app is opened by the link this time, so it has to be in place before the second start.
  aparelho.linkInicial = await retornoDoSso(aparelho);
  const { bloc, autenticacao, status, chegar } = await aparelho.abrirLogin();
  await chegar('LoginPorSingleSignOnSucesso');
  expect(await autenticacao.obterSessao()).toMatchObject({
    usuario: 'ana',
    idUsuario: 7,
    nomeCurtoLicenciado: 'tamarindo',
    authorizationCode: expect.any(String),
  });
  expect(status.at(-1)).toBe('autenticado');
  // The company may still be loading when the login has succeeded, hence a wait of its own.
  await vi.waitFor(() => expect(bloc.state.licenciado?.id).toBe(121));
});

type Login = Awaited<ReturnType<Aparelho['abrirLogin']>>;
/**
 * Leaves a browser login begun and unanswered: the bloc has given out the address, and no link has
 * come back yet.
 */
const abandonar = async ({ bloc, chegar }: Login) => {
  bloc.enviar({ caso: 'IniciarSingleSignOnEvent', idSso: 3 });
  await chegar('SingleSignOnIniciado');
};

test.each([
  ['nobody here has asked for', async () => {}],
  [
    'comes after another login',
    async (antes: Login) => {
      // The login of another user in between has to void the one begun in the browser, and it
      // stays void after that user has logged out.
      await abandonar(antes);
      antes.entrarPorSenha('bruno');
      await antes.chegar('LoginPorSenhaSucesso');
      await antes.autenticacao.encerrarSessao();
    },
  ],
])('a link that %s logs nobody in', async (_, preparar) => {
  const aparelho = await novoAparelho();
  const antes = await aparelho.abrirLogin();
  await antes.chegar('SingleSignOnSincronizado');
  await preparar(antes);
  antes.bloc.fechar();

  const { bloc, autenticacao, chegar } = await aparelho.abrirLogin();
  await chegar('SingleSignOnSincronizado');
  const consultas = () => pedidos(aparelho, 'GET /api/core/singlesignon').length;
  const feitas = consultas();
  aparelho.abrirLink(await retornoDoSso(aparelho));
  // That a link does nothing can't be waited for. The change of network makes the bloc fetch the
  // services once more, and when that request is seen the link has had its turn as well.
  aparelho.conectar('movel');
  await vi.waitFor(() => expect(consultas()).toBe(feitas + 1));
  await chegar('SingleSignOnSincronizado');
  expect([bloc.state.mensagem, await autenticacao.obterSessao()]).toEqual([undefined, undefined]);
  // The link is dropped before its token is sent to the back-end at all.
  expect(pedidos(aparelho, 'GET /api/core.1/acesso/validar')).toHaveLength(0);
});

test.each([
  ['took too long there get a message that says so', 16, 'LoginPorSingleSignOnFalha', 'sso_expirou'],
  ['put a fast clock right meanwhile are logged in', -10, 'LoginPorSingleSignOnSucesso', undefined],
] as const)('people who log in through the browser and %s', async (_, minutos, caso, mensagem) => {
  const aparelho = await novoAparelho();
  const login = await aparelho.abrirLogin();
  await login.chegar('SingleSignOnSincronizado');
  await abandonar(login);
  // Moves only the date, by 16 minutes forward (960,000 ms) or 10 minutes back, while timers keep
  // running. Going back makes the login seem to have begun in the future, which must not count as
  // expired.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + minutos * 60_000 });
  onTestFinished(() => void vi.useRealTimers());
  aparelho.abrirLink(await retornoDoSso(aparelho));
  await login.chegar(caso);
  expect(login.bloc.state.mensagem).toBe(mensagem);
  // An expired login is refused on the phone, without a request. The other one is validated
  // exactly once.
  expect(pedidos(aparelho, 'GET /api/core.1/acesso/validar')).toHaveLength(mensagem ? 0 : 1);
});

test('a failed login through the browser works when its page leads back once more', async () => {
  const aparelho = await novoAparelho();
  const login = await aparelho.abrirLogin();
  await login.chegar('SingleSignOnSincronizado');
  await abandonar(login);
  const retorno = await retornoDoSso(aparelho);
  // The test relies on this failure meeting one request only, so that the second return can
  // succeed.
  aparelho.backend.fail('GET /api/core.1/acesso/validar', { status: 500 });
  aparelho.abrirLink(retorno);
  await login.chegar('LoginPorSingleSignOnFalha');
  // The very same link works again, so a failed attempt must leave the login begun in the browser
  // open.
  aparelho.abrirLink(retorno);
  await login.chegar('LoginPorSingleSignOnSucesso');
});

test('a company’s services stay on the screen if they can’t be fetched anew', async () => {
  const aparelho = await novoAparelho();
  const { bloc, chegar } = await aparelho.abrirLogin();
  await chegar('SingleSignOnSincronizado');
  aparelho.backend.fail('GET /api/core/singlesignon', { status: 500 });
  // Going from one network to another makes the bloc fetch the services anew, and this time the
  // fetch fails.
  aparelho.conectar('movel');
  await chegar('FalhaSincronizarSingleSignOn');
  expect(bloc.state).toMatchObject({ provedoresSso: [{ id: 3 }], mensagem: undefined });
});

test.each([
  ['a token that is no longer good', (link: string) => link.replace(/token=.+?&/, 'token=x&'), undefined],
  ['a user that can’t be read', (link: string) => link, 'GET /api/core.1/usuarios/7'],
  ['no user', (link: string) => link.replace('idUsuario=7', ''), undefined],
])('a login through the browser that fails by %s stores nothing', async (_, mudar, falha) => {
  const aparelho = await novoAparelho();
  const { bloc, autenticacao, chegar } = await aparelho.abrirLogin();
  await chegar('SingleSignOnSincronizado');
  bloc.enviar({ caso: 'IniciarSingleSignOnEvent', idSso: 3 });
  await chegar('SingleSignOnIniciado');
  // Here the token is good and the user's data can't be read, so the session may not be stored as
  // soon as the token is accepted.
  if (falha) aparelho.backend.fail(falha, { status: 500 });
  aparelho.abrirLink(mudar(await retornoDoSso(aparelho)));
  await chegar('LoginPorSingleSignOnFalha');
  expect([bloc.state.mensagem, await autenticacao.obterSessao()]).toEqual(['falha_inesperada', undefined]);
});

/**
 * Encodes the text as UTF-8 and then base64, the form in which a code carries user, company id and
 * token, separated by colons.
 */
const qrCode = (texto: string) => base64.encode(new TextEncoder().encode(texto));

test.each([
  ['as it is', (codigo: string) => codigo],
  ['as addresses write it', encodeURIComponent],
])('a QR code, read %s, logs its owner in at their own company', async (_, escrever) => {
  const aparelho = await novoAparelho();
  const { bloc, autenticacao, chegar } = await aparelho.abrirLogin();
  await chegar('SingleSignOnSincronizado');
  const { token } = await entrar(aparelho.backend, 'ana');
  const codigo = qrCode(`ana:121:${token}`);
  // Makes sure that the code ends in "=", which an address writes as "%3D". Without such a
  // character both cases could send the same text and the second would test nothing.
  expect(codigo).toMatch(/=$/);
  bloc.enviar({ caso: 'LoginPorQrCodeEvent', codigo: escrever(codigo) });
  await chegar('LoginPorQrCodeSucesso');
  expect(await autenticacao.obterSessao()).toMatchObject({
    usuario: 'ana',
    idUsuario: 7,
    nomeCurtoLicenciado: 'tamarindo',
    authorizationCode: expect.any(String),
  });
});

test('nothing of a QR login is stored before it is complete: an app that is killed begins anew', async () => {
  const aparelho = await novoAparelho();
  const { bloc, autenticacao, chegar } = await aparelho.abrirLogin();
  await chegar('SingleSignOnSincronizado');
  const { token } = await entrar(aparelho.backend, 'ana');
  // Set after the token was fetched, so it slows the app's own login and leaves 300 ms in which to
  // look at the unfinished state.
  aparelho.backend.delay(ACESSO, 300);
  bloc.enviar({ caso: 'LoginPorQrCodeEvent', codigo: qrCode(`ana:121:${token}`) });
  await vi.waitFor(() => expect(pedidos(aparelho, ACESSO)).toHaveLength(2));
  // The requests are under way, and a restart at this moment would find no session.
  expect(await autenticacao.obterSessao()).toBeUndefined();
  await chegar('LoginPorQrCodeSucesso');
  expect(await autenticacao.obterSessao()).toMatchObject({ idUsuario: 7 });
});

// The first two are well formed and fail by their token. The others can't be read: "tamarindo" is
// no company number, "não é base64" has characters outside that alphabet, and "100%" ends in an
// incomplete percent escape, on which decoding an address throws.
test.each([
  ['expired at the app’s company', qrCode('ana:121:x'), 'qr_code_expirou'],
  ['expired at another company', qrCode('karina:122:x'), 'qr_code_expirou'],
  ['without a company', qrCode('ana:tamarindo:x'), 'falha_inesperada'],
  ['of something else', 'não é base64', 'falha_inesperada'],
  ['of an offer', '100%', 'falha_inesperada'],
])('a QR code that is %s is refused, and stores nothing', async (_, codigo, mensagem) => {
  const aparelho = await novoAparelho();
  const { bloc, autenticacao, chegar } = await aparelho.abrirLogin();
  await chegar('SingleSignOnSincronizado');
  bloc.enviar({ caso: 'LoginPorQrCodeEvent', codigo });
  await chegar('LoginPorQrCodeFalha');
  expect([bloc.state.mensagem, await autenticacao.obterSessao()]).toEqual([mensagem, undefined]);
});
