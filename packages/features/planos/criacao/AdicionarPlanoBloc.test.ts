/*
 * Runs the wizard for new plans against a simulated back-end and device, until the plan is
 * created, refused or handed to the web page. `abrir` starts a wizard, and `preencher` takes it as
 * far as the chosen type, so that many tests just add the days and send the event that creates the
 * plan. Much of the work goes on after `enviar` returns, so the tests wait for a state with `ate`,
 * or for the end of an event with `emCurso`. Wizards opened on the same device share its stored
 * draft and its plans.
 */
import { expect, test, vi } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { SemEspacoException } from '#/base/falhas';
import { translate } from '#/core/i18n/traducoes';
import { PlanoStore, RascunhoStore } from '#/core/store/caixas';
import { TipoDeItemDePlanoRepository } from '#/features/despesas/dados/TipoDeItemDePlanoRepository';
import { MoedaRepository } from '#/features/planos/dados/MoedaRepository';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { TipoPlanoRepository } from '#/features/planos/dados/TipoPlanoRepository';
import { aparelhoComPerfil } from '#/features/testes/aparelhoComPerfil';
import { planos as planosDoBackend } from '../../../../backend/dados/planos';
import { type AdicionarPlanoBloc, criarAdicionarPlanoBloc, type ParaQue } from './AdicionarPlanoBloc';

/**
 * Names the request for the simulated back-end, which can delay it, let it fail or lose its
 * answer.
 */
const CRIAR = 'POST /api/core.1/expense/planos';
const VIAGEM = { inicio: DataHora.de(2027, 3, 8), fim: DataHora.de(2027, 3, 12) };

/**
 * Derived from the bloc's state, so a case that is renamed there no longer compiles here.
 */
type Caso = AdicionarPlanoBloc['state']['caso'];
type Aparelho = Awaited<ReturnType<typeof aparelhoComPerfil>>;

async function abrir({ ler }: Aparelho, paraQue?: ParaQue) {
  const tipos = ler(TipoPlanoRepository);
  // Comes first, so that `escolherTipo` can find the types by their names.
  await tipos.sincronizarTiposPlano();
  const bloc = criarAdicionarPlanoBloc(ler, paraQue);
  const ate = (caso: Caso) => vi.waitFor(() => expect(bloc.state.caso).toBe(caso));
  const escolherTipo = async (nome: string) => {
    const [tipoPlano] = await tipos.pesquisarTiposPlano(nome);
    // If no type has that name, nothing is sent, and the `ate` after it fails when its time is up.
    if (tipoPlano) bloc.enviar({ caso: 'SelecionarTipoPlanoEvent', tipoPlano });
  };
  return { bloc, ate, escolherTipo };
}

/** Fills in the form of a new plan, except for the days. */
async function preencher(aparelho: Aparelho, tipo = 'Viagem nacional', paraQue?: ParaQue) {
  const assistente = await abrir(aparelho, paraQue);
  const { bloc, ate, escolherTipo } = assistente;
  await ate('ExibindoEtapa');
  // The spaces at both ends matter: the draft keeps them, while the created plan has the title
  // without them.
  bloc.formulario.alterar('titulo', ' Visita a Belém ');
  bloc.enviar({ caso: 'AvancarEvent' });
  await escolherTipo(tipo);
  await ate('TipoPlanoSelecionado');
  return assistente;
}

test('a plan needs a title, a type and days, and is in the list at once', async () => {
  const aparelho = await aparelhoComPerfil('ana');
  const { bloc, ate, escolherTipo } = await abrir(aparelho);
  await ate('ExibindoEtapa');
  // The company's settings were added, but not by people, so they have nothing to lose.
  expect(bloc.formulario.mudou).toBe(false);
  bloc.formulario.alterar('titulo', 'Vi');
  bloc.enviar({ caso: 'AvancarEvent' });
  // Read without waiting, so both the step and the fault must be settled by the time `enviar`
  // returns. Two letters are too few, and the wizard stays where it is.
  expect([bloc.state.etapa, bloc.formulario.falha('titulo')]).toEqual(['titulo', 'titulo_do_plano_curto']);
  bloc.formulario.alterar('titulo', ' Visita a Belém ');
  bloc.enviar({ caso: 'AvancarEvent' });
  expect(bloc.state.etapa).toBe('tipo');
  await escolherTipo('Viagem nacional');
  await ate('TipoPlanoSelecionado');
  bloc.enviar({ caso: 'CriarPlanoEvent' });
  // This attempt leads to no new state that could be awaited, so the test waits until the event is
  // no longer running.
  await vi.waitFor(() => expect(bloc.emCurso('CriarPlanoEvent')).toBe(false));
  expect(bloc.formulario.falha('periodo')).toBe('condicao_informa_vigencia_do_plano');

  const planos = aparelho.ler(PlanoRepository);
  const publicados: (readonly string[])[] = [];
  // Keeps the titles of each published list, to show that creating the plan publishes it exactly
  // once.
  planos.planosAtualizados.ouvir((lista) => publicados.push(lista.itens.map(({ titulo }) => titulo)));
  // Just a first day: the plan must then end on the day it begins.
  bloc.formulario.alterar('periodo', { inicio: VIAGEM.inicio });
  // A double tap must create only one plan.
  for (const _ of [1, 2]) bloc.enviar({ caso: 'CriarPlanoEvent' });
  // What was typed counts as unsaved until the plan is created.
  expect(bloc.formulario.mudou).toBe(true);
  await ate('PlanoCriado');
  expect(bloc.formulario.mudou).toBe(false);
  expect(bloc.state.plano).toMatchObject({
    titulo: 'Visita a Belém',
    status: 'Aberto',
    moeda: 'BRL',
    inicio: VIAGEM.inicio,
    fim: VIAGEM.inicio,
  });
  expect(publicados).toEqual([['Visita a Belém']]);
  await planos.sincronizar(7);
  // The synchronised list may hold the new plan too, and must not show it twice.
  expect(publicados.at(-1)?.filter((titulo) => titulo === 'Visita a Belém')).toHaveLength(1);
});

test('people can begin even if the back-end is slow', async () => {
  const aparelho = await aparelhoComPerfil('ana');
  // Longer than the 15 seconds this test may take, so the title step has to appear without the
  // company's answer.
  aparelho.backend.delay('GET /api/core.1/empresas/*', 20_000);
  const { bloc } = await abrir(aparelho);
  await vi.waitFor(() => expect(bloc.state.etapa).toBe('titulo'));
}, 15_000);

test('offline nothing is sent and nothing gets lost; after a lost answer, no second plan is created', async () => {
  const aparelho = await aparelhoComPerfil('ana');
  const { backend, ler } = aparelho;
  const { bloc, ate } = await preencher(aparelho);
  bloc.formulario.alterar('periodo', VIAGEM);
  // Prepared for the second attempt: the back-end stores the plan but its answer gets lost, and
  // the requests for the list of plans fail as well, so the app can't find out what happened.
  backend.dropAfterStoring(CRIAR);
  backend.fail('GET /api/core.1/expense/planos', { status: 503 }, 3);
  // The first attempt is made offline and must not use up the lost answer.
  aparelho.mudarRede('nenhuma');
  bloc.enviar({ caso: 'CriarPlanoEvent' });
  await ate('CriarPlanoSemConexao');
  aparelho.mudarRede('wifi');
  bloc.enviar({ caso: 'CriarPlanoEvent' });
  await ate('FalhaCriarPlano');
  // Tells this failure apart from a refusal: the plan may exist after all.
  expect(bloc.state.semResposta).toBe(true);
  bloc.enviar({ caso: 'CriarPlanoEvent' });
  await ate('PlanoCriado');
  // Three attempts, one plan: the last one has to end with the plan that was stored before.
  expect(await ler(PlanoRepository).pesquisarPlanos('Visita a Belém', 7)).toHaveLength(1);
});

test('if the answer gets lost, people see at once that the plan was created', async () => {
  const aparelho = await aparelhoComPerfil('ana');
  const { bloc, ate } = await preencher(aparelho);
  bloc.formulario.alterar('periodo', VIAGEM);
  // Unlike in the test above, the list of plans can be read here, so one attempt is enough to
  // reach 'PlanoCriado' despite the lost answer.
  aparelho.backend.dropAfterStoring(CRIAR);
  bloc.enviar({ caso: 'CriarPlanoEvent' });
  await ate('PlanoCriado');
  expect((await aparelho.ler(PlanoRepository).consultarTodos()).map(({ titulo }) => titulo)).toEqual([
    'Visita a Belém',
  ]);
});

test('if the back-end is out of order and has no new plan, people read that it wasn’t created', async () => {
  const aparelho = await aparelhoComPerfil('ana');
  const { bloc, ate } = await preencher(aparelho);
  bloc.formulario.alterar('periodo', VIAGEM);
  // The creation fails, but the list can still be read and lacks the plan. So it is certain that
  // nothing was created, and `semResposta` must be false.
  aparelho.backend.fail(CRIAR, { status: 503 });
  bloc.enviar({ caso: 'CriarPlanoEvent' });
  await ate('FalhaCriarPlano');
  expect(bloc.state.semResposta).toBe(false);
});

test('people read why the back-end refuses a plan, and can change what is wrong', async () => {
  const aparelho = await aparelhoComPerfil('ana');
  const { bloc, ate } = await preencher(aparelho);
  bloc.formulario.alterar('periodo', VIAGEM);
  const message = 'Já existe um plano neste período.';
  aparelho.backend.fail(CRIAR, { status: 400, body: { message } });
  bloc.enviar({ caso: 'CriarPlanoEvent' });
  await ate('FalhaCriarPlano');
  // The back-end's own words have to arrive unchanged.
  expect(bloc.state.motivo).toBe(message);
  bloc.enviar({ caso: 'VoltarEvent' });
  expect(bloc.state.etapa).toBe('informacoes');
  // The same form goes on with another day. The refusal was used up by the first attempt, so this
  // one succeeds, and the old reason must be gone.
  bloc.formulario.alterar('periodo', { inicio: VIAGEM.fim });
  bloc.enviar({ caso: 'CriarPlanoEvent' });
  await ate('PlanoCriado');
  expect(bloc.state.motivo).toBeUndefined();
});

test('who leaves before the answer keeps the draft until the plan is accepted, and hears of a failure', async () => {
  const aparelho = await aparelhoComPerfil('ana');
  const { backend, ler } = aparelho;
  // Hears of failures that arrive after the wizard was closed.
  const falhasTardias = vi.fn();
  ler(PlanoRepository).falhasTardias.ouvir(falhasTardias);
  // Gives the title in the stored draft, or undefined if there is no draft.
  const rascunho = async () => (await ler(RascunhoStore).fetchByKey('novo plano'))?.textos['titulo'];
  const criarESair = async () => {
    const { bloc } = await preencher(aparelho);
    bloc.formulario.alterar('periodo', VIAGEM);
    // Holds the answer back, which leaves time to close the wizard between the request and its
    // answer.
    backend.delay(CRIAR, 50);
    bloc.enviar({ caso: 'CriarPlanoEvent' });
    // Closing before the request has reached the back-end would be a different case.
    await vi.waitFor(() => expect(backend.requests.at(-1)?.method).toBe('POST'));
    bloc.fechar();
  };
  backend.fail(CRIAR, { status: 400, body: { message: 'Não' } });
  await criarESair();
  await vi.waitFor(() => expect(falhasTardias).toHaveBeenCalledOnce());
  const texto = translate('falha_criar_plano');
  expect(falhasTardias.mock.lastCall?.[0]).toEqual({ titulo: 'Visita a Belém', texto });
  // After the refusal the draft still has the title as it was typed, with its spaces, whereas the
  // reported failure has it without them.
  await vi.waitFor(async () => expect(await rascunho()).toBe(' Visita a Belém '));
  // The second round is accepted. The draft must disappear, and the count of late failures must
  // stay at one.
  await criarESair();
  await vi.waitFor(async () => expect(await rascunho()).toBeUndefined());
  expect(falhasTardias).toHaveBeenCalledOnce();
  // They may not know that it was accepted, and try again.
  const { bloc, ate } = await preencher(aparelho);
  bloc.formulario.alterar('periodo', VIAGEM);
  bloc.enviar({ caso: 'CriarPlanoEvent' });
  await ate('PlanoCriado');
  // The third round sends the same plan again and must end with the one from the second round.
  expect(await ler(PlanoRepository).pesquisarPlanos('Visita a Belém', 7)).toHaveLength(1);
});

test('a plan that the back-end has created counts, even if the phone is full', async () => {
  const aparelho = await aparelhoComPerfil('ana');
  const { bloc, ate } = await preencher(aparelho);
  bloc.formulario.alterar('periodo', VIAGEM);
  // Storing the plan on the phone fails, but by then the back-end has it. Reporting a failure
  // would lead people to create it again.
  vi.spyOn(aparelho.ler(PlanoStore), 'put').mockRejectedValue(new SemEspacoException());
  bloc.enviar({ caso: 'CriarPlanoEvent' });
  await ate('PlanoCriado');
});

test('a new plan is linked to its purpose once, even if people close the sheet before the answer', async () => {
  const aparelho = await aparelhoComPerfil('ana');
  aparelho.backend.delay(CRIAR, 50);
  const vinculados: string[] = [];
  const { bloc } = await preencher(aparelho, 'Viagem nacional', {
    aoCriarPlano: ({ titulo }) => vinculados.push(titulo),
  });
  bloc.formulario.alterar('periodo', VIAGEM);
  bloc.enviar({ caso: 'CriarPlanoEvent' });
  // The request has to be under way before the sheet closes; its answer is held back until after
  // that.
  await vi.waitFor(() => expect(bloc.state.caso).toBe('CriandoPlano'));
  bloc.fechar();
  // The purpose is told through `aoCriarPlano`, which has to be called even though the bloc is
  // closed.
  await vi.waitFor(() => expect(vinculados).toEqual(['Visita a Belém']));
});

test('if a type has a currency, people can’t choose one', async () => {
  const aparelho = await aparelhoComPerfil('ana');
  const { bloc, ate, escolherTipo } = await preencher(aparelho, 'Viagem internacional');
  bloc.formulario.alterar('periodo', VIAGEM);
  bloc.enviar({ caso: 'CriarPlanoEvent' });
  // This type leaves the currency to people, so the plan can't be created without one.
  expect(bloc.formulario.falha('moeda')).toBe('pedido_selecao_moeda_plano');
  const moedas = aparelho.ler(MoedaRepository);
  bloc.formulario.alterar('moeda', (await moedas.consultarMoedasFiltradas('EUR'))[0]);
  bloc.enviar({ caso: 'VoltarEvent' });
  // The form held EUR until now. This type brings its own currency, so the plan must be in USD.
  await escolherTipo('Projeto');
  await ate('TipoPlanoSelecionado');
  bloc.enviar({ caso: 'CriarPlanoEvent' });
  await ate('PlanoCriado');
  expect(bloc.state.plano?.moeda).toBe('USD');
});

test('if a company asks for more than the app does, its plans are created on the web page, for the same purpose', async () => {
  const aparelho = await aparelhoComPerfil('ana');
  const criados: string[] = [];
  const { bloc, ate } = await abrir(aparelho, { aoCriarPlano: ({ titulo }) => criados.push(titulo) });
  await ate('ExibindoEtapa');
  const { empresa } = bloc.formulario.valores;
  // A company whose settings ask for more than the form offers. Putting it into the form is enough
  // to start the check that leads to the web page.
  bloc.formulario.alterar('empresa', empresa?.copyWith({ id: 42 }));
  await ate('CriarPlanoNaWeb');
  bloc.enviar({ caso: 'PaginaWebFechadaEvent' });
  // The page was closed without a new plan, so `aoCriarPlano` must not have been called.
  await vi.waitFor(() => expect(bloc.emCurso('PaginaWebFechadaEvent')).toBe(false));
  expect(criados).toEqual([]);

  // A second wizard on the same device plays the part of the web page: it leaves a plan at the
  // back-end that wasn't there when the first wizard went to the web.
  const naWeb = await preencher(aparelho);
  naWeb.bloc.formulario.alterar('periodo', VIAGEM);
  naWeb.bloc.enviar({ caso: 'CriarPlanoEvent' });
  await naWeb.ate('PlanoCriado');
  bloc.enviar({ caso: 'PaginaWebFechadaEvent' });
  // Closed right after the event, so the search for the new plan has to finish without the wizard.
  bloc.fechar();
  await vi.waitFor(() => expect(criados).toEqual(['Visita a Belém']));
});

test('a typed title stays until the plan is created on the web page', async () => {
  const aparelho = await aparelhoComPerfil('ana');
  const guardados = aparelho.backend.dados.ler(planosDoBackend);
  // Types a title, goes to the web page and leaves. Gives the title that the form had at the
  // start, which shows whether a draft was restored.
  const irAWeb = async (criar: () => void) => {
    const { bloc, ate } = await abrir(aparelho);
    await ate('ExibindoEtapa');
    const { titulo, empresa } = bloc.formulario.valores;
    bloc.formulario.alterar('titulo', 'Visita a Belém');
    bloc.formulario.alterar('empresa', empresa?.copyWith({ id: 42 }));
    await ate('CriarPlanoNaWeb');
    // The newest plan before that.
    await vi.waitFor(() => expect(aparelho.backend.requests.at(-1)?.path).toBe('/api/core.1/expense/planos'));
    // Must run after the newest plan was looked up and before the page closes, since a plan counts
    // as new by comparison with that one.
    criar();
    bloc.enviar({ caso: 'PaginaWebFechadaEvent' });
    bloc.fechar();
    return titulo;
  };
  const rascunho = () => aparelho.ler(RascunhoStore).fetchByKey('novo plano');
  // Nothing is created in the first round, so the draft has to stay.
  await irAWeb(() => undefined);
  await vi.waitFor(async () => expect(await rascunho()).toBeDefined());
  const modelo = guardados.get(131);
  // A copy of plan 131 under the id 999 is the plan from the web page. The returned title comes
  // from the draft of the first round, and after this the draft must be gone.
  expect(await irAWeb(() => modelo && guardados.set(999, { ...modelo, id: 999 }))).toBe('Visita a Belém');
  await vi.waitFor(async () => expect(await rascunho()).toBeUndefined());
});

test('what people have typed stays, even if it turns out later that their company asks for more', async () => {
  const aparelho = await aparelhoComPerfil('ana');
  const { bloc, ate } = await abrir(aparelho);
  await ate('ExibindoEtapa');
  const { empresa } = bloc.formulario.valores;
  // Slows the check of the company, so that the title can be typed while it is still running.
  aparelho.backend.delay('GET /api/core.1/empresas/*', 100);
  bloc.formulario.alterar('empresa', empresa?.copyWith({ id: 42 }));
  await vi.waitFor(() => expect(aparelho.backend.requests.at(-1)?.path).toContain('empresas/42'));
  bloc.formulario.alterar('titulo', 'Visita a Belém');
  await vi.waitFor(() => expect(bloc.emCurso('VerificarEmpresaEvent')).toBe(false));
  // The check has ended, yet the wizard remains in the form with company 42 instead of moving to
  // the web page, which would take the typed title off the screen.
  expect([bloc.state.caso, bloc.formulario.valores.empresa?.id]).toEqual(['ExibindoEtapa', 42]);
});

test('people can go on offline, with the stored data of their company', async () => {
  const aparelho = await aparelhoComPerfil('ana');
  // Opened with a network, so that the company's data are stored on the device for the second
  // wizard.
  const { empresa } = (await abrir(aparelho)).bloc.formulario.valores;
  aparelho.mudarRede('nenhuma');
  // Built directly, because `abrir` would synchronise the plan types first, and there is no
  // network now.
  const bloc = criarAdicionarPlanoBloc(aparelho.ler);
  await vi.waitFor(() => expect(bloc.state.etapa).toBe('titulo'));
  expect(bloc.formulario.valores.empresa?.id).toBe(empresa?.id);
});

test.each([
  ['their own policies', 'bruno', 'Projeto'],
  ['those of the plan’s type', 'ana', 'Visita a obra'],
])('a plan for a receipt must accept its type of expense, by %s', async (_, quem, tipoDoPlano) => {
  const aparelho = await aparelhoComPerfil(quem);
  const tipos = aparelho.ler(TipoDeItemDePlanoRepository);
  const [hospedagem, taxi] = await Promise.all(
    [113, 112].map(async (id) => (await tipos.consultarTiposDoPlano(0)).find((tipo) => tipo.id === id)),
  );
  // Stops with a clear message if the sample data lack one of them, and lets the type checker rely
  // on both below.
  if (!hospedagem || !taxi) throw new Error('faltam tipos');
  const { bloc, ate, escolherTipo } = await abrir(aparelho, { aPartirDeDespesa: true });
  await ate('ExibindoEtapa');
  await escolherTipo(tipoDoPlano);
  await ate('TipoPlanoInvalidoParaDespesa');
  // The plan type is turned down before any type of expense was chosen.
  expect(bloc.state.tipoDeDespesa).toBeUndefined();
  bloc.enviar({ caso: 'AtualizarTipoDeDespesaEvent', tipoDeDespesa: hospedagem });
  await vi.waitFor(() => expect(bloc.state.tipoDeDespesa?.id).toBe(hospedagem.id));
  // A new type of expense is checked against the plan type that is already chosen. The taxi fits,
  // so the wizard moves on to 'informacoes' without asking for the plan type again.
  bloc.enviar({ caso: 'AtualizarTipoDeDespesaEvent', tipoDeDespesa: taxi });
  await ate('TipoPlanoSelecionado');
  expect(bloc.state.etapa).toBe('informacoes');
});
