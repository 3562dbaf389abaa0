/*
 * Exercises the profile bloc the way a screen would: change values in its form, send an event,
 * then look at the state and at the requests the test back-end has recorded. `preparar` builds a
 * test device for one login, loads that user and hands out the bloc with helpers for typing and
 * saving. Saved users come back through a fake `UsuarioBloc`, whose `state` the tests read to see
 * what the rest of the app was told. Faults, delays and network changes have to be set up before
 * the event they are meant to hit.
 */
import { expect, test, vi } from 'vitest';
import { textoParaLog } from '#/base/textoParaLog';
import type { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import { ArquivoDeImagem } from '#/models/despesas';
import { AutorizadorDelegado, Endereco, Nacionalidade, type Usuario } from '#/models/usuarios';
import { pessoas } from '../../../../backend/dados/pessoas';
import { AutenticacaoRepository } from '../dados/AutenticacaoRepository';
import { UsuarioRepository } from '../dados/UsuarioRepository';
import { UsuarioBloc as Quem } from '../usuario/UsuarioBloc';
import type { DadosDoPerfil } from './dadosDoPerfil';
import { FotoDePerfilBloc } from './foto/FotoDePerfilBloc';
import { criarPerfilBloc } from './PerfilBloc';

/**
 * The literal type lets the same object serve as the event and, through `caso`, as the name that
 * `emCurso` asks for.
 */
const SALVAR = { caso: 'SalvarPerfilEvent' } as const;

/** Opens the profile of a user. `state` is what the rest of the app knows of them. */
async function preparar(login = 'ana') {
  const state: { usuario?: Usuario } = {};
  // Has just the two members that the profile uses. `enviar` stores the user at once, so the next
  // comparison in `adotar` already sees the new one.
  const quem = {
    state,
    enviar: ({ usuario }: { usuario: Usuario }) => {
      state.usuario = usuario;
    },
  } as unknown as UsuarioBloc;
  // `Quem` is the class itself, used as the key in the scope; the name `UsuarioBloc` is taken here
  // by the type-only import. The replacement has to be in place before anything is read with
  // `ler`.
  const aparelho = await aparelhoDeTeste(login, { trocar: (escopo) => escopo.prover(Quem, () => quem) });
  const { backend, ler } = aparelho;
  const { idUsuario = 0 } = await ler(AutenticacaoRepository).obterSessaoObrigatoria();
  const usuario = await ler(UsuarioRepository).consultarPeloId(idUsuario);
  // Both sides start from the same user, so `adotar` reports an update only once something
  // differs.
  state.usuario = usuario;
  // No load is sent here. Tests that save straight away therefore start from `PerfilInicial`, with
  // nothing to wait for.
  const bloc = criarPerfilBloc(usuario)(ler);
  // Filters anew at each call, so it also holds after a test has emptied `requests`.
  const enviados = (metodo: string) => backend.requests.filter(({ method }) => method === metodo);
  return {
    ...aparelho,
    bloc,
    state,
    enviados,
    // `Object.entries` loses the link between a name and the type of its value, hence the casts:
    // 'cargo' passes for whichever name comes, and the value may just as well be a boolean, a
    // number or an object.
    mudar(mudancas: Partial<DadosDoPerfil>) {
      for (const [nome, valor] of Object.entries(mudancas)) {
        bloc.formulario.alterar(nome as 'cargo', valor as string);
      }
    },
    // Demands that the save ends well, so a test that expects a failure sends `SALVAR` itself. The
    // result is the body of the latest PATCH.
    async salvar() {
      bloc.enviar(SALVAR);
      await vi.waitFor(() => expect(bloc.emCurso(SALVAR.caso)).toBe(false));
      expect(bloc.state.caso).toBe('PerfilSalvo');
      return enviados('PATCH').at(-1)?.body;
    },
  };
}

// Each row holds a label, what is typed, and what the PATCH must contain besides `id` and `login`.
// Simple fields travel alone, while a phone or a bank account travels whole: typing only the area
// code 21 also sends country 55 and the number.
test.each<[string, Partial<DadosDoPerfil>, object]>([
  ['nothing', {}, {}],
  ['a text', { cargo: 'Gerente' }, { cargo: 'Gerente' }],
  ['a text that was emptied', { rg: '' }, { rg: '' }],
  ['a pasted text with blanks around it', { rg: ' AB 123456 ' }, { rg: 'AB 123456' }],
  ['a day', { dataNascimento: '1990-02-01T00:00:00.000' }, { dataNascimento: '1990-02-01T00:00:00.000' }],
  [
    'a part of a phone',
    { 'celular.codArea': '21' },
    { celular: { codPais: '55', codArea: '21', numero: '900001007' } },
  ],
  [
    'another bank',
    { 'contaBancaria.id': 62, 'contaBancaria.banco': 'Banco Sabiá' },
    {
      contaBancaria: {
        id: 62,
        tipo: 'ContaCorrente',
        agencia: '0421',
        banco: 'Banco Sabiá',
        conta: '104582',
      },
    },
  ],
  [
    'the person who approves in their place',
    { autorizadorDelegado: new AutorizadorDelegado({ id: 9, nome: 'Carla Nogueira' }) },
    { autorizadorDelegado: { id: 9, nome: 'Carla Nogueira' } },
  ],
])('a profile sends people’s changes, once: %s', async (_, mudancas, enviado) => {
  const { mudar, salvar, state, bloc } = await preparar();
  mudar(mudancas);
  // `toEqual` on the whole body also proves that no untouched field is sent.
  expect(await salvar()).toEqual({ id: 7, login: 'ana', ...enviado });
  expect(state.usuario).toMatchObject(enviado);
  expect(bloc.formulario.mudancas).toEqual({});
  // A second save carries no changes. This matters for ' AB 123456 ', which is stored without its
  // blanks: the form must not take that difference for a new change.
  expect(await salvar()).toEqual({ id: 7, login: 'ana' });
});

test('switching one notification off leaves the other roles as they are', async () => {
  const { mudar, salvar, state } = await preparar();
  // Read before saving, because the save replaces `state.usuario`.
  const antes = state.usuario?.expense?.toJson();
  mudar({ 'expense.recebeSolicitacaoPagamento': false });
  expect(await salvar()).toMatchObject({ expense: { ...antes, recebeSolicitacaoPagamento: false } });
});

test('an address that was found offline is fetched with its details before it is saved', async () => {
  const { mudar, salvar, backend, bloc } = await preparar();
  // Has a `placeId` but no street or postcode, which is what makes the save look up the details
  // first.
  const achado = new Endereco({ enderecoCompleto: 'Rua dos Ipês', placeId: 'lugar-ipes' });
  mudar({ enderecoResidencia: achado });
  expect(await salvar()).toMatchObject({
    ruaResidencia: 'Alameda dos Ipês, 1001',
    cepResidencia: '13025-000',
  });

  // The lookup of this id fails, so the save must stop before the PATCH and put the failure on the
  // address field.
  mudar({ enderecoResidencia: achado.copyWith({ placeId: 'lugar-nenhum' }) });
  // Forget the PATCH of the first save, or the last check would find that one.
  backend.requests.length = 0;
  bloc.enviar(SALVAR);
  await vi.waitFor(() => expect(bloc.state.caso).toBe('PerfilErroAoSalvar'));
  expect(bloc.formulario.falha('enderecoResidencia')).toBe('falha_alterar_endereco_residencia');
  expect(backend.requests.map(({ method }) => method)).not.toContain('PATCH');
});

test('half a bank account is refused, and each missing part has a message', async () => {
  const { bloc, mudar } = await preparar('bruno');
  const { formulario } = bloc;
  // At run time these are four names. The cast to a single one is only there so that they can be
  // spread into `conferir`.
  const partes = ['tipo', 'banco', 'agencia', 'conta'].map((parte) => `contaBancaria.${parte}`) as [
    'contaBancaria.conta',
  ];
  // An account with no part filled in is fine; the parts are required only together.
  expect(formulario.conferir(...partes)).toBe(true);
  mudar({ 'contaBancaria.agencia': '0421', 'contaBancaria.conta': '77' });
  expect(formulario.conferir(...partes)).toBe(false);
  // Branch and number are filled in by now, so exactly the first two, type and bank, must have a
  // message.
  expect(partes.filter((parte) => formulario.falha(parte))).toEqual(partes.slice(0, 2));
  mudar({ 'contaBancaria.tipo': 'ContaFacil', 'contaBancaria.id': 61, 'contaBancaria.banco': 'Banco Ipê' });
  expect(formulario.conferir(...partes)).toBe(true);
});

// Each row breaks one rule and names the field that must show it. The blank after 'Ana ' doesn't
// count as a second word, and the absence runs from 2 March back to 1 March.
test.each<[string, Partial<DadosDoPerfil>, keyof DadosDoPerfil]>([
  ['a name of one word', { nome: 'Ana ' }, 'nome'],
  ['a CPF of ten digits', { cpf: '3182045776' }, 'cpf'],
  ['no e-mail', { email: '' }, 'email'],
  ['no day of birth', { dataNascimento: '' }, 'dataNascimento'],
  ['no login', { login: '' }, 'login'],
  [
    'an absence that ends before it begins',
    {
      inicioVigenciaDaAutorizacaoDelegada: '2030-03-02T10:00:00.000',
      vigenciaDaAutorizacaoDelegada: '2030-03-01T00:00:00.000',
    },
    'vigenciaDaAutorizacaoDelegada',
  ],
])('%s is not saved', async (_, mudanca, nome) => {
  const { bloc, mudar } = await preparar();
  // The profile is valid beforehand, so the refusal below can only come from the change.
  expect(bloc.formulario.conferir()).toBe(true);
  mudar(mudanca);
  expect(bloc.formulario.conferir()).toBe(false);
  expect(bloc.formulario.falha(nome)).toBeDefined();
});

test('an absence may be a single day', async () => {
  const { bloc, mudar } = await preparar();
  // By the clock the end, at midnight, is ten hours before the beginning. It passes because the
  // days count, not the times.
  mudar({
    inicioVigenciaDaAutorizacaoDelegada: '2030-03-01T10:00:00.000',
    vigenciaDaAutorizacaoDelegada: '2030-03-01T00:00:00.000',
  });
  expect(bloc.formulario.conferir()).toBe(true);
});

test('a form that people are filling in stays if the profile can’t be fetched anew', async () => {
  const { bloc, backend, mudar, mudarRede, salvar } = await preparar();
  // Waits for the end of the load, whether it went well or not, and tells the state it led to.
  const carregar = async () => {
    bloc.enviar({ caso: 'CarregarPerfilEvent' });
    await vi.waitFor(() => expect(bloc.emCurso('CarregarPerfilEvent')).toBe(false));
    return bloc.state.caso;
  };
  // The fault hits one request only: the first load fails and the next one succeeds. From then on
  // the bloc counts as loaded, and a later failure leads to `PerfilCarregado` instead of the
  // error.
  backend.fail('GET /api/core.1/usuarios/7', { status: 500 });
  expect(await carregar()).toBe('PerfilErroAoCarregar');
  expect(await carregar()).toBe('PerfilCarregado');
  mudar({ cargo: 'Gerente' });
  mudarRede('nenhuma');
  backend.fail('GET /api/core.1/usuarios/7', { status: 500 });
  // Coming back online makes the bloc load by itself, and that load runs into the fault set just
  // before.
  mudarRede('wifi');
  // The reload has to be under way before the save, which then waits for it. Had it ended in
  // `PerfilErroAoCarregar`, the save would give up without a PATCH.
  await vi.waitFor(() => expect(bloc.emCurso('CarregarPerfilEvent')).toBe(true));
  expect(await salvar()).toMatchObject({ cargo: 'Gerente' });
});

// Each row tells which request fails, with which status, and what the state must say. All answers
// carry 'Não.', but only the 403 is a refusal whose words are shown. A 502 on the PATCH leaves
// open whether it was stored; one on the address lookup doesn't, since nothing was sent yet.
test.each([
  ['refused', 'PATCH /api/core.1/usuarios/7', 403, { semResposta: false, motivo: 'Não.' }],
  ['cut short', 'PATCH /api/core.1/usuarios/7', 502, { semResposta: true, motivo: undefined }],
  ['never sent', 'GET /api/core.1/googleapi', 502, { semResposta: false, motivo: undefined }],
])('if a change was %s, people hear why and whether it may be saved', async (_, rota, status, dito) => {
  const { bloc, backend, mudar } = await preparar();
  // An address with a `placeId` forces the lookup before the PATCH, which the third row needs.
  mudar({ enderecoResidencia: new Endereco({ enderecoCompleto: 'Rua dos Ipês', placeId: 'lugar-ipes' }) });
  backend.fail(rota, { status, body: { message: 'Não.' } });
  bloc.enviar(SALVAR);
  await vi.waitFor(() => expect(bloc.state).toMatchObject({ caso: 'PerfilErroAoSalvar', ...dito }));
});

test('if people put the old value back after a save without an answer, the back-end gets it', async () => {
  const { bloc, backend, mudar, salvar } = await preparar();
  const { cargo = '' } = bloc.formulario.valores;
  mudar({ cargo: 'Gerente' });
  // The back-end keeps 'Gerente', but its answer is lost. The bloc remembers `cargo` as possibly
  // saved.
  backend.dropAfterStoring('PATCH /api/core.1/usuarios/7');
  bloc.enviar(SALVAR);
  await vi.waitFor(() => expect(bloc.state).toMatchObject({ caso: 'PerfilErroAoSalvar', semResposta: true }));
  // For the form this is the value it started with, so no change. The next save therefore fetches
  // the user first, finds 'Gerente' there, and puts the typed value back on top, which makes it a
  // change again.
  mudar({ cargo });
  expect(await salvar()).toMatchObject({ cargo });
});

test('what people type during a save stays, even if it is the old value', async () => {
  const { backend, bloc, mudar, salvar } = await preparar();
  const { cargo } = bloc.formulario.valores;
  // Types while a request is open: the route is slowed by 50 ms, and `requests` is emptied so that
  // a length of 1 means this very request has gone out.
  const durante = async (rota: string, mudancas: Partial<DadosDoPerfil>) => {
    backend.requests.length = 0;
    backend.delay(rota, 50);
    const salvo = salvar();
    await vi.waitFor(() => expect(backend.requests).toHaveLength(1));
    mudar(mudancas);
    await salvo;
  };
  mudar({ cargo: 'Gerente' });
  // 'Gerente' is on its way when the old value returns. Once the answer is in, 'Gerente' is what
  // is stored, so the old value must count as an unsaved change.
  await durante('PATCH /api/core.1/usuarios/7', { cargo });
  expect(bloc.formulario.mudancas).toEqual({ cargo });

  // The next save first looks what became of this one.
  backend.dropAfterStoring('PATCH /api/core.1/usuarios/7');
  bloc.enviar(SALVAR);
  await vi.waitFor(() => expect(bloc.state.caso).toBe('PerfilErroAoSalvar'));
  // Here the typing falls into the fetch before the PATCH. The bloc must read the form after that
  // fetch, or it would put back the value from before and lose 'Diretora'.
  await durante('GET /api/core.1/usuarios/7', { cargo: 'Diretora' });
  expect(bloc.formulario.valores.cargo).toBe('Diretora');
});

test('offline nothing is sent, and what was typed stays', async () => {
  const { bloc, mudar, mudarRede, enviados, salvar } = await preparar();
  mudar({ nacionalidade: new Nacionalidade({ codigo: 'CL', nome: 'Chile' }) });
  mudarRede('nenhuma');
  bloc.enviar(SALVAR);
  await vi.waitFor(() => expect(bloc.state.caso).toBe('PerfilNaoSalvoSemConexao'));
  expect(enviados('PATCH')).toEqual([]);
  // Blocs are part of the reports on failures.
  expect(textoParaLog(bloc)).not.toMatch(/104582|31820457761|Chile/);
  // The reconnection also loads the profile again, and the typed country has to outlast that.
  mudarRede('wifi');
  expect(await salvar()).toMatchObject({ nacionalidade: { codigo: 'CL' } });
});

test('news from the back-end appear in the form, and changes build on them', async () => {
  const { bloc, backend, mudar, salvar } = await preparar();
  const ana = backend.dados.ler(pessoas).find(({ id }) => id === 7);
  // Changes the record behind the app's back, as another device would.
  Object.assign(ana ?? {}, { cargo: 'Diretora', telefone: { codPais: '55', codArea: '11', numero: '1' } });
  mudar({ 'telefone.codArea': '31' });
  bloc.enviar({ caso: 'CarregarPerfilEvent' });
  // The save waits for the load, so the typed area code 31 joins the new number '1'. `cargo` is
  // newer too, but nobody typed it here, so it is shown and not sent.
  expect(await salvar()).toEqual({
    id: 7,
    login: 'ana',
    telefone: { codPais: '55', codArea: '31', numero: '1' },
  });
  expect(bloc.formulario.valores.cargo).toBe('Diretora');
});

// With `true` the bloc loads the other account itself. With `false` only the repository fetches
// it, and the bloc first meets it while the PATCH is being put together.
test.each([
  ['before it is saved', true],
  ['and only the rest of the app knows that', false],
])('a part of a bank account never joins another one that came from elsewhere %s', async (_, carrega) => {
  const { bloc, backend, ler, mudar, salvar } = await preparar();
  const ana = backend.dados.ler(pessoas).find(({ id }) => id === 7);
  // Keeps the old account: below, the property gets another object, and this one isn't modified.
  const antes = ana?.contaBancaria;
  mudar({ 'contaBancaria.agencia': '0422' });
  const outra = { id: 62, tipo: 'ContaPoupanca', agencia: '9999', banco: 'Banco Sabiá', conta: '7777' };
  Object.assign(ana ?? {}, { contaBancaria: outra });
  if (carrega) bloc.enviar({ caso: 'CarregarPerfilEvent' });
  else await ler(UsuarioRepository).consultarPeloId(7);
  // One typed part holds on to all the others. Branch 0422 goes out with the old bank and number,
  // never with those of account 62.
  expect(await salvar()).toMatchObject({ contaBancaria: { ...antes, agencia: '0422' } });
  expect(bloc.formulario.valores['contaBancaria.banco']).toBe('Banco Ipê');
});

test('nothing is saved over a profile that couldn’t be loaded', async () => {
  const { bloc, backend, mudar, enviados } = await preparar();
  backend.fail('GET /api/core.1/usuarios/*', { status: 500 });
  mudar({ cargo: 'Gerente' });
  bloc.enviar({ caso: 'CarregarPerfilEvent' });
  // Sent while the load is still running, so the save waits, sees the load fail and returns
  // without sending.
  bloc.enviar(SALVAR);
  await vi.waitFor(() => expect(bloc.state.caso).toBe('PerfilErroAoCarregar'));
  // Count the requests only after the save has ended, or a late PATCH would go unnoticed.
  await vi.waitFor(() => expect(bloc.emCurso('SalvarPerfilEvent')).toBe(false));
  expect(enviados('PATCH')).toEqual([]);
});

test('a change that hadn’t been sent when people left the page isn’t sent later', async () => {
  const { bloc, backend, mudar, enviados } = await preparar();
  // Keeps the load open for 200 ms, and with it the save that waits behind it.
  backend.delay('GET /api/core.1/usuarios/7', 200);
  mudar({ cargo: 'Gerente' });
  bloc.enviar({ caso: 'CarregarPerfilEvent' });
  bloc.enviar(SALVAR);
  // Nothing is being sent yet, so leaving now means that the change is lost.
  expect(bloc.state.enviado).toBeFalsy();
  bloc.fechar();
  // Twice the delay: a PATCH that the closed bloc still sent would have been recorded by then.
  await new Promise((passou) => setTimeout(passou, 400));
  expect(enviados('PATCH')).toEqual([]);
});

test('a photo appears once the back-end has accepted it, and a refused one never', async () => {
  const { ler, backend, enviados, state } = await preparar('bruno');
  const foto = ler(FotoDePerfilBloc);
  const antiga = state.usuario?.imagemPerfil;
  const imagem = new ArquivoDeImagem({ name: 'eu.jpg', imagem: new Uint8Array([0xff, 0xd8, 0xff, 1]) });
  const trocar = async (nova: ArquivoDeImagem | undefined, fim: string) => {
    // The image is passed as a function that yields it; `undefined` asks for the photo to be
    // removed.
    foto.enviar({ caso: 'TrocarFotoDePerfilEvent', imagem: nova && (async () => nova) });
    await vi.waitFor(() => expect(foto.emCurso('TrocarFotoDePerfilEvent')).toBe(false));
    expect(foto.state.caso).toBe(fim);
  };

  // The upload fails, so the user must keep the old photo.
  backend.fail('POST /api/core.1/expense/comprovantes', { status: 500 });
  await trocar(imagem, 'FalhaAoAtualizarFoto');
  expect(state.usuario?.imagemPerfil).toEqual(antiga);

  await trocar(imagem, 'FotoDePerfilAtualizada');
  const nova = state.usuario?.imagemPerfil;
  expect(nova?.id).not.toBe(antiga?.id);
  expect(enviados('PATCH').at(-1)?.body).toEqual({ id: 8, login: 'bruno', imagemPerfil: nova?.toJson() });

  await trocar(undefined, 'FotoDePerfilRemovida');
  // Removing a photo that is already gone ends well too, but must not send a second DELETE.
  await trocar(undefined, 'FotoDePerfilRemovida');
  expect(state.usuario?.imagemPerfil).toBeUndefined();
  expect(enviados('DELETE')).toHaveLength(1);
  expect(enviados('PATCH').at(-1)?.body).toEqual({ id: 8, login: 'bruno' });
});

test('an answer that is older than a change doesn’t undo it', async () => {
  const { ler, backend, mudar, salvar } = await preparar();
  const usuarios = ler(UsuarioRepository);
  // Holds the query up at the access profiles for 200 ms, which leaves time for a whole save in
  // between.
  backend.delay('GET /api/core.1/perfisAcesso/*', 200);
  const consulta = usuarios.consultarPeloId(7);
  await vi.waitFor(() => expect(backend.requests.at(-1)?.path).toMatch('perfisAcesso'));
  mudar({ cargo: 'Gerente' });
  await salvar();
  // The query began before the change, yet it must yield the saved value and not the one it was
  // answered with.
  expect((await consulta).cargo).toBe('Gerente');
});
