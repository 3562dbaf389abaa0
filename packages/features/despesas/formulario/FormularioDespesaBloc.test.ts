/*
 * Drives the expense form's bloc against a scripted back-end and a device's own storage, and
 * checks where an expense ends up: waiting on the device, in a plan, or refused with a reason.
 * Each test calls preparar for a fresh device, opens forms on it, sends events and changes fields,
 * then compares the bloc's state with the data on both sides. Network state and scripted failures
 * decide which way a save goes, so they are set before the event that triggers the request. Forms
 * for existing expenses must finish loading before their fields are changed.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { SemEspacoException } from '#/base/falhas';
import { SILENCIO } from '#/core/http/silencio';
import { translate } from '#/core/i18n/traducoes';
import { PesquisaBloc } from '#/core/pesquisa/PesquisaBloc';
import { DespesaOfflineStore, RascunhoStore } from '#/core/store/caixas';
import { DespesaOfflineRepository } from '#/features/despesas/dados/DespesaOfflineRepository';
import { TipoDeItemDePlanoRepository } from '#/features/despesas/dados/TipoDeItemDePlanoRepository';
import { ehDespesaPorKm } from '#/features/planos/cartoes/ehDespesaPorKm';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { PlanosDataSource } from '#/features/planos/dados/PlanosDataSource';
import { aparelhoComPerfil } from '#/features/testes/aparelhoComPerfil';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import {
  ArquivoDeImagem,
  Comprovante,
  type Despesa,
  LocalDeDestino,
  LocalDeOrigem,
  ValorConvertido,
} from '#/models/despesas';
import { despesa as exemplo } from '#/models/exemplos';
import { TipoDeItemDePlano } from '#/models/politicas';
import { planos as planosDoBackend } from '../../../../backend/dados/planos';
import { criarFormularioDespesaBloc, etapaAnterior, type ParaQualDespesa } from './FormularioDespesaBloc';

/**
 * These ids belong to the back-end's sample data: a person first, then plans. The expected values
 * depend on that data, for instance that RECIFE and CURITIBA share a currency, so a rate survives
 * a move between them.
 */
const ANA = 7;
const RECIFE = 131;
const CURITIBA = 132;
/** A plan that refuses every expense. */
const BETIM = 133;
const FEIRA = 134;
/** A plan in euros. */
const LISBOA = 135;
/**
 * This expense starts in CURITIBA with an amount of 58.90, and many expectations below rest on
 * both facts.
 */
const TAXI = 1001;
/**
 * In the routes below a star takes the place of an id, so a scripted answer applies whatever the
 * plan. This one is also compared as plain text with the method and path of requests, so it has to
 * stay free of stars.
 */
const COMPROVANTES = 'POST /api/core.1/expense/comprovantes';
const PROCESSAR = 'POST /api/core.1/expense/planos/*/processadespesasoffline';
const LEITURA = 'POST /api/fastscan/comprovantes/*';

/**
 * Synchronises Ana's plans before any form opens, because choosing a plan reads it through
 * PlanoRepository. The result adds helpers to the device's own members; all of them work on this
 * one device, so two forms from the same abrir share its storage and its drafts.
 */
async function preparar() {
  const aparelho = await aparelhoComPerfil('ana');
  const { ler, backend } = aparelho;
  const planos = ler(PlanoRepository);
  const offline = ler(DespesaOfflineRepository);
  const tipos = ler(TipoDeItemDePlanoRepository);
  await planos.sincronizar(ANA);
  // Reads through the data source and not through PlanoRepository, so tests see what the plan
  // holds at the back-end. What the phone shows is checked separately with consultarPlanoPorId.
  const noPlano = async (idPlano: number) => (await ler(PlanosDataSource).consultarPorId(idPlano)).despesas;

  const abrir = (para?: ParaQualDespesa) => {
    const bloc = criarFormularioDespesaBloc(ler, para);
    // Only an existing expense has something to load. A form opened without one can instead take
    // up the draft of an earlier form.
    if (para?.despesa) bloc.enviar({ caso: 'CarregarDespesaDoFormularioEvent' });
    type Caso = typeof bloc.state.caso;
    // Polls until the state is one of the given cases. It succeeds at once if the bloc is in such
    // a state already, so it doesn't prove that an event has just caused it.
    const ate = (...casos: Caso[]) => vi.waitFor(() => expect(casos).toContain(bloc.state.caso));
    return {
      bloc,
      formulario: bloc.formulario,
      ate,
      // Waits only until the plan stands in the form. What follows from the choice, such as
      // checking the default type or, with somenteTrocarPlano, saving without any confirmation,
      // needs a separate ate.
      escolherPlano: async (id: number) => {
        const plano = await planos.consultarPlanoPorId(id);
        bloc.enviar({ caso: 'SelecionarPlanoDoFormularioEvent', plano });
        // A draft comes first.
        await vi.waitFor(() => expect(bloc.formulario.valores.plano).toEqual(plano), { interval: 1 });
      },
      confirmar: async () => {
        // A double tap must save only once.
        for (const _ of [1, 2]) bloc.enviar({ caso: 'ConfirmarDespesaEvent' });
        // Waits for the handling to end and not for a certain state, so it also returns when the
        // form refuses to save: with an empty amount the result is simply ExibindoEtapa.
        await vi.waitFor(() => expect(bloc.emCurso('ConfirmarDespesaEvent')).toBe(false));
        return bloc.state.caso;
      },
    };
  };
  return {
    ...aparelho,
    offline,
    tipos,
    noPlano,
    abrir,
    // The search for "despesas" counts changes of a single expense as well as calls to
    // processadespesasoffline, but not uploads of pictures, whose path ends in "comprovantes".
    enviados: (metodo = 'POST') =>
      backend.requests.filter(({ method, path }) => method === metodo && path.includes('despesas')).length,
    /** Fills in a new expense, up to its confirmation. */
    digitar: async (idPlano: number, comprovante?: Comprovante) => {
      // The fields are filled in only after the plan has been dealt with. Two states are accepted
      // there, because the default type for receipts may or may not belong to the chosen plan. The
      // form comes back unsaved, so tests can still change the currency, rate or amount of 123,45.
      const form = abrir({ comprovante });
      await form.escolherPlano(idPlano);
      await form.ate('ExibindoEtapa', 'FormularioDespesaTipoPadraoForaDoPlano');
      form.formulario.alterar('nome', 'Táxi ao porto');
      form.formulario.alterar('valor', '123,45');
      return form;
    },
    /** An expense that is in its plan already. */
    taxi: async () => (await noPlano(CURITIBA)).find(({ id }) => id === TAXI) as Despesa,
  };
}

test('a new expense is filled in step by step, stored on the device, and sent to its plan', async () => {
  const { offline, abrir, mudarRede, noPlano, enviados } = await preparar();
  mudarRede('nenhuma');
  const { bloc, formulario, ate, escolherPlano, confirmar } = abrir();
  const avancar = () => {
    bloc.enviar({ caso: 'AvancarEvent' });
    return bloc.state.etapa;
  };
  // Choosing the plan leads to the next step by itself; no AvancarEvent is needed for it.
  await escolherPlano(CURITIBA);
  await vi.waitFor(() => expect(bloc.state.etapa).toBe('descricao'));
  // Nothing is lost if people leave now.
  expect(formulario.mudou).toBe(false);
  // Two letters are too few for a name, so the form stays at its step and marks the field. The
  // same holds for the empty amount below: a step is left only when its own fields are valid.
  formulario.alterar('nome', 'Tá');
  expect([avancar(), formulario.falha('nome')]).toEqual(['descricao', 'descricao_da_despesa_curta']);
  // The surrounding spaces must be gone in the stored expense, which is compared with the bare
  // name further down.
  formulario.alterar('nome', ' Táxi ao porto ');
  expect(avancar()).toBe('valor');
  expect([avancar(), formulario.falha('valor')]).toEqual(['valor', 'pedido_digitacao_valor']);
  formulario.alterar('valor', '123,45');
  expect(avancar()).toBe('dados');
  formulario.alterar('formaDePagamento', 'CartaoPessoal');
  expect(await confirmar()).toBe('DespesaSalva');
  expect(formulario.mudou).toBe(false);
  // Confirming again without changes reports success but must not add a second expense. The
  // comparison below proves it, because toMatchObject also requires arrays to have the same
  // length.
  expect(await confirmar()).toBe('DespesaSalva');
  // The id is 0 as long as the back-end hasn't given the expense a number. Nobody typed a currency
  // or a rate, so it has the plan's currency with rate 1, and 123.45 × 1 leaves the converted
  // total equal to the amount.
  expect(await offline.consultar()).toMatchObject([
    {
      ...{ id: 0, idPlano: CURITIBA, nome: 'Táxi ao porto', moeda: 'BRL', cambio: 1 },
      ...{ valor: { valorBase: 123.45, total: 123.45, totalConvertido: 123.45 } },
      formaDePagamento: 'CartaoPessoal',
    },
  ]);
  // Once the expense is saved there is no step to go back to.
  expect(etapaAnterior(bloc.state)).toBeUndefined();
  expect(enviados()).toBe(0);
  mudarRede('wifi');
  await offline.sincronizar();
  expect((await noPlano(CURITIBA)).filter(({ nome }) => nome === 'Táxi ao porto')).toHaveLength(1);
  await ate('DespesaSalva');
});

test('if the phone is full, people read that, and can save once there is room', async () => {
  const { ler, digitar } = await preparar();
  const { bloc, confirmar } = await digitar(RECIFE);
  // The spy works because ler gives the form the same store object as the test. Only the first put
  // fails, so a double tap that saved twice would succeed the second time and hide the failure
  // expected here.
  vi.spyOn(ler(DespesaOfflineStore), 'put').mockRejectedValueOnce(new SemEspacoException());
  expect([await confirmar(), bloc.state.motivo]).toEqual(['FalhaAoSalvarDespesa', 'aparelho_sem_espaco']);
  expect(await confirmar()).toBe('DespesaSalva');
});

test('only the converted total changes with the exchange rate, in whatever order they are typed', async () => {
  const { digitar, offline } = await preparar();
  const { formulario, escolherPlano, ate, confirmar } = await digitar(RECIFE);
  formulario.alterar('valor', '100,00');
  formulario.alterar('moeda', 'USD');
  formulario.alterar('cambio', '5,00');
  // The rate stays if the new plan has the same currency, and is deleted if it has another one. The amount keeps its own.
  await escolherPlano(CURITIBA);
  await ate('ExibindoEtapa', 'FormularioDespesaTipoPadraoForaDoPlano');
  // RECIFE and CURITIBA have the same currency, so 5,00 still means the same and is kept.
  expect(formulario.valores.cambio).toBe('5,00');
  await confirmar();
  // The rate was meant for reais, so it can't serve a plan in euros and is emptied, while the
  // amount remains in dollars.
  await escolherPlano(LISBOA);
  expect(formulario.valores).toMatchObject({ moeda: 'USD', cambio: '' });
  // Confirming a new expense only stores it, even with a connection, so it is still on the device.
  // It was confirmed before the move to LISBOA, hence it keeps the rate: 100 × 5 = 500.
  expect(await offline.consultar()).toMatchObject([
    { moeda: 'USD', cambio: 5, valor: { valorBase: 100, total: 100, totalConvertido: 500 } },
  ]);
});

test('the exchange rate stays with an expense that a plan in another currency has refused', async () => {
  const { digitar, abrir, offline, backend, mudarRede } = await preparar();
  mudarRede('nenhuma');
  const { formulario, confirmar } = await digitar(BETIM);
  formulario.alterar('moeda', 'USD');
  formulario.alterar('cambio', '5,00');
  await confirmar();
  mudarRede('wifi');
  const { bloc, ate, escolherPlano } = abrir({
    despesa: (await offline.consultar())[0],
    somenteTrocarPlano: true,
  });
  await ate('ExibindoEtapa');
  // With a connection, choosing a plan sends the waiting expense at once, and this makes the
  // back-end refuse it in the plan in euros.
  backend.fail(PROCESSAR, { status: 412 });
  await escolherPlano(LISBOA);
  await ate('FalhaAoSalvarDespesa');
  bloc.enviar({ caso: 'VoltarEvent' });
  // Without a network the next choice is stored on the device instead of being sent, so the result
  // can be read from there.
  mudarRede('nenhuma');
  await escolherPlano(CURITIBA);
  await ate('DespesaSalva');
  // The detour through a plan in euros must not cost the typed rate. Back in a plan in reais,
  // 123.45 × 5 gives 617.25 again.
  expect(await offline.consultar()).toMatchObject([
    { idPlano: CURITIBA, moeda: 'USD', cambio: 5, valor: { total: 123.45, totalConvertido: 617.25 } },
  ]);
});

test('the exchange rate stays with an expense whose plan was cancelled on another phone', async () => {
  const { ler, digitar, abrir, offline, backend, mudarRede, noPlano } = await preparar();
  mudarRede('nenhuma');
  const { formulario, confirmar } = await digitar(CURITIBA);
  formulario.alterar('moeda', 'USD');
  formulario.alterar('cambio', '5,00');
  await confirmar();
  // The plan disappears from the back-end and then from the device too, so nothing can be looked
  // up about the plan for which the rate was typed. The expense itself has to carry what is needed
  // to keep it.
  backend.dados.ler(planosDoBackend).delete(CURITIBA);
  await ler(PlanoRepository).esquecerPlano(CURITIBA);
  mudarRede('wifi');
  await offline.sincronizar();
  const [despesa] = await offline.consultar();
  const { ate, escolherPlano } = abrir({ despesa, somenteTrocarPlano: true });
  await ate('ExibindoEtapa');
  await escolherPlano(RECIFE);
  await ate('DespesaSalva');
  // The expense gets another id when it arrives, so idOffline is what links the arrival to the one
  // that waited on the device.
  const chegada = (await noPlano(RECIFE)).find(({ idOffline }) => idOffline === despesa?.idOffline);
  expect(chegada).toMatchObject({ cambio: 5, valor: { total: 123.45, totalConvertido: 617.25 } });
});

test('a rate has as many decimals as it needs; without one, the back-end converts the amount', async () => {
  const { digitar, offline } = await preparar();
  const valores = [];
  // The first round must not lose small decimals: 10,000 × 0.0055 = 55, whereas a rate rounded to
  // two places would give 100. In the second round the rate is empty, and both it and the
  // converted total have to be null, not 0 or 1.
  for (const cambio of ['0,0055', '']) {
    const { formulario, confirmar } = await digitar(RECIFE);
    formulario.alterar('valor', '10.000,00');
    formulario.alterar('moeda', 'ARS');
    formulario.alterar('cambio', cambio);
    await confirmar();
    // The first round's expense is still on the device in the second round, so the newest one is
    // taken from the end of the list.
    valores.push((await offline.consultar()).at(-1)?.toJson());
  }
  expect(valores).toMatchObject([
    { cambio: 0.0055, valor: { total: 10_000, totalConvertido: 55 } },
    { cambio: null, valor: { total: 10_000, totalConvertido: null } },
  ]);
});

// Each row holds a title, the first plan, the typed values, the second plan and the values
// expected there. A rate lasts only between plans of one currency; the currency of the amount
// stays in all three rows, even where a plan in euros follows reais.
test.each([
  ['typed in reais, then for a plan in euros', RECIFE, {}, LISBOA, { moeda: 'BRL', cambio: '' }],
  ['in dollars', RECIFE, { moeda: 'USD', cambio: '5,00' }, CURITIBA, { moeda: 'USD', cambio: '5,00' }],
  [
    'whose rate was for reais',
    RECIFE,
    { moeda: 'USD', cambio: '5,00' },
    LISBOA,
    { moeda: 'USD', cambio: '' },
  ],
])('an expense stays what it is after the app was ended, also in another plan: %s', async (...caso) => {
  const [, plano, digitado, outro, esperado] = caso;
  const { digitar, abrir, armazem } = await preparar();
  const antes = await digitar(plano);
  const escolhido = { formaDePagamento: 'Faturado', periodo: { inicio: DataHora.de(2026, 3, 5) } };
  for (const [campo, valor] of Object.entries({ ...digitado, ...escolhido }))
    antes.formulario.alterar(campo as 'moeda', valor as string);
  const rascunho = async () => (await new RascunhoStore(armazem).fetchByKey('nova despesa'))?.textos;
  // The draft is written some time after the typing. Opening the second form earlier could find an
  // older draft or none, so the test first waits until the typed values are in the store.
  await vi.waitFor(async () => expect(await rascunho()).toMatchObject({ valor: '123,45', ...digitado }));
  const depois = abrir();
  await vi.waitFor(() => expect(depois.formulario.valores.valor).toBe('123,45'));
  // The form that stayed open and the one restored from the draft must react alike to the new
  // plan. A restored form that took the draft's values for the plan's defaults would change the
  // currency or keep a rate that no longer fits.
  for (const { escolherPlano, formulario } of [antes, depois]) {
    await escolherPlano(outro);
    expect(formulario.valores).toMatchObject({ valor: '123,45', ...escolhido, ...esperado });
  }
});

test('a draft whose day nobody chose gets the day on which people go on with it', async () => {
  const { digitar, abrir, armazem } = await preparar();
  await digitar(RECIFE);
  await vi.waitFor(async () => expect(await new RascunhoStore(armazem).fetchAll()).toHaveLength(1));
  const { formulario } = abrir();
  await vi.waitFor(() => expect(formulario.valores.nome).toBe('Táxi ao porto'));
  // toBe compares identity: the period has to be the very object of the form's originals, not one
  // rebuilt from the draft. Otherwise an old day would come back as though somebody had chosen it.
  expect(formulario.valores.periodo).toBe(formulario.originais.periodo);
});

test('an expense whose type gets another price for its unit asks for its amount again', async () => {
  const { abrir, taxi, tipos, noPlano } = await preparar();
  const { bloc, formulario, ate, confirmar } = abrir({ despesa: await taxi() });
  await ate('ExibindoEtapa');
  const todos = await tipos.consultarTiposDoPlano(CURITIBA);
  // Returns type, amount and step right after the event, so the change must take effect without
  // waiting.
  const escolher = (nome: string) => {
    const tipo = todos.find((tipo) => tipo.nome === nome);
    if (tipo) bloc.enviar({ caso: 'TrocarTipoDaDespesaEvent', tipo });
    return [formulario.valores.tipo?.nome, formulario.valores.valor, bloc.state.etapa];
  };
  expect(escolher('Refeição')).toEqual(['Refeição', '58,90', 'descricao']);
  // The 58,90 was an amount of money and would be read as a distance here. It is therefore
  // emptied, and the form goes to the step where it is typed; confirming before that leaves the
  // form open.
  expect(escolher('Quilometragem')).toEqual(['Quilometragem', '', 'valor']);
  expect(await confirmar()).toBe('ExibindoEtapa');
  formulario.alterar('valor', '40,00');
  expect(await confirmar()).toBe('DespesaSalva');
  // What people type for this type is the number of units. The sample price is 1.5 for each, so 40
  // units give a total of 60.
  expect((await noPlano(CURITIBA)).find(({ id }) => id === TAXI)).toMatchObject({
    valor: { valorBase: 40, total: 60 },
  });
});

test('the type for receipts must fit the plan; if that can’t be told, people can go on', async () => {
  const { abrir, tipos, backend } = await preparar();
  const { bloc, ate, escolherPlano } = abrir();
  await escolherPlano(CURITIBA);
  // The form stays at the plan and drops the default type until people choose one that the plan
  // allows. Only then does it go on to the description.
  await ate('FormularioDespesaTipoPadraoForaDoPlano');
  expect(bloc.state).toMatchObject({ etapa: 'plano', tipoPadrao: undefined });
  const [tipo] = await tipos.consultarTiposDoPlano(CURITIBA);
  if (tipo) bloc.enviar({ caso: 'DefinirTipoPadraoDeComprovanteEvent', tipo });
  await ate('ExibindoEtapa');
  expect(bloc.state.etapa).toBe('descricao');
  // Here the list of the plan's types can't be read, further down the default type itself. Neither
  // failure says that the type doesn't fit, so neither may hold people up at the plan.
  backend.fail('GET /api/core.1/expense/tiposItemPlano', { status: 500 });
  const outra = abrir();
  await outra.escolherPlano(FEIRA);
  await vi.waitFor(() => expect(outra.bloc.state.etapa).toBe('descricao'));

  vi.spyOn(tipos, 'consultarTipoPadraoDeComprovante').mockRejectedValueOnce(new Error('Sem leitura'));
  const semTipo = abrir();
  await semTipo.escolherPlano(FEIRA);
  await vi.waitFor(() => expect(semTipo.bloc.state.etapa).toBe('descricao'));
});

test('only people’s own open plans are offered, those of today first, and found by title or number', async () => {
  const { abrir } = await preparar();
  const achar = async (texto: string) => {
    const pesquisa = new PesquisaBloc(abrir().bloc.planos, 0);
    pesquisa.enviar({ caso: 'PesquisarEvent', texto });
    await vi.waitFor(() => expect(pesquisa.state.caso).toBe('PesquisaConcluida'));
    return pesquisa.state.achados.map(({ id }) => id);
  };
  const todos = await achar('');
  expect(todos.slice(0, 4)).toEqual([FEIRA, BETIM, CURITIBA, RECIFE]);
  // The plans after the first four come in descending order of their number. slice makes a copy,
  // so sort doesn't rearrange the list that is being checked.
  expect(todos.slice(4)).toEqual(todos.slice(4).sort((a, b) => b - a));
  expect(todos).toContain(LISBOA);
  // One is closed, the other belongs to somebody else.
  expect(todos).not.toContain(141);
  expect(todos).not.toContain(136);
  expect(await achar('curit')).toEqual([CURITIBA]);
  expect(await achar('132')).toEqual([CURITIBA]);
});

test('a changed expense asks for another amount and keeps its advance; without changes nothing is sent', async () => {
  const { abrir, taxi, noPlano, enviados, mudarRede } = await preparar();
  const despesa = (await taxi()).copyWith({ adiantamentoPago: true });
  const { bloc, formulario, ate, confirmar } = abrir({ despesa });
  await ate('ExibindoEtapa');
  expect([bloc.state.etapa, formulario.valores.valor]).toEqual(['descricao', '58,90']);
  // Nothing was changed, so the form reports success without sending any request that enviados
  // would count.
  expect(await confirmar()).toBe('DespesaSalva');
  expect(enviados()).toBe(0);

  const outra = abrir({ despesa });
  await outra.ate('ExibindoEtapa');
  outra.formulario.alterar('valor', '60,00');
  mudarRede('nenhuma');
  // Unlike a new expense, one that is in its plan already isn't stored for later when there is no
  // connection. The form says so and keeps the typed 60,00, so that people can try again.
  expect(await outra.confirmar()).toBe('SalvarDespesaSemConexao');
  outra.bloc.enviar({ caso: 'VoltarEvent' });
  expect([outra.bloc.state.etapa, outra.formulario.valores.valor]).toEqual(['dados', '60,00']);
  mudarRede('wifi');
  expect(await outra.confirmar()).toBe('DespesaSalva');
  // The amount from before the change must remain readable as valorOriginal, and the receipt must
  // survive a change that doesn't concern it.
  expect((await noPlano(CURITIBA)).find(({ id }) => id === TAXI)).toMatchObject({
    valor: { total: 60, totalConvertido: 60 },
    valorOriginal: { total: 58.9 },
    comprovante: { id: despesa.comprovante?.id },
  });
});

test('a change that gets no answer is saved if the back-end has it', async () => {
  const { ler, backend, abrir, taxi } = await preparar();
  const { bloc, formulario, ate } = abrir({ despesa: await taxi() });
  await ate('ExibindoEtapa');
  formulario.alterar('valor', '60,00');
  // Only these two functions are replaced, so that the long wait for an answer can be skipped
  // while the rest of the clock runs normally. The real ones come back in onTestFinished even if
  // an expectation fails; later tests would otherwise stand still.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  // The back-end stores the change but keeps its answer to itself. After SILENCIO.envio the form
  // has to find out by itself that the change arrived, and report it as saved.
  backend.holdAfterStoring(`POST /api/core.1/expense/planos/${CURITIBA}/despesas/${TAXI}`);
  bloc.enviar({ caso: 'ConfirmarDespesaEvent' });
  await vi.waitFor(() => expect(backend.requests.at(-1)?.path).toContain(`despesas/${TAXI}`));
  await vi.advanceTimersByTimeAsync(SILENCIO.envio);
  await ate('DespesaSalva');
  // The phone's own copy of the plan must show the new amount too, not only the form's state.
  await vi.waitFor(async () => {
    const { despesas } = await ler(PlanoRepository).consultarPlanoPorId(CURITIBA);
    expect(despesas.find(({ id }) => id === TAXI)?.valor.total).toBe(60);
  });
});

test('an expense can move to another plan; a refusal is a failure', async () => {
  const { ler, backend, abrir, taxi, noPlano } = await preparar();
  const despesa = await taxi();
  const { bloc, ate, escolherPlano } = abrir({ despesa, somenteTrocarPlano: true });
  await ate('ExibindoEtapa');
  expect(bloc.state.etapa).toBe('plano');
  // A refusal is clear: nobody needs to look what became of the request.
  backend.fail(`GET /api/core.1/expense/planos/${BETIM}`, { status: 503 });
  await escolherPlano(BETIM);
  await ate('FalhaAoSalvarDespesa');
  expect(bloc.state.motivo).toBe('plano_invalido_cadastrar_despesa_titulo');
  // After a failure the form has to go back to its step before another plan can be chosen.
  bloc.enviar({ caso: 'VoltarEvent' });
  await escolherPlano(LISBOA);
  await ate('DespesaSalva');
  expect((await noPlano(CURITIBA)).some(({ id }) => id === TAXI)).toBe(false);
  const [movida] = (await noPlano(LISBOA)).filter(({ id }) => id === TAXI);
  // The back-end has converted the amount from reais to euros.
  expect(movida?.valor).toMatchObject({ total: 58.9 });
  // A euro is worth more than a real, so the converted total must be smaller than 58.9. The exact
  // figure would tie the test to the sample rate.
  expect(movida?.valor.totalConvertido).toBeLessThan(58.9);
  // Both sides are checked: the expense must have left the old plan and reached the new one on the
  // phone as well as at the back-end.
  const noAparelho = async (id: number) => (await ler(PlanoRepository).consultarPlanoPorId(id)).despesas;
  expect((await noAparelho(CURITIBA)).some(({ id }) => id === TAXI)).toBe(false);
  expect((await noAparelho(LISBOA)).some(({ id }) => id === TAXI)).toBe(true);
});

test('all values of an unsent expense can be changed on the device, and it keeps its picture', async () => {
  const { digitar, abrir, offline, noPlano, mudarRede, enviados } = await preparar();
  mudarRede('nenhuma');
  const file = new ArquivoDeImagem({ name: 'recibo', imagem: new Uint8Array([1, 2]) });
  const nova = await digitar(BETIM, Comprovante.fromJson(exemplo.comprovante).copyWith({ file }));
  await nova.confirmar();
  const [guardada] = await offline.consultar();

  const { formulario, ate, confirmar } = abrir({ despesa: guardada });
  await ate('ExibindoEtapa');
  formulario.alterar('valor', '10,00');
  expect(await confirmar()).toBe('DespesaSalva');
  const [alterada] = await offline.consultar();
  // While an expense is unsent, its original amount follows each change, since no plan has seen an
  // earlier one. For a sent expense, valorOriginal keeps the former amount.
  expect(alterada).toMatchObject({ valor: { total: 10 }, valorOriginal: { total: 10 } });
  expect(alterada?.imagemComprovante).toEqual(new Uint8Array([1, 2]));

  mudarRede('wifi');
  // With a connection, confirming also tries to send. The plan refuses the expense, yet the new
  // name is stored and the expense is marked with planoInvalido, so nothing typed is lost.
  const recusada = abrir({ despesa: alterada });
  await recusada.ate('ExibindoEtapa');
  recusada.formulario.alterar('nome', 'Táxi para a fábrica');
  expect(await recusada.confirmar()).toBe('FalhaAoSalvarDespesa');
  expect(await offline.consultar()).toMatchObject([{ nome: 'Táxi para a fábrica', planoInvalido: true }]);

  // This object was read before the renaming and still has the old name. The arrival below has the
  // new one, so the form must go by what the device stores and not by the object it was opened
  // with.
  const mudanca = abrir({ despesa: alterada, somenteTrocarPlano: true });
  await mudanca.ate('ExibindoEtapa');
  await mudanca.escolherPlano(CURITIBA);
  await mudanca.ate('DespesaSalva');
  expect(await offline.consultar()).toEqual([]);
  const [chegada] = (await noPlano(CURITIBA)).filter(({ idOffline }) => idOffline === alterada?.idOffline);
  expect(chegada).toMatchObject({ nome: 'Táxi para a fábrica', valor: { total: 10 } });
  expect(chegada?.comprovante).toBeDefined();

  // The expense is in its plan now, so its number on the device must neither open nor send anything.
  const antes = enviados();
  const tarde = abrir({ despesa: alterada });
  await tarde.ate('FormularioDespesaFalhaAoCarregarDespesa');
  expect(tarde.bloc.state.motivo).toBe('despesa_ja_enviada');
  expect(enviados()).toBe(antes);
});

test('if a change of an unsent expense is refused, people see the reason; without an answer, they hear that it waits', async () => {
  const { digitar, abrir, backend, offline, mudarRede } = await preparar();
  mudarRede('nenhuma');
  await (await digitar(CURITIBA)).confirmar();
  mudarRede('wifi');
  const [despesa] = await offline.consultar();
  const { bloc, formulario, ate, confirmar } = abrir({ despesa });
  await ate('ExibindoEtapa');
  formulario.alterar('nome', 'Táxi para a fábrica');
  const message = 'O valor passa do limite';
  backend.fail(PROCESSAR, { status: 400, body: { message } });
  expect([await confirmar(), bloc.state.mensagem]).toEqual(['FalhaAoSalvarDespesa', message]);
  // The refused change is already stored on the device, so leaving the form now would lose nothing
  // and it counts as unchanged.
  expect(formulario.mudou).toBe(false);

  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  backend.hold(PROCESSAR);
  // The result isn't awaited yet, because it can't come until the replaced clock moves on. The
  // test first makes sure that the request has gone out, then lets ten seconds pass.
  const fim = confirmar();
  await vi.waitFor(() => expect(backend.requests.at(-1)?.path).toContain('processadespesasoffline'));
  await vi.advanceTimersByTimeAsync(10_000);
  expect([await fim, bloc.state.esperaConexao]).toEqual(['DespesaSalva', true]);
});

/** Expenses may hold less of a type than the list from which people choose it. */
const HOSPEDAGEM = new TipoDeItemDePlano({ id: 113, nome: 'Hospedagem', categoria: 'Hotel' });
/**
 * What another phone saves while this form is open: name, day, form of payment and amount all
 * differ from what the form has loaded, so any old value sent along would be noticed.
 */
const DO_COLEGA = {
  nome: 'Táxi do porto',
  data: DataHora.de(2026, 3, 6),
  formaDePagamento: 'CartaoCorporativo',
  valorSolicitado: new ValorConvertido({ valorBase: 20, total: 20, totalConvertido: 20 }),
};

// The form must send just the fields that people touched. In the last row the rate comes from this
// phone and the amount from the other: 20 × 5 = 100, and not 58.9 × 5.
test.each([
  ['the name', { nome: 'Táxi da volta' }, { nome: 'Táxi da volta' }],
  ['the amount', { valor: '60,00' }, { valor: { total: 60 } }],
  ['the rate', { moeda: 'USD', cambio: '5,00' }, { valor: { total: 20, totalConvertido: 100 } }],
])(
  'only %s changes if people have touched nothing else: the rest stays as another phone has left it',
  async (...caso) => {
    const [, digitado, esperado] = caso;
    const { abrir, backend, taxi } = await preparar();
    const { formulario, ate, confirmar } = abrir({ despesa: await taxi() });
    await ate('ExibindoEtapa');
    // The second device has its own storage but shares the back-end, so the open form doesn't
    // learn of the change by itself.
    const outro = await aparelhoDeTeste('ana', { backend });
    await outro.ler(PlanoRepository).adicionarDespesaAoPlano(CURITIBA, await taxi(), DO_COLEGA);
    for (const [campo, valor] of Object.entries(digitado)) formulario.alterar(campo as 'nome', valor);
    expect(await confirmar()).toBe('DespesaSalva');
    // The amount is handed over as valorSolicitado but comes back as valor, so it is compared
    // separately. esperado is spread last and replaces the other phone's value for the field
    // changed here.
    const { valorSolicitado, ...textos } = DO_COLEGA;
    expect(await taxi()).toMatchObject({ ...textos, valor: { total: 20 }, ...esperado });
  },
);

// Amount and type belong together, because a number can mean money or kilometres. Changing the
// amount therefore also restores the type that was on the screen, and changing the type restores
// 58.9 instead of leaving the other phone's 40 units.
test.each([
  ['amount', { valor: '60,00' }, { valor: { total: 60 }, tipo: { nome: 'Táxi' } }],
  ['type', { tipo: HOSPEDAGEM }, { valor: { valorBase: 58.9, total: 58.9 }, tipo: { nome: 'Hospedagem' } }],
])(
  'if another phone turns an amount into kilometres, people who change its %s save what they see',
  async (...caso) => {
    const [, digitado, esperado] = caso;
    const { abrir, backend, taxi, tipos } = await preparar();
    const { formulario, ate, confirmar } = abrir({ despesa: await taxi() });
    await ate('ExibindoEtapa');
    const tipo = (await tipos.consultarTiposDoPlano(CURITIBA)).find(({ nome }) => nome === 'Quilometragem');
    const outro = await aparelhoDeTeste('ana', { backend });
    const km = {
      tipo,
      valorSolicitado: new ValorConvertido({ valorBase: 40, total: 60, totalConvertido: 60 }),
    };
    const trajeto = {
      origem: new LocalDeOrigem({ endereco: 'Rua das Flores, 10' }),
      destino: new LocalDeDestino({ endereco: 'Aeroporto' }),
    };
    await outro.ler(PlanoRepository).adicionarDespesaAoPlano(CURITIBA, await taxi(), { ...km, ...trajeto });
    for (const [campo, valor] of Object.entries(digitado))
      formulario.alterar(campo as 'valor', valor as string);
    expect(await confirmar()).toBe('DespesaSalva');
    expect(await taxi()).toMatchObject(esperado);
    // Origin and destination were added by the other phone as well; the saved expense must no
    // longer count as one by distance.
    expect(ehDespesaPorKm(await taxi())).toBe(false);
  },
);

const FOTO = new ArquivoDeImagem({ name: 'recibo.png', imagem: new Uint8Array([1, 2, 3]) });
const renomear: Acao = async ({ formulario, confirmar }) => {
  formulario.alterar('nome', 'Táxi da volta');
  await confirmar();
};
const mudarTipo: Acao = async ({ formulario, confirmar }) => {
  formulario.alterar('tipo', HOSPEDAGEM);
  await confirmar();
};
/**
 * A receipt is saved by its own event, without a confirmation, so this waits for the end of that
 * event. It doesn't say whether saving worked; the calling test checks the state.
 */
const trocarFoto: Acao = async ({ bloc }) => {
  bloc.enviar({ caso: 'SalvarComprovanteDaDespesaEvent', foto: FOTO });
  await vi.waitFor(() => expect(bloc.emCurso('SalvarComprovanteDaDespesaEvent')).toBe(false));
};
/**
 * VoltarEvent comes first so that the action can also be repeated after a failure. Both outcomes
 * end the wait, as the calling test decides which one is right.
 */
const mudarPara =
  (idPlano: number): Acao =>
  async ({ bloc, escolherPlano, ate }) => {
    bloc.enviar({ caso: 'VoltarEvent' });
    await escolherPlano(idPlano);
    await ate('DespesaSalva', 'FalhaAoSalvarDespesa');
  };
type Acao = (form: ReturnType<Awaited<ReturnType<typeof preparar>>['abrir']>) => Promise<void>;

// Each row holds a title, the action, the options for opening the form and the expected reason.
// The last one expects none: the expense is already where people want it, so there is nothing to
// refuse.
test.each([
  ['with another name', renomear, {}, 'despesa_fora_do_plano'],
  ['with another receipt', trocarFoto, {}, 'despesa_fora_do_plano'],
  ['to a third plan', mudarPara(LISBOA), { somenteTrocarPlano: true }, 'despesa_fora_do_plano'],
  ['to the plan where it is by now', mudarPara(FEIRA), { somenteTrocarPlano: true }, undefined],
])('an expense that was moved on another phone isn’t brought back %s', async (_, agir, para, motivo) => {
  const { ler, abrir, backend, taxi, noPlano } = await preparar();
  // The form is opened before the move, so it still believes that the expense is in CURITIBA. That
  // is the stale state under test.
  const form = abrir({ despesa: await taxi(), ...para });
  await form.ate('ExibindoEtapa');
  const outro = await aparelhoDeTeste('ana', { backend });
  await outro
    .ler(PlanoRepository)
    .adicionarDespesaAoPlano(FEIRA, (await taxi()).copyWith({ idPlano: CURITIBA }));
  const movida = (await noPlano(FEIRA)).find(({ id }) => id === TAXI);
  await agir(form);
  expect(form.bloc.state.motivo).toBe(motivo);
  // The whole expense is compared, not just its presence: the late action must not have changed
  // any detail of it in its new plan.
  expect((await noPlano(FEIRA)).find(({ id }) => id === TAXI)).toEqual(movida);
  // The phone shows by now that it has left.
  await vi.waitFor(async () => {
    const { despesas } = await ler(PlanoRepository).consultarPlanoPorId(CURITIBA);
    expect(despesas.some(({ id }) => id === TAXI)).toBe(false);
  });
});

test.each([
  ['another name', renomear, {}],
  ['another type', mudarTipo, {}],
  ['another receipt', trocarFoto, {}],
  ['another plan', mudarPara(FEIRA), { somenteTrocarPlano: true }],
])('without an answer, an expense has %s only if the back-end has stored that', async (_, agir, para) => {
  const { abrir, backend, taxi } = await preparar();
  const form = abrir({ despesa: await taxi(), ...para });
  await form.ate('ExibindoEtapa');
  const rota = `POST /api/core.1/expense/planos/*/despesas/${TAXI}`;
  const falhas = ['FalhaAoSalvarDespesa', 'FormularioDespesaFalhaAoEnviarComprovante'];
  backend.fail(rota, { status: 502 });
  await agir(form);
  expect(falhas).toContain(form.bloc.state.caso);
  // On the first attempt the back-end stored nothing, so a failure was right. Now it stores the
  // change and then drops the connection; the form sees no answer either time and can tell the two
  // cases apart only by what the back-end holds.
  backend.dropAfterStoring(rota);
  await agir(form);
  expect(['DespesaSalva', 'FormularioDespesaComprovanteEnviado']).toContain(form.bloc.state.caso);
});

test('who has left the form before the answer hears of a failure', async () => {
  const { ler, abrir, backend, taxi } = await preparar();
  const falhasTardias = vi.fn();
  // With the form closed, nobody reads its state any more. The repository reports the failure to
  // its listeners instead, wherever people are in the app by then.
  ler(PlanoRepository).falhasTardias.ouvir(falhasTardias);
  const titulo = 'Táxi da volta';
  for (const caso of ['ConfirmarDespesaEvent', 'SalvarComprovanteDaDespesaEvent'] as const) {
    const { bloc, formulario, ate } = abrir({ despesa: await taxi() });
    await ate('ExibindoEtapa');
    formulario.alterar('nome', titulo);
    const message = 'O valor passa do limite';
    backend.fail(`POST /api/core.1/expense/planos/*/despesas/${TAXI}`, { status: 400, body: { message } });
    bloc.enviar({ caso, foto: FOTO });
    bloc.fechar();
    await vi.waitFor(() => expect(falhasTardias).toHaveBeenCalledOnce());
    // For a change people get the back-end's own message, for a receipt a general text. The title
    // is the typed name in both cases, although the receipt is saved without it.
    const texto = caso === 'ConfirmarDespesaEvent' ? message : translate('falha_salvar_comprovante');
    expect(falhasTardias.mock.lastCall?.[0]).toEqual({ titulo, texto });
    // Without clearing, the second round would find the first round's call and
    // toHaveBeenCalledOnce would prove nothing.
    falhasTardias.mockClear();
  }
});

test('after a request for approval, only a receipt can be changed, and the auditor’s amount stays', async () => {
  const { abrir, backend, taxi } = await preparar();
  const form = abrir({ despesa: await taxi() });
  await form.ate('ExibindoEtapa');
  const despesas = backend.dados.ler(planosDoBackend).get(CURITIBA)?.despesas;
  const valorConferido = { valorBase: 50, total: 50, totalConvertido: 50 };
  // The status changes directly in the back-end's data after the form has loaded, so the form
  // learns only on saving that the expense is being examined.
  Object.assign(despesas?.find(({ id }) => id === TAXI) ?? {}, { status: 'Conferencia', valorConferido });
  await renomear(form);
  expect(form.bloc.state).toMatchObject({ caso: 'FalhaAoSalvarDespesa', motivo: 'despesa_em_autorizacao' });
  await trocarFoto(form);
  expect(form.bloc.state.caso).toBe('FormularioDespesaComprovanteEnviado');
  const enviada = backend.requests.findLast(
    ({ method, path }) => method === 'POST' && path.includes('despesas'),
  );
  // The refused name is still in the form, but the receipt must travel with the name that the plan
  // holds. The auditor's 50 is sent along too, so that storing the receipt doesn't erase it.
  expect(enviada?.body).toMatchObject({ nome: (await taxi()).nome, valorConferido });
});

test('people read at once that an unsent expense has arrived and can’t be changed any more', async () => {
  const { digitar, abrir, backend, offline, noPlano } = await preparar();
  await (await digitar(CURITIBA)).confirmar();
  // The expense arrives but its answer is lost, so it is in the plan and still waits on the
  // device. From here on the device wrongly takes it for unsent.
  backend.dropAfterStoring(PROCESSAR);
  await expect(offline.sincronizar()).rejects.toThrow();
  // New expenses are appended, so the last one in the plan is the one that has just arrived.
  const chegada = backend.dados.ler(planosDoBackend).get(CURITIBA)?.despesas.at(-1);
  Object.assign(chegada ?? {}, { status: 'Autorizacao' });
  const form = abrir({ despesa: (await offline.consultar())[0] });
  await form.ate('ExibindoEtapa');
  await renomear(form);
  expect(form.bloc.state).toMatchObject({ caso: 'FalhaAoSalvarDespesa', motivo: 'despesa_em_autorizacao' });
  expect((await noPlano(CURITIBA)).at(-1)?.nome).toBe('Táxi ao porto');
});

test('if people undo a change after saving has failed, the plan and the device get the old amount again', async () => {
  const { digitar, abrir, backend, offline, mudarRede, noPlano, taxi } = await preparar();
  // Changes the amount to 99,00, expects a failure, types the old amount and saves again. The
  // second save must send something even though the form looks untouched, because the 99,00 may
  // have been stored. aoEnviar runs while the first request is under way.
  const mudarEVoltar = async (despesa: Despesa | undefined, aoEnviar?: () => Promise<unknown>) => {
    const { formulario, ate, confirmar } = abrir({ despesa, idPlano: CURITIBA });
    await ate('ExibindoEtapa');
    const { valor } = formulario.valores;
    formulario.alterar('valor', '99,00');
    const [caso] = await Promise.all([confirmar(), aoEnviar?.()]);
    expect(caso).toBe('FalhaAoSalvarDespesa');
    formulario.alterar('valor', valor);
    expect(await confirmar()).toBe('DespesaSalva');
  };
  const noPlanoAntes = await taxi();
  const mudar = `POST /api/core.1/expense/planos/${CURITIBA}/despesas/*`;
  // The delay leaves time to script the failing GET requests before the connection is dropped. The
  // back-end then holds 99 and the form can't look that up, so only sending 58,90 again puts it
  // right.
  backend.delay(mudar, 60);
  backend.dropAfterStoring(mudar);
  await mudarEVoltar(noPlanoAntes, async () => {
    await vi.waitFor(() => expect(backend.requests.at(-1)?.method).toBe('POST'));
    // Nobody can tell whether it was saved.
    backend.fail(`GET /api/core.1/expense/planos/${CURITIBA}`, { status: 503 }, 3);
  });
  expect((await taxi()).valor.total).toBe(58.9);

  mudarRede('nenhuma');
  await (await digitar(CURITIBA)).confirmar();
  mudarRede('wifi');
  backend.fail(PROCESSAR, { status: 400, body: { message: 'O valor passa do limite' } });
  // The same for an unsent expense: the device has stored the refused 99,00, so the old amount
  // must replace it there before the expense reaches the plan.
  await mudarEVoltar((await offline.consultar())[0]);
  const digitada = (await noPlano(CURITIBA)).find(({ nome }) => nome === 'Táxi ao porto');
  expect(digitada?.valor.total).toBe(123.45);
});

test('the message on a refused picture stays until people replace or remove the picture', async () => {
  const { digitar, abrir, offline, backend, noPlano } = await preparar();
  const file = new ArquivoDeImagem({ name: 'recibo', imagem: new Uint8Array([1, 2]) });
  const nova = await digitar(CURITIBA, Comprovante.fromJson(exemplo.comprovante).copyWith({ file }));
  await nova.confirmar();
  // The refusal is scripted for three requests, so it can outlast the synchronising and meet the
  // confirmations that follow.
  backend.fail(COMPROVANTES, { status: 413, body: {} }, 3);
  await offline.sincronizar();

  const [despesa] = await offline.consultar();
  const { bloc, formulario, ate, confirmar } = abrir({ despesa });
  await ate('ExibindoEtapa');
  expect(await confirmar()).toBe('FalhaAoSalvarDespesa');
  bloc.enviar({ caso: 'VoltarEvent' });
  // Changing other fields and moving between steps must not clear the message, since the picture
  // is still the one that was refused.
  formulario.alterar('nome', 'Táxi para a fábrica');
  bloc.enviar({ caso: 'AvancarEvent' });
  formulario.alterar('valor', '10,00');
  expect(formulario.falha('foto')).toBe('foto_grande_demais');
  expect([await confirmar(), bloc.state.motivo]).toEqual(['FalhaAoSalvarDespesa', 'foto_grande_demais']);
  expect(formulario.falha('foto')).toBe('foto_grande_demais');
  // Removing the picture clears its message and lets the expense go without a receipt, which is
  // why comprovante is undefined on arrival.
  formulario.alterar('foto', undefined);
  expect(formulario.falha('foto')).toBeUndefined();
  expect(await confirmar()).toBe('DespesaSalva');
  const [chegada] = (await noPlano(CURITIBA)).filter(({ nome }) => nome === 'Táxi para a fábrica');
  expect(chegada).toMatchObject({ valor: { total: 10 }, comprovante: undefined });
});

test('a new receipt is saved by itself, and uploaded once, however often saving fails', async () => {
  const { abrir, taxi, backend, noPlano } = await preparar();
  const despesa = await taxi();
  const { bloc, formulario, ate } = abrir({ despesa });
  await ate('ExibindoEtapa');
  // This name is typed but not confirmed. Saving the receipt must leave it out, so the plan still
  // has the old name at the end.
  formulario.alterar('nome', 'Ainda por confirmar');
  const foto = new ArquivoDeImagem({ name: 'recibo.png', imagem: new Uint8Array([1, 2, 3]) });
  // The upload works and only the step after it fails. The second attempt passes the same picture,
  // so it has to reuse the first upload, and exactly one request may reach COMPROVANTES.
  backend.fail(LEITURA, { status: 500 });
  bloc.enviar({ caso: 'SalvarComprovanteDaDespesaEvent', foto });
  await ate('FormularioDespesaFalhaAoEnviarComprovante');
  bloc.enviar({ caso: 'SalvarComprovanteDaDespesaEvent', foto });
  await ate('FormularioDespesaComprovanteEnviado');
  expect(backend.requests.filter(({ method, path }) => `${method} ${path}` === COMPROVANTES)).toHaveLength(1);
  const salva = (await noPlano(CURITIBA)).find(({ id }) => id === TAXI);
  expect(salva?.nome).toBe(despesa.nome);
  // The plan must hold a new receipt, and the form must know the same id, or a later save from
  // this form could work with the old one.
  expect(salva?.comprovante?.id).not.toBe(despesa.comprovante?.id);
  expect(bloc.state.despesa?.comprovante?.id).toBe(salva?.comprovante?.id);
});
