/*
 * Runs the user bloc in a whole test app, against a test back-end that records its requests and a
 * store kept in memory. ligar starts an app and collects the states of its bloc; aparelhoDe also
 * logs somebody in and waits for the end of the first load. The tests then send events, leave the
 * app, change the connection or make requests fail, and compare states, stored data and recorded
 * requests. Calling ligar again with the same back-end and store acts as the next start, after
 * desligar has closed the app before.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { SILENCIO } from '#/core/http/silencio';
import type { Armazem } from '#/core/store/Armazem';
import { armazemEmMemoria } from '#/core/store/armazemEmMemoria';
import {
  ComprovanteStore,
  EstadoDoAppStore,
  OpcoesMostrarDialogoNovamenteStore,
  SessaoStore,
} from '#/core/store/caixas';
import { AutenticacaoRepository } from '#/features/autenticacao/dados/AutenticacaoRepository';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import { OpcoesMostrarDialogoNovamente } from '#/models/app';
import { Comprovante } from '#/models/despesas';
import type { TipoDeRede } from '#/platform/rede.tipos';
import { pessoas } from '../../../../backend/dados/pessoas';
import { backendDeTeste } from '../../../../backend/testes/cliente';
import { UsuarioBloc, type UsuarioState } from './UsuarioBloc';

/**
 * Vitest moves vi.mock above the imports, so the object its factory shares with the tests is
 * created by vi.hoisted, which runs just as early.
 */
const cicloDeVida = vi.hoisted(() => ({ sair: () => {} }));
vi.mock('#/platform/cicloDeVida', () => ({
  cicloDeVida: {
    // A new listener replaces the one before, so sair reaches the app that registered last.
    ouvir(ouvinte: (fora: boolean) => void) {
      cicloDeVida.sair = () => ouvinte(true);
      // Unsubscribing does nothing: a closed app's listener stays in sair until another one
      // replaces it.
      return () => {};
    },
  },
}));

type Backend = Awaited<ReturnType<typeof backendDeTeste>>;

/** Starts the app on a device with these stored data. */
async function ligar(backend: Backend, armazem: Armazem, rede: TipoDeRede = 'wifi') {
  // rede sets what the app is told about its connection. Requests still reach the back-end with
  // 'nenhuma', which is why tests can call entrar while offline.
  const { ler, desligar, mudarRede } = await aparelhoDeTeste(undefined, { backend, armazem, rede });
  const bloc = ler(UsuarioBloc);
  const autenticacao = ler(AutenticacaoRepository);
  const estados: UsuarioState[] = [];
  bloc.ouvir((state) => estados.push(state));
  return {
    bloc,
    autenticacao,
    desligar,
    tipos: () => estados.map((state) => state.caso),
    conectar: mudarRede,
    // Repeats the steps of a login: get a session by password, give it an authorization code, then
    // announce it. The announcement comes last because it makes the bloc load the user, and the
    // bloc deletes the password once the session has a code.
    async entrar(usuario: string) {
      const credenciais = { idLicenciado: 121, usuario, senha: 'Senha1', nomeLicenciado: 'tamarindo' };
      await autenticacao.atualizarSessaoParaPkce(await autenticacao.loginPorSenha(credenciais));
      autenticacao.informarAutenticado();
    },
    // Polls the present state, so it passes at once if that state is already there and can miss
    // one that is soon replaced. Use tipos to check such passing states.
    chegar: (tipoDoEstado: UsuarioState['caso']) =>
      vi.waitFor(() => expect(bloc.state.caso).toBe(tipoDoEstado)),
  };
}

/** A device on which somebody has logged in and used the app. */
async function aparelhoDe(usuario: string) {
  const backend = await backendDeTeste();
  const armazem = armazemEmMemoria();
  const app = await ligar(backend, armazem);
  await app.entrar(usuario);
  // The bloc stores what it has loaded before it sends the event that leads to this state, so the
  // store is filled from here on.
  await app.chegar('salvaUltimoAcesso');
  return { backend, armazem, app };
}

const guardado = (armazem: Armazem) => new EstadoDoAppStore(armazem).fetch();

test('a first login loads licensee and user, reports the access, and deletes the password', async () => {
  const { backend, armazem, app } = await aparelhoDe('ana');
  // The first 'inicial' is for nobody being logged in. The second comes from the login, which
  // finds nothing stored for this user.
  expect(app.tipos()).toEqual(['inicial', 'inicial', 'carregado', 'salvaUltimoAcesso']);
  expect(app.bloc.state).toMatchObject({ usuario: { login: 'ana' }, licenciado: { id: 121 } });
  // The user is requested before the licensee, because the request for the user is the one that
  // renews an expired session. The first three requests belong to the login itself.
  expect(backend.requests.map(({ method, path }) => `${method} ${path.split('/').at(-1)}`)).toEqual([
    'POST acesso',
    'POST authorize',
    'POST acesso',
    'GET 7',
    expect.stringMatching(/^GET/),
    'GET 121',
    'POST ultimoAcesso',
  ]);
  expect(await app.autenticacao.obterSessao()).toMatchObject({
    authorizationCode: expect.any(String),
    senha: undefined,
  });
  // Reporting the access changes the shown state but doesn't store it, so the stored status is
  // still 'carregado'.
  expect(await guardado(armazem)).toMatchObject({ status: 'carregado', usuario: { login: 'ana' } });
});

test('a later start shows what is stored, with or without a back-end', async () => {
  const { backend, armazem, app } = await aparelhoDe('ana');
  app.desligar();
  // Emptied in place, so whatever the next start requests shows up here.
  backend.requests.length = 0;

  const semRede = await ligar(backend, armazem, 'nenhuma');
  await semRede.chegar('carregado');
  expect(semRede.bloc.state).toMatchObject({ usuario: { login: 'ana' } });
  expect(backend.requests).toEqual([]);
  semRede.desligar();

  backend.fail('GET /api/core.1/usuarios/*', { status: 500 });
  const comFalha = await ligar(backend, armazem);
  await comFalha.chegar('naoSincronizado');
  // A failed load ends in 'naoSincronizado' when a user is already shown, here the stored one.
  // Without a user it would be 'erroAoCarregar'.
  expect(comFalha.tipos()).toEqual(['carregado', 'naoSincronizado']);
  expect(comFalha.bloc.state).toMatchObject({ usuario: { login: 'ana' } });
});

test.each([
  ['that fails', 'usuarios/7'],
  ['that gets no answer', 'usuarios/7'],
  ['that gets no answer', 'perfisAcesso/*'],
  ['that gets no answer', 'licenciados/121'],
])('people see a first load %s from “%s”, and can repeat it', async (qual, recurso) => {
  const backend = await backendDeTeste();
  const rota = `GET /api/core.1/${recurso}`;
  if (qual === 'that fails') backend.fail(rota, { status: 500 });
  else backend.hold(rota);
  const app = await ligar(backend, armazemEmMemoria());
  // Fakes timeouts so that the test needn't sit through the real waiting time. With
  // shouldAdvanceTime the fake clock also runs along with the real one, so other timeouts still
  // end.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'], shouldAdvanceTime: true });
  onTestFinished(() => void vi.useRealTimers());
  await app.entrar('ana');
  // The request must be under way before the clock jumps, or its time limit wouldn't have started
  // yet. Loading goes step by step, so the request that is stuck or has failed is the last one.
  await vi.waitFor(() => expect(backend.requests.at(-1)?.path).toContain(recurso.replace('*', '')));
  await vi.advanceTimersByTimeAsync(SILENCIO.login);
  await app.chegar('erroAoCarregar');
  // A failed load doesn't log anybody out, so announcing the same session again is enough to
  // repeat it.
  expect(app.bloc.state.statusAutenticacao).toBe('autenticado');
  app.autenticacao.informarAutenticado();
  await app.chegar('salvaUltimoAcesso');
  expect(app.tipos().slice(-3)).toEqual(['inicial', 'carregado', 'salvaUltimoAcesso']);
});

test('a first load that has to wait for a connection also works once the session has expired', async () => {
  const backend = await backendDeTeste();
  const app = await ligar(backend, armazemEmMemoria(), 'nenhuma');
  await app.entrar('ana');
  await app.chegar('inicial');
  // The load must cope with this by itself: it fetches the user first, which renews the session,
  // and then reads the session again for the licensee's request.
  backend.expireTokens();
  app.conectar('wifi');
  await app.chegar('salvaUltimoAcesso');
});

test('people can go on if the device can’t tell who has used it last', async () => {
  const { backend, armazem, app } = await aparelhoDe('ana');
  app.desligar();
  // Rejects the next read alone; the repeated load below reads the store normally.
  vi.spyOn(EstadoDoAppStore.prototype, 'fetch').mockRejectedValueOnce(new Error('disco'));
  const depois = await ligar(backend, armazem);
  await depois.chegar('erroAoCarregar');
  depois.autenticacao.informarAutenticado();
  await depois.chegar('salvaUltimoAcesso');
});

test('what couldn’t be loaded offline is loaded once there is a connection', async () => {
  const backend = await backendDeTeste();
  const app = await ligar(backend, armazemEmMemoria(), 'nenhuma');
  await app.entrar('ana');
  // Waits for the status and not for caso, which is 'inicial' before the login too.
  await vi.waitFor(() => expect(app.bloc.state.statusAutenticacao).toBe('autenticado'));
  expect(app.bloc.state).toEqual({ caso: 'inicial', statusAutenticacao: 'autenticado' });
  // The bloc hears of the connection, sees a logged-in user without data, and announces the
  // session again.
  app.conectar('wifi');
  await app.chegar('salvaUltimoAcesso');
});

test('another person finds none of the first one’s data, and stays logged in', async () => {
  const { backend, armazem, app } = await aparelhoDe('ana');
  const naoEnviados = new ComprovanteStore(armazem);
  await naoEnviados.put(
    new Comprovante({
      id: 0,
      idDespesaOffline: 5,
      nome: 'almoco.jpg',
      contentType: 'image/jpeg',
      imagem: '',
      dataCriacao: DataHora.agora(),
    }),
  );
  const daAna = await app.autenticacao.obterSessaoObrigatoria();
  await app.autenticacao.descartarSessao(daAna);
  await vi.waitFor(() => expect(app.bloc.state.statusAutenticacao).toBe('naoAutenticado'));
  // Discarding a session keeps the data of its user. They are deleted when somebody else logs in.
  expect(await naoEnviados.fetchAll()).toHaveLength(1);

  // A new list, because the one in app already contains ana's states.
  const estados: UsuarioState[] = [];
  app.bloc.ouvir((state) => estados.push(state));
  await app.entrar('bruno');
  await app.chegar('salvaUltimoAcesso');
  expect(estados.some(({ usuario }) => usuario?.login === 'ana')).toBe(false);
  expect(await naoEnviados.fetchAll()).toEqual([]);
  // The first person's data are deleted while bruno's session is already stored, so the deletion
  // has to spare that session.
  expect(await app.autenticacao.obterSessao()).toMatchObject({ usuario: 'bruno' });
  expect(await guardado(armazem)).toMatchObject({ usuario: { login: 'bruno' } });
  expect(backend.requests.at(-1)?.path).toMatch(/ultimoAcesso$/);
});

/** Data of a person that are neither encrypted nor ever sent. */
const lembrete = new OpcoesMostrarDialogoNovamente({ jaAvaliouApp: true });

test('people who work at another licensee keep their data when they log in again', async () => {
  const { armazem, app } = await aparelhoDe('karina');
  const lembretes = new OpcoesMostrarDialogoNovamenteStore(armazem);
  await lembretes.put(lembrete);
  await app.autenticacao.descartarSessao(await app.autenticacao.obterSessaoObrigatoria());
  // Without this wait, chegar below could pass on the 'salvaUltimoAcesso' of the first login.
  await vi.waitFor(() => expect(app.bloc.state.statusAutenticacao).toBe('naoAutenticado'));
  // This login starts at licensee 121 again, although the last session ended at 122. The data must
  // still count as karina's.
  await app.entrar('karina');
  await app.chegar('salvaUltimoAcesso');
  expect(app.bloc.state.licenciado?.id).toBe(122);
  expect(await lembretes.fetch()).toBeDefined();
});

test('what an interrupted logout or a lost key has left isn’t shown to anybody else', async () => {
  const { backend, armazem, app } = await aparelhoDe('ana');
  const lembretes = new OpcoesMostrarDialogoNovamenteStore(armazem);
  await lembretes.put(lembrete);
  app.desligar();
  // Session and state are gone, but not the note of whose data these are: ana gets her reminder
  // back below, and bruno doesn't.
  await armazem.deleteBoxes([SessaoStore.boxName, EstadoDoAppStore.boxName]);

  const depois = await ligar(backend, armazem);
  await depois.entrar('ana');
  await depois.chegar('salvaUltimoAcesso');
  expect(await lembretes.fetch()).toBeDefined();
  depois.desligar();
  await armazem.deleteBoxes([SessaoStore.boxName, EstadoDoAppStore.boxName]);

  const comBruno = await ligar(backend, armazem);
  await comBruno.entrar('bruno');
  await comBruno.chegar('salvaUltimoAcesso');
  expect(await lembretes.fetch()).toBeUndefined();

  await comBruno.autenticacao.encerrarSessao();
  // A synchronisation was about to write it.
  await lembretes.put(lembrete);
  await comBruno.entrar('carla');
  await comBruno.chegar('salvaUltimoAcesso');
  // Even after a complete logout, the next login compares the owner, and so removes what was
  // written in between.
  expect(await lembretes.fetch()).toBeUndefined();
});

test('a logout is final, even for what was still being loaded', async () => {
  const { backend, armazem, app } = await aparelhoDe('ana');
  backend.delay('GET /api/core.1/usuarios/*', 100);
  const antes = backend.requests.length;
  cicloDeVida.sair();
  // The request is out and its answer takes 100 ms, so the logout falls between the two.
  await vi.waitFor(() => expect(backend.requests.length).toBeGreaterThan(antes));
  await app.autenticacao.encerrarSessao();
  // 200 ms is longer than the delay, so the late answer has arrived. It must be dropped, as its
  // session no longer continues.
  await new Promise((pronto) => setTimeout(pronto, 200));
  expect(app.bloc.state).toEqual({ caso: 'inicial', statusAutenticacao: 'naoAutenticado' });
  expect(await guardado(armazem)).toBeUndefined();
});

test('leaving the app fetches the user anew', async () => {
  const { backend, armazem, app } = await aparelhoDe('ana');
  const ana = backend.dados.ler(pessoas).find(({ login }) => login === 'ana');
  if (ana) ana.cargo = 'Diretora';
  cicloDeVida.sair();
  // The state was 'salvaUltimoAcesso' until now, so 'carregado' means that the new answer is
  // shown.
  await app.chegar('carregado');
  expect(app.bloc.state).toMatchObject({
    usuario: { cargo: 'Diretora' },
    ultimoAcesso: expect.any(DataHora),
  });
  // The state is shown before it is stored, so the store may lag behind.
  await vi.waitFor(async () =>
    expect(await guardado(armazem)).toMatchObject({ usuario: { cargo: 'Diretora' } }),
  );
});

test('requests for the user at the same moment share one answer, later ones get another', async () => {
  const { backend, app } = await aparelhoDe('ana');
  const consultas = () => backend.requests.filter(({ path }) => path.endsWith('/usuarios/7')).length;
  backend.requests.length = 0;
  for (const vez of [1, 2]) {
    // Each event cancels the one before and waits 100 ms before it asks. Of three sent together,
    // the last one alone gets that far, so the count is 1 after the first round and 2 after the
    // second.
    for (const _ of 'abc') app.bloc.enviar({ caso: 'IdUsuarioPublicadoEvent' });
    await vi.waitFor(() => expect(app.bloc.emCurso('IdUsuarioPublicadoEvent')).toBe(false));
    expect(consultas()).toBe(vez);
  }
});

test('leaving the app offline changes nothing, not even the time of the last access', async () => {
  const { app } = await aparelhoDe('ana');
  const antes = app.bloc.state;
  app.conectar('nenhuma');
  cicloDeVida.sair();
  await app.chegar('carregado');
  // What is stored has no time of access. The present state is laid over it, which keeps the time,
  // and just caso comes from the store.
  expect(app.bloc.state).toEqual({ ...antes, caso: 'carregado' });
});

test.each([
  ['moves to the licensee where they have rights', undefined, 122],
  ['stays where they are when they are refused there', 'GET /api/core.1/licenciados/122', 121],
])('somebody without permissions %s', async (_, falha, idLicenciado) => {
  const backend = await backendDeTeste();
  const armazem = armazemEmMemoria();
  const app = await ligar(backend, armazem);
  // A refusal is an answer: the bloc notes that the other licensee has been tried and loads the
  // user at 121. Other failures end in 'erroAoCarregar'.
  if (falha) backend.fail(falha, { status: 403, body: { message: 'Sem acesso.' } });
  await app.entrar('karina');
  await app.chegar('salvaUltimoAcesso');
  expect(app.bloc.state).toMatchObject({ usuario: { login: 'karina' }, licenciado: { id: idLicenciado } });
  expect(await app.autenticacao.obterSessao()).toMatchObject({ licenciado: idLicenciado });

  // The next start has no password for another login, and needs none.
  app.desligar();
  backend.requests.length = 0;
  // A new bloc doesn't know that 122 has been tried. It stays at the session's licensee because
  // the switch needs a stored password.
  const depois = await ligar(backend, armazem);
  await depois.chegar('salvaUltimoAcesso');
  expect(depois.bloc.state).toMatchObject({ licenciado: { id: idLicenciado } });
});

test('if somebody’s permissions can’t be loaded, they can try again, and have them then', async () => {
  const backend = await backendDeTeste();
  const app = await ligar(backend, armazemEmMemoria());
  backend.fail('GET /api/core.1/licenciados/122', { status: 500 });
  await app.entrar('karina');
  await app.chegar('erroAoCarregar');
  // The failure left the switch marked as untried and the password in the session, so this attempt
  // goes to 122 again.
  app.autenticacao.informarAutenticado();
  await app.chegar('salvaUltimoAcesso');
  expect(app.bloc.state.licenciado?.id).toBe(122);
});

test('a session that logs in again with its password uses a changed login name', async () => {
  const { backend, app } = await aparelhoDe('ana');
  const credenciais = { idLicenciado: 121, usuario: 'ana', senha: 'Senha1', nomeLicenciado: 'tamarindo' };
  await app.autenticacao.loginPorSenha(credenciais);
  // From now on the back-end knows just the new name, so a login as 'ana' would find nobody.
  Object.assign(backend.dados.ler(pessoas).find(({ login }) => login === 'ana') ?? {}, { login: 'anab' });
  const { usuario } = app.bloc.state;
  if (!usuario) throw new Error('sem usuário');
  app.bloc.enviar({ caso: 'UsuarioAtualizadoEvent', usuario: usuario.copyWith({ login: 'anab' }) });
  await vi.waitFor(async () =>
    expect(await app.autenticacao.obterSessao()).toMatchObject({ usuario: 'anab' }),
  );
  backend.expireTokens();
  // Needs no expectation: if the renewal used the old name, it would reject and fail the test.
  await app.autenticacao.renovarSessao();
});

test('people with an expired password are asked for a new one once their data are loaded', async () => {
  const backend = await backendDeTeste();
  const app = await ligar(backend, armazemEmMemoria());
  await app.entrar('lucas');
  await app.chegar('salvaUltimoAcesso');
  // The request for a new password needs a user and a licensee in the state and is ignored before
  // that, so the bloc sends it after showing the loaded data.
  expect(app.tipos().slice(-3)).toEqual(['carregado', 'deveAlterarSenha', 'salvaUltimoAcesso']);
});

test('a saved profile is there at the next start', async () => {
  const { armazem, app } = await aparelhoDe('ana');
  const { usuario, ultimoAcesso } = app.bloc.state;
  if (!usuario) throw new Error('sem usuário');
  app.bloc.enviar({ caso: 'UsuarioAtualizadoEvent', usuario: usuario.copyWith({ cargo: 'Gerente' }) });
  // Checked without waiting, since the bloc shows the change before its first await.
  expect(app.bloc.state).toMatchObject({ caso: 'usuarioAtualizado', ultimoAcesso });
  // The shown caso is 'usuarioAtualizado', but the stored status must be 'carregado', because the
  // next start shows it as its caso.
  await vi.waitFor(async () =>
    expect(await guardado(armazem)).toMatchObject({ status: 'carregado', usuario: { cargo: 'Gerente' } }),
  );
});

test.each([
  ['answered', { status: 200 }],
  ['refused', { status: 500 }],
])('a saved profile stays when an older request is %s late', async (_, resposta) => {
  const { backend, app } = await aparelhoDe('ana');
  const { usuario } = app.bloc.state;
  if (!usuario) throw new Error('sem usuário');
  const rota = 'GET /api/core.1/licenciados/121';
  backend.delay(rota, 100);
  if (resposta.status !== 200) backend.fail(rota, resposta);
  backend.requests.length = 0;
  cicloDeVida.sair();
  // By now the old user has been received and the licensee's answer is still due, so the change
  // below comes in the middle of a load.
  await vi.waitFor(() => expect(backend.requests.at(-1)?.path).toMatch(/121$/));
  Object.assign(backend.dados.ler(pessoas).find(({ id }) => id === 7) ?? {}, { cargo: 'Gerente' });
  app.bloc.enviar({ caso: 'UsuarioAtualizadoEvent', usuario: usuario.copyWith({ cargo: 'Gerente' }) });
  // The bloc counts changes by people. The count has moved during this load, so it fetches both
  // again instead of showing the old user, even if the licensee had to come from the store.
  await vi.waitFor(() => expect(app.bloc.emCurso('AppEmSegundoPlanoEvent')).toBe(false));
  expect(app.bloc.state).toMatchObject({ caso: 'carregado', usuario: { cargo: 'Gerente' } });
});

test('coming back reports the access again after five minutes', async () => {
  const { backend, app } = await aparelhoDe('ana');
  const acessos = () => backend.requests.filter(({ path }) => path.endsWith('ultimoAcesso')).length;
  const inicio = app.bloc.state.ultimoAcesso?.instante ?? 0;
  // 299,900 ms is a tenth of a second short of the 300 seconds between two reports. Date alone is
  // faked, so timeouts run normally.
  vi.useFakeTimers({ toFake: ['Date'], now: inicio + 299_900 });
  onTestFinished(() => void vi.useRealTimers());
  const voltar = () => app.bloc.enviar({ caso: 'SalvarUltimoAcessoEvent', momento: DataHora.agora() });
  voltar();
  // Lets the first event be handled, and ignored, before the clock moves on.
  await new Promise((pronto) => setTimeout(pronto));
  vi.setSystemTime(inicio + 300_000);
  voltar();
  // These events are handled one after the other. The first reports and sets the time to now, so
  // the second finds an access 0 seconds old and does nothing.
  voltar();
  await vi.waitFor(() => expect(app.bloc.state.ultimoAcesso?.instante).toBe(inicio + 300_000));
  // One report from the login and one from the return after exactly 300 seconds.
  expect(acessos()).toBe(2);
});
