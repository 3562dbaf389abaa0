/*
 * Runs the repositories for users, licensees and identity services against a test back-end and
 * in-memory stores. The user tests log in first, because the API client takes its session from the
 * same AutenticacaoRepository that entrar uses; licensees and identity services are read through
 * the open client, which needs no login. The tests then compare three things: what a call returns,
 * what is left in the store, and which requests the back-end has recorded.
 */
import { expect, test, vi } from 'vitest';
import { SemEspacoException } from '#/base/falhas';
import { ApiClient } from '#/core/http/ApiClient';
import { ClienteAberto } from '#/core/http/ClienteAberto';
import { armazemEmMemoria } from '#/core/store/armazemEmMemoria';
import { LicenciadoStore, SessaoStore, SingleSignOnStore, UsuarioStore } from '#/core/store/caixas';
import { backendDeTeste } from '../../../../backend/testes/cliente';
import { AutenticacaoDataSource } from './AutenticacaoDataSource';
import { AutenticacaoRepository } from './AutenticacaoRepository';
import { LicenciadoRepository } from './LicenciadoRepository';
import { LicenciadosDataSource } from './LicenciadosDataSource';
import { PerfisAcessoDataSource } from './PerfisAcessoDataSource';
import { SingleSignOnDataSource } from './SingleSignOnDataSource';
import { SingleSignOnRepository } from './SingleSignOnRepository';
import { UsuarioDataSource } from './UsuarioDataSource';
import { UsuarioRepository } from './UsuarioRepository';

/**
 * The user store is also returned on its own, so that tests can look into it or make it fail
 * behind the repository's back.
 */
async function preparar() {
  const backend = await backendDeTeste();
  const armazem = armazemEmMemoria();
  const aberto = new ClienteAberto(backend.endereco);
  const autenticacao = new AutenticacaoRepository(
    new AutenticacaoDataSource(aberto),
    new SessaoStore(armazem),
    async () => undefined,
  );
  const api = new ApiClient(aberto, autenticacao);
  const usuarioStore = new UsuarioStore(armazem);
  return {
    backend,
    usuarioStore,
    // Logging in again replaces the session in use, so later requests through the API client are
    // made as the new person.
    entrar: (usuario: string) =>
      autenticacao.loginPorSenha({
        idLicenciado: 121,
        usuario,
        senha: 'Senha1',
        nomeLicenciado: 'tamarindo',
      }),
    licenciados: new LicenciadoRepository(
      new LicenciadosDataSource(aberto),
      new LicenciadoStore(armazem),
      121,
    ),
    singleSignOn: new SingleSignOnRepository(
      new SingleSignOnDataSource(aberto),
      new SingleSignOnStore(armazem),
    ),
    usuarios: new UsuarioRepository(
      new UsuarioDataSource(api),
      new PerfisAcessoDataSource(api),
      usuarioStore,
    ),
  };
}

// João has no profile of his own and gets the default of his company. Karina has neither, so no
// request for permissions may be sent at all.
test.each([
  ['their own', 'ana', true],
  ['their company’s', 'joao', true],
  ['none', 'karina', false],
])('people have the permissions of this access profile: %s', async (_, login, temPerfil) => {
  const { backend, usuarios, usuarioStore, entrar } = await preparar();
  const { idUsuario = 0 } = await entrar(login);
  const usuario = await usuarios.consultarPeloId(idUsuario);
  expect(usuario.perfilAcesso !== undefined).toBe(temPerfil);
  expect((usuario.perfilAcesso?.permissoes.length ?? 0) > 0).toBe(temPerfil);
  expect(backend.requests.some(({ path }) => path.includes('perfisAcesso'))).toBe(temPerfil);
  // What is stored must already include the permissions from the second request, not just the user
  // as first read.
  expect(await usuarioStore.fetch()).toEqual(usuario);
});

test.each([
  ['ana', 0],
  ['lucas', 1],
])('%s hears of an expired password %i times', async (login, vezes) => {
  const { usuarios, entrar } = await preparar();
  let avisos = 0;
  // Listening has to start before the user is fetched, since the event is emitted during
  // consultarPeloId and before its promise resolves.
  usuarios.senhasExpiradas.ouvir(() => avisos++);
  await usuarios.consultarPeloId((await entrar(login)).idUsuario ?? 0);
  expect(avisos).toBe(vezes);
});

test('a change that waits for its turn doesn’t reach the data of the next user', async () => {
  const { backend, usuarios, entrar } = await preparar();
  await usuarios.consultarPeloId((await entrar('ana')).idUsuario ?? 0);
  // The delay keeps the first PATCH under way, so the second change is still waiting in the queue
  // when the next person logs in.
  backend.delay('PATCH /api/core.1/usuarios/*', 300);
  // Uses allSettled because a change may be rejected here, and that must not end the test before
  // the requests are counted.
  const mudancas = Promise.allSettled(
    ['a@x.example', 'b@x.example'].map((email) => usuarios.alterar((usuario) => usuario.copyWith({ email }))),
  );
  const enviadas = () => backend.requests.filter(({ method }) => method === 'PATCH');
  // Waits until the first change has really been sent; logging in earlier could overtake both
  // changes.
  await expect.poll(enviadas).toHaveLength(1);
  await usuarios.consultarPeloId((await entrar('gabriela')).idUsuario ?? 0);
  await mudancas;
  expect(enviadas()).toHaveLength(1);
});

test('people can read and change their profile, even if the phone is full', async () => {
  const { usuarios, usuarioStore, entrar } = await preparar();
  const { idUsuario = 0 } = await entrar('ana');
  await usuarios.consultarPeloId(idUsuario);
  // The store fails only from here on. It must hold Ana already, because the repository reads from
  // it who is logged in, and takes the newer state from memory only if the ids match.
  vi.spyOn(usuarioStore, 'put').mockRejectedValue(new SemEspacoException());
  await usuarios.alterar((antes) => antes.copyWith({ email: 'nova@x.example' }));
  expect((await usuarios.consultarPeloId(idUsuario)).email).toBe('nova@x.example');
  const usuario = await usuarios.alterar((antes) => antes.copyWith({ cargo: 'Gerente' }));
  // The new email proves that the second change started from the state in memory. Had it started
  // from the stored user, which is older, the returned user would carry the former email.
  expect(usuario).toMatchObject({ email: 'nova@x.example', cargo: 'Gerente' });
});

test('licensees are stored, and reported if they are read for a logged-in user', async () => {
  const { licenciados, entrar } = await preparar();
  await licenciados.sincronizarLicenciados();
  // 122 isn't the licensee that the repository was set up with, so synchronizing stores others as
  // well.
  expect((await licenciados.consultarLicenciadoDoStorage(122))?.nomeCurto).toBe('tamarindodespesas');

  const lidos: number[] = [];
  // Listening starts after the synchronization, so the list shows just the read that was made with
  // a session.
  licenciados.licenciadosAutenticados.ouvir(({ id }) => lidos.push(id));
  await licenciados.consultarLicenciadoAutenticado(121, await entrar('ana'));
  expect(lidos).toEqual([121]);
});

// The columns are the body, the status and the version read. An object isn't accepted in place of
// a text, and a proper text doesn't count if the status is 500.
test.each([
  ['1.2.3+40', 200, '1.2.3+40'],
  [{ versao: '1.2.3' }, 200, undefined],
  ['1.2.3', 500, undefined],
])('the latest version of the app is a text, and no refusal: %j with %i', async (versao, status, lida) => {
  const backend = await backendDeTeste();
  const licenciados = new LicenciadosDataSource(new ClienteAberto(backend.endereco));
  expect(await licenciados.consultarUltimaVersao()).toMatch(/^\d+\.\d+\.\d+/);
  backend.fail('GET /api/core.1/licenciados', { status, body: JSON.stringify(versao) });
  // The catch maps a refusal to undefined, so the last two rows hold whether the call rejects or
  // returns no version.
  expect(await licenciados.consultarUltimaVersao().catch(() => undefined)).toBe(lida);
});

test('only the identity services of the present licensee are stored', async () => {
  const { singleSignOn } = await preparar();
  await singleSignOn.sincronizarSingleSignOn(121);
  expect(await singleSignOn.consultarSingleSignOnDoStorage(121)).toMatchObject([
    { id: 3, idLicenciado: 121 },
  ]);
  await singleSignOn.sincronizarSingleSignOn(122);
  // Synchronizing for 122 has replaced the whole store, so the entry of 121 found above is gone
  // rather than merely filtered out.
  expect(await singleSignOn.consultarSingleSignOnDoStorage(121)).toEqual([]);
});
