/*
 * Tests the bloc with which people send the items of a plan for approval or hand in its accounts,
 * against a back-end made for tests. A test usually loads a plan into a bloc, picks approvers and
 * sends, then looks at the bloc's state, the recorded requests and the stored plans. What sets the
 * cases apart is what happens between these steps: changed data, a failure, a delay, a lost answer
 * or a second phone. The order of the lines therefore matters, as a change made before loading
 * would already be in the plan that the bloc shows. The last test checks podeEnviar alone, with
 * states built by hand.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { SILENCIO } from '#/core/http/silencio';
import { Carteiro } from '#/core/saida/Carteiro';
import { DespesaOfflineRepository } from '#/features/despesas/dados/DespesaOfflineRepository';
import { DespesaRepository } from '#/features/despesas/dados/DespesaRepository';
import { DespesasDataSource } from '#/features/despesas/dados/DespesasDataSource';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { prepararPlanos } from '#/features/planos/testes/prepararPlanos';
import { FluxoDeAutorizacao } from '#/models/autorizacoes';
import { ValorConvertido } from '#/models/despesas';
import { empresas } from '../../../../backend/dados/empresas';
import { pessoaPorId } from '../../../../backend/dados/pessoas';
import type { Plano as PlanoDoBackend } from '../../../../backend/dados/plano';
import { planos } from '../../../../backend/dados/planos';
import { politicaBloqueada } from '../../../../backend/nucleo/recusas';
import type { Backend } from '../../../../backend/servidor';
import { backendDeTeste } from '../../../../backend/testes/cliente';
import {
  type ItemDaSolicitacao,
  podeEnviar,
  SolicitarAutorizacaoOuPrestarContasBloc,
  temEscolhas,
} from './SolicitarAutorizacaoOuPrestarContasBloc';

/** A plan with a planned item, and a hotel that isn't booked yet. */
const RECIFE = 131;
const REFEICOES = 2001;
/** A plan with three expenses. */
const CURITIBA = 132;
type Despesas = PlanoDoBackend['despesas'];

/**
 * Sets up a device. If it gets the back-end of another device, both see the same plans, and
 * enviadas() counts the requests of both.
 */
async function preparar(comBackend?: Backend) {
  const backend = comBackend ?? (await backendDeTeste());
  const aparelho = await prepararPlanos(backend);
  const carregar = async (
    idPlano: number,
    bloc = aparelho.escopo.criar(SolicitarAutorizacaoOuPrestarContasBloc),
  ) => {
    // Sending an event gives no result to wait for, so the helper polls until the event is no
    // longer in progress. A bloc that is passed in gets loaded again instead of a new one.
    bloc.enviar({ caso: 'CarregarSolicitacaoEvent', idPlano });
    await vi.waitFor(() => expect(bloc.emCurso('CarregarSolicitacaoEvent')).toBe(false));
    return bloc;
  };
  const enviar = async (bloc: SolicitarAutorizacaoOuPrestarContasBloc) => {
    bloc.enviar({ caso: 'EnviarSolicitacaoEvent' });
    await vi.waitFor(() => expect(bloc.emCurso('EnviarSolicitacaoEvent')).toBe(false));
    return bloc.state.caso;
  };
  // Refused requests are counted too. Loading a plan is a GET and isn't, but sending offline
  // expenses is also a POST below /planos/.
  const enviadas = () =>
    backend.requests.filter(({ method, path }) => method === 'POST' && path.includes('/planos/'));
  return { ...aparelho, carregar, enviar, enviadas };
}

/**
 * Ids from the back-end's data. Where the tests below write 9 or 15, they mean these two.
 */
const CARLA = 9;
const HEITOR = 15;

/**
 * Picks the first approver of the first stage for each item, but under the given id, so that two
 * blocs can ask different people. Items without such an approver are skipped.
 */
const escolherOPrimeiro = (bloc: SolicitarAutorizacaoOuPrestarContasBloc, id = CARLA) => {
  for (const { item, fluxo } of bloc.state.itens) {
    const autorizador = fluxo.niveisDeFluxo[0]?.autorizadores[0]?.copyWith({ id });
    if (autorizador) bloc.enviar({ caso: 'SelecionarAutorizadorEvent', idItem: item.id, autorizador });
  }
};

test('items with a valid booking go to the chosen approver; after a refusal the choice stays, and the next attempt works', async () => {
  const { backend, ler, carregar, enviar, enviadas } = await preparar();
  const bloc = await carregar(RECIFE);
  // The second item is the hotel, which has no booking.
  expect(bloc.state.itens.map(({ semReservaValida }) => semReservaValida)).toEqual([false, true]);
  expect(podeEnviar(bloc.state)).toBe(false);
  // While podeEnviar is false, sending has no effect: the state stays as it was loaded, rather
  // than turning into a failure.
  expect(await enviar(bloc)).toBe('SolicitacaoCarregada');

  escolherOPrimeiro(bloc);
  const { status, message } = politicaBloqueada();
  // A failure that is registered without a count is used up by one request. That is why it is set
  // again for the second attempt, and why the third gets through.
  backend.fail(`POST /api/core.1/expense/planos/${RECIFE}/planejamento`, { status, body: { message } });
  expect(await enviar(bloc)).toBe('SolicitacaoFalhaAoEnviar');
  expect(bloc.state.motivo).toBe('falha_prestar_contas_autorizacao_politica_bloqueada');
  expect(podeEnviar(bloc.state)).toBe(true);
  // The first refusal was turned into a motive of its own. This one comes out as recusado, with
  // the words of the back-end in detalhe.
  const prazo = { message: 'O prazo terminou ontem.' };
  backend.fail(`POST /api/core.1/expense/planos/${RECIFE}/planejamento`, { status: 422, body: prazo });
  await enviar(bloc);
  expect(bloc.state).toMatchObject({ motivo: 'recusado', detalhe: prazo.message });

  expect(await enviar(bloc)).toBe('SolicitacaoEnviada');
  expect(bloc.state.motivo).toBeUndefined();
  // toMatchObject also compares the length of arrays, so this shows that the hotel was left out of
  // the request.
  expect(enviadas().at(-1)?.body).toMatchObject([{ item: { id: REFEICOES }, autorizadores: [{ id: 9 }] }]);
  const noAparelho = await ler(PlanoRepository).consultarPlanoPorId(RECIFE);
  expect(noAparelho.itemDoPlanoPorId(REFEICOES)?.status).toBe('Autorizacao');
  // Once the request has been accepted, sending again does nothing: two refused requests and an
  // accepted one make three.
  await enviar(bloc);
  expect(enviadas()).toHaveLength(3);
});

test('people who were asked before are asked again, unless somebody else is chosen', async () => {
  const { carregar, enviar, enviadas } = await preparar();
  const primeira = await carregar(RECIFE);
  escolherOPrimeiro(primeira);
  await enviar(primeira);

  const bloc = await carregar(RECIFE);
  // No approver is picked in this bloc: 9 comes from the first request. The list has exactly one
  // entry, so the hotel is no longer offered.
  expect(bloc.state.itens).toMatchObject([{ item: { id: REFEICOES }, autorizador: { id: 9 } }]);
  expect(await enviar(bloc)).toBe('SolicitacaoEnviada');
  // A reminder has its own route, and names the existing authorization instead of a person.
  expect(enviadas().at(-1)).toMatchObject({
    path: `/api/core.1/expense/planos/${RECIFE}/reenvionotificacoes`,
    body: [{ idItem: REFEICOES, idAutorizacao: expect.any(Number) }],
  });
});

test('an accepted request counts as sent, even if the plan can’t be fetched afterwards', async () => {
  const { backend, carregar, enviar, enviadas } = await preparar();
  const bloc = await carregar(RECIFE);
  escolherOPrimeiro(bloc);
  // The delay gives the test time to break the GET after the POST has left. The plan is also read
  // before sending, so a failure that was registered earlier could stop the request itself.
  backend.delay(`POST /api/core.1/expense/planos/${RECIFE}/planejamento`, 50);
  const envio = enviar(bloc);
  await vi.waitFor(() => expect(enviadas()).toHaveLength(1));
  // The failure lasts for five requests, so that trying again a few times doesn't help either.
  backend.fail(`GET /api/core.1/expense/planos/${RECIFE}`, { status: 500 }, 5);
  expect(await envio).toBe('SolicitacaoEnviada');
});

test.each([
  ['has arrived', true],
  ['must be sent again', false],
])(
  'accounts include what people have just typed, with its latest amount, also if it got no answer and %s',
  async (_, feito) => {
    // SILENCIO is shared with the code under test. The old value is kept and put back when the
    // test ends, even if it fails, so that other tests don't run with 300.
    const { rescaldo } = SILENCIO;
    SILENCIO.rescaldo = 300;
    onTestFinished(() => void Object.assign(SILENCIO, { rescaldo }));
    const { backend, ler, carregar } = await preparar();
    const offline = ler(DespesaOfflineRepository);
    const valorDe = (total: number) =>
      new ValorConvertido({ valorBase: total, total, totalConvertido: total });
    const data = DataHora.de(2025, 3, 5);
    const dados = { moeda: 'BRL', cambio: 1, formaDePagamento: 'Dinheiro', data, valor: valorDe(443.39) };
    const rota = `POST /api/core.1/expense/planos/${CURITIBA}/processadespesasoffline`;
    // A page of HTML with status 200 doesn't tell whether the expense was stored. In the first row
    // the back-end has stored it, in the second it hasn't.
    backend.fail(rota, { status: 200, body: '<html></html>', feito });
    const { idOffline = -1 } = await offline.salvarDespesaOffline({
      ...dados,
      idPlano: CURITIBA,
      nome: 'Café',
    });
    await expect(offline.sincronizar()).rejects.toThrow();
    // From here on the back-end may hold 443.39 while the device has 60. Loading must show 60 in
    // both rows.
    await offline.alterarDespesaOffline(idOffline, { valor: valorDe(60) });
    await offline.salvarDespesaOffline({ ...dados, idPlano: CURITIBA, nome: 'Chá' });
    const { itens } = (await carregar(CURITIBA)).state;
    // The plan has three expenses of its own, so the new ones are the last two.
    const totais = Object.fromEntries(itens.slice(-2).map(({ item }) => [item.nome, item.valor.total]));
    expect(totais).toEqual({ Café: 60, Chá: 443.39 });
  },
);

test('items that were sent from another phone, and are approved by now, don’t have to wait again', async () => {
  const { backend, carregar, enviar, enviadas } = await preparar();
  const bloc = await carregar(RECIFE);
  escolherOPrimeiro(bloc);
  // This is the back-end's own record. Changing it after loading leaves the bloc with an outdated
  // item, as if somebody had acted on another phone.
  const item = backend.dados
    .ler(planos)
    .get(RECIFE)
    ?.itensDePlanejamento.find(({ id }) => id === REFEICOES);
  if (!item) throw new Error('plan 131 has meals');
  item.status = 'Autorizado';
  expect(await enviar(bloc)).toBe('SolicitacaoEnviada');
  // The bloc notices before sending that the item is already approved. A request could have put it
  // back to waiting, which the next line rules out.
  expect(enviadas()).toEqual([]);
  expect(item.status).toBe('Autorizado');
});

test.each([
  ['planned items', RECIFE],
  ['accounts', CURITIBA],
])(
  'if the %s were sent from another phone, that counts as done only if the same person was asked',
  async (_, idPlano) => {
    const umAparelho = await preparar();
    const { carregar, enviar, enviadas } = await preparar(umAparelho.backend);
    const outro = await umAparelho.carregar(idPlano);
    // Both blocs load before the other phone sends, so neither knows of its request.
    const [comAMesma, bloc] = [await carregar(idPlano), await carregar(idPlano)];
    escolherOPrimeiro(outro, HEITOR);
    escolherOPrimeiro(comAMesma, HEITOR);
    escolherOPrimeiro(bloc);
    expect(await umAparelho.enviar(outro)).toBe('SolicitacaoEnviada');
    // The other phone has asked the same person, so the goal is reached and no second request is
    // needed.
    expect(await enviar(comAMesma)).toBe('SolicitacaoEnviada');
    await enviar(bloc);
    // This bloc wanted approver 9, but 15 was asked. That is a failure, and detalhe names the
    // person who was asked.
    expect(bloc.state).toMatchObject({ motivo: 'solicitacao_ja_enviada', detalhe: 'Heitor Vasconcelos' });
    expect(enviadas()).toHaveLength(1);
    // The bloc loads the plan again without being told to. The person who was really asked then
    // replaces the choice made here.
    await vi.waitFor(() => expect(bloc.state.caso).toBe('SolicitacaoCarregada'));
    expect(bloc.state.itens[0]?.autorizador?.id).toBe(HEITOR);
  },
);

test('if a request fails while another phone asks somebody else, it isn’t called a success', async () => {
  const umAparelho = await preparar();
  const { backend, carregar, enviar, enviadas } = await preparar(umAparelho.backend);
  const [outro, bloc] = [await umAparelho.carregar(RECIFE), await carregar(RECIFE)];
  escolherOPrimeiro(outro, HEITOR);
  escolherOPrimeiro(bloc);
  // Delay and failure meet in the same request: it stays open for 200 ms and then ends with 503.
  // The other phone sends only after this request was seen, so the failure is used up and its own
  // request works.
  backend.delay(`POST /api/core.1/expense/planos/${RECIFE}/planejamento`, 200);
  backend.fail(`POST /api/core.1/expense/planos/${RECIFE}/planejamento`, { status: 503 });
  const envio = enviar(bloc);
  await vi.waitFor(() => expect(enviadas()).toHaveLength(1));
  expect(await umAparelho.enviar(outro)).toBe('SolicitacaoEnviada');
  await envio;
  // After the 503 the item does wait for approval, but from 15 instead of 9. Its status alone
  // would wrongly look like a success.
  expect(bloc.state.motivo).toBe('solicitacao_ja_enviada');
});

// Each row changes the first of three expenses. The number says how many can still be sent: a
// deleted or refused one drops out, so 2 remain, while a changed one stays in the list.
test.each([
  ['deleted', (despesas: Despesas) => void despesas.shift(), 2],
  ['refused', ([despesa]: Despesas) => void Object.assign(despesa ?? {}, { status: 'Negado' }), 2],
  [
    'made more expensive',
    ([despesa]: Despesas) => void Object.assign(despesa?.valor ?? {}, { total: 999, totalConvertido: 999 }),
    3,
  ],
  [
    'said to be for something else',
    ([despesa]: Despesas) =>
      void Object.assign(despesa ?? {}, { tipo: { id: 114, nome: 'Papelaria', categoria: 'Escritorio' } }),
    3,
  ],
])(
  'if an expense was %s meanwhile, the accounts aren’t sent, and people see the current ones, with the approvers that they have chosen',
  async (_, mudar, restam) => {
    const { backend, carregar, enviar, enviadas } = await preparar();
    const bloc = await carregar(CURITIBA);
    escolherOPrimeiro(bloc);
    mudar(backend.dados.ler(planos).get(CURITIBA)?.despesas ?? []);
    await enviar(bloc);
    expect([bloc.state.motivo, enviadas()]).toEqual(['plano_mudou_antes_do_envio', []]);
    await vi.waitFor(() => expect(bloc.state.caso).toBe('SolicitacaoCarregada'));
    // The approvers survive the reload, which is why the next attempt succeeds without choosing
    // again.
    expect([bloc.state.itens.length, temEscolhas(bloc.state)]).toEqual([restam, true]);
    expect(await enviar(bloc)).toBe('SolicitacaoEnviada');
    expect(temEscolhas(bloc.state)).toBe(false);
  },
);

test('if an item was returned meanwhile, nothing is sent, and people get a message', async () => {
  const { backend, carregar, enviar, enviadas } = await preparar();
  const primeira = await carregar(CURITIBA);
  escolherOPrimeiro(primeira);
  await enviar(primeira);
  const bloc = await carregar(CURITIBA);
  // The bloc has loaded these expenses as waiting for approval, so it would send a reminder. With
  // the status Criado there is no longer anything to remind of, and the one request counted below
  // is that of the first bloc.
  for (const despesa of backend.dados.ler(planos).get(CURITIBA)?.despesas ?? []) despesa.status = 'Criado';
  await enviar(bloc);
  expect([bloc.state.motivo, enviadas().length]).toEqual(['plano_mudou_antes_do_envio', 1]);
});

/** Lets the next change of an expense reach the back-end only after a while. Resolves once it is on its way. */
const atrasarMudanca = () =>
  new Promise<void>((saiu) => {
    // Taken before the spy replaces it, so that the delayed call reaches the real method.
    const { enviarDespesa } = DespesasDataSource.prototype;
    // This has to be a function with its own this, because the real method needs the instance.
    // Only the next call is delayed; later ones go to the real method again.
    vi.spyOn(DespesasDataSource.prototype, 'enviarDespesa').mockImplementationOnce(async function (
      this: DespesasDataSource,
      ...pedido
    ) {
      // Resolving before the pause lets the test go on while the back-end still has the old
      // amount.
      saiu();
      await new Promise((passou) => setTimeout(passou, 100));
      return enviarDespesa.apply(this, pedido);
    });
  });

test.each([
  ['changed in its plan', false],
  ['changed on the device, after the answer to it was lost', true],
])('if an amount is still on its way, its expense isn’t sent with the old one: %s', async (_, noAparelho) => {
  const { backend, ler, carregar, enviar, enviadas } = await preparar();
  const offline = ler(DespesaOfflineRepository);
  const antes = new ValorConvertido({ valorBase: 5, total: 5, totalConvertido: 5 });
  const valor = new ValorConvertido({ valorBase: 9, total: 9, totalConvertido: 9 });
  const { idOffline = -1 } = await offline.salvarDespesaOffline({
    ...{ idPlano: CURITIBA, nome: 'Café', moeda: 'BRL', cambio: 1, formaDePagamento: 'Dinheiro' },
    ...{ valor: antes, data: DataHora.de(2025, 3, 5) },
  });
  // The back-end stores the expense, but the device never hears of it. Its next change therefore
  // concerns an expense that is already in the plan.
  if (noAparelho) backend.dropAfterStoring('POST /api/core.1/expense/planos/*/processadespesasoffline');
  // In the second row this fails because of the lost answer, which is intended here.
  await offline.sincronizar().catch(() => undefined);
  // The screen doesn't wait for ever until all is sent.
  vi.spyOn(ler(Carteiro), 'enviarSemFalta').mockResolvedValueOnce();
  const bloc = await carregar(CURITIBA);
  escolherOPrimeiro(bloc);
  const plano = await ler(PlanoRepository).consultarPlanoPorId(CURITIBA);
  const cafe = plano.despesas.find(({ nome }) => nome === 'Café');
  if (!cafe) throw new Error('A despesa não chegou');

  // The spy must be in place before the change starts, otherwise the change could arrive without a
  // delay.
  const aCaminho = atrasarMudanca();
  if (noAparelho) await offline.alterarDespesaOffline(idOffline, { valor });
  // The promise is kept and awaited only after the bloc has sent, because the change must still be
  // under way at that moment.
  const mudou = noAparelho
    ? offline.sincronizar()
    : ler(DespesaRepository).alterar(cafe, plano, () => ({ valor }), undefined);
  await aCaminho;
  await enviar(bloc);
  await mudou;
  expect(bloc.state.motivo).toBe('plano_mudou_antes_do_envio');
  // The offline expense itself went out with a POST too, so only the route for accounts is
  // checked.
  expect(enviadas().filter(({ path }) => path.endsWith('prestacaodecontas'))).toEqual([]);
  // Looks the expense up anew at each poll, since loading the plan again replaces the items. The
  // amount goes from 5 to 9.
  const noBloc = () => bloc.state.itens.find(({ item }) => item.id === cafe.id)?.item.valor.total;
  await vi.waitFor(() => expect(noBloc()).toBe(9));
});

test('if the plan was closed meanwhile, nothing is sent, and nothing can be', async () => {
  const { backend, carregar, enviar, enviadas } = await preparar();
  const bloc = await carregar(CURITIBA);
  escolherOPrimeiro(bloc);
  Object.assign(backend.dados.ler(planos).get(CURITIBA) ?? {}, { status: 'Fechado' });
  await enviar(bloc);
  expect([bloc.state.motivo, enviadas()]).toEqual(['plano_mudou_antes_do_envio', []]);
  // An empty array matches only an empty one here. Without items podeEnviar is false, so no
  // further attempt is possible.
  await vi.waitFor(() => expect(bloc.state).toMatchObject({ caso: 'SolicitacaoCarregada', itens: [] }));
});

test('without an answer it is unknown whether the approvers were reminded; after a refusal it isn’t', async () => {
  const { backend, carregar, enviar } = await preparar();
  const primeira = await carregar(RECIFE);
  escolherOPrimeiro(primeira);
  await enviar(primeira);
  const bloc = await carregar(RECIFE);
  // The reminder is carried out, but its answer gets lost. Where the same happens to a first
  // request, as in the next test, it counts as sent; here the result stays open as sem_resposta.
  backend.dropAfterStoring(`POST /api/core.1/expense/planos/${RECIFE}/reenvionotificacoes`);
  expect([await enviar(bloc), bloc.state.motivo]).toEqual(['SolicitacaoFalhaAoEnviar', 'sem_resposta']);
  const { status, message } = politicaBloqueada();
  backend.fail(`POST /api/core.1/expense/planos/${RECIFE}/reenvionotificacoes`, {
    status,
    body: { message },
  });
  await enviar(bloc);
  expect(bloc.state.motivo).toBe('falha_prestar_contas_autorizacao_politica_bloqueada');
  expect(await enviar(bloc)).toBe('SolicitacaoEnviada');
});

test.each([
  ['planned items', RECIFE, 'planejamento'],
  ['accounts', CURITIBA, 'prestacaodecontas'],
])('%s count as sent, even if the answer was lost', async (_, idPlano, rota) => {
  const { backend, carregar, enviar, enviadas } = await preparar();
  const bloc = await carregar(idPlano);
  escolherOPrimeiro(bloc);
  // This request fails and the plan doesn't show it as done, so it is a failure.
  backend.fail(`POST /api/core.1/expense/planos/${idPlano}/${rota}`, { status: 503 });
  expect(await enviar(bloc)).toBe('SolicitacaoFalhaAoEnviar');
  // Now the back-end has stored the request before the answer is lost. It counts as sent, without
  // a third request.
  backend.dropAfterStoring(`POST /api/core.1/expense/planos/${idPlano}/${rota}`);
  expect(await enviar(bloc)).toBe('SolicitacaoEnviada');
  expect(enviadas()).toHaveLength(2);
});

test('a double tap sends the expenses once, and choosing somebody else meanwhile changes nothing', async () => {
  const { backend, ler, carregar, enviar, enviadas } = await preparar();
  const bloc = await carregar(CURITIBA);
  escolherOPrimeiro(bloc);
  const { itens } = bloc.state;
  // Keeps the request open, so that the choice and the second tap below both fall into the time of
  // sending.
  backend.delay(`POST /api/core.1/expense/planos/${CURITIBA}/prestacaodecontas`, 100);
  const envio = enviar(bloc);
  const autorizador = itens[0]?.autorizador?.copyWith({ id: 15 });
  if (autorizador) bloc.enviar({ caso: 'SelecionarAutorizadorEvent', idItem: 1001, autorizador });
  expect(bloc.state.caso).toBe('SolicitacaoEnviando');
  bloc.enviar({ caso: 'EnviarSolicitacaoEvent' });
  expect(await envio).toBe('SolicitacaoEnviada');
  expect(enviadas()).toHaveLength(1);
  // The items are the same as before sending, so the late choice was dropped.
  expect(bloc.state.itens).toEqual(itens);
  const { despesas } = await ler(PlanoRepository).consultarPlanoPorId(CURITIBA);
  // The set has a single value only if all expenses have this status; an empty list would fail as
  // well.
  expect(new Set(despesas.map(({ status }) => status))).toEqual(new Set(['Autorizacao']));
});

test('people who leave and come back during the request wait for its end', async () => {
  const { backend, carregar, enviar, enviadas } = await preparar();
  const bloc = await carregar(RECIFE);
  escolherOPrimeiro(bloc);
  backend.delay(`POST /api/core.1/expense/planos/${RECIFE}/planejamento`, 200);
  void enviar(bloc);
  await vi.waitFor(() => expect(enviadas()).toHaveLength(1));
  // Closing the bloc doesn't cancel the request, which is still open for most of its 200 ms.
  bloc.fechar();
  const antes = backend.requests.length;
  const outro = carregar(RECIFE);
  await new Promise((pronto) => setTimeout(pronto, 100));
  // After 100 ms the new bloc hasn't asked for the plan yet. Had it done so, it might have got the
  // state from before the request; ehReenvio below shows that it got the one after it.
  expect(backend.requests).toHaveLength(antes);
  expect((await outro).state.plano?.ehReenvio).toBe(true);
});

test('people who leave while the plan is loaded and come back don’t wait for the old answer', async () => {
  const { backend, escopo, carregar } = await preparar();
  const rota = `/api/core.1/expense/planos/${RECIFE}`;
  // This answer is held back and the test never releases it, so the second bloc can load only with
  // a request of its own.
  backend.hold(`GET ${rota}`);
  // The helper carregar would wait for the end of loading, which doesn't come here, so the event
  // is sent by hand.
  const bloc = escopo.criar(SolicitarAutorizacaoOuPrestarContasBloc);
  bloc.enviar({ caso: 'CarregarSolicitacaoEvent', idPlano: RECIFE });
  await vi.waitFor(() => expect(backend.requests.at(-1)?.path).toBe(rota));
  bloc.fechar();
  expect((await carregar(RECIFE)).state.caso).toBe('SolicitacaoCarregada');
});

test('people who have left during the request hear that it has failed', async () => {
  const { backend, ler, carregar, enviar } = await preparar();
  const bloc = await carregar(RECIFE);
  escolherOPrimeiro(bloc);
  const falhasTardias = vi.fn();
  ler(PlanoRepository).falhasTardias.ouvir(falhasTardias);
  const ENVIO = `POST /api/core.1/expense/planos/${RECIFE}/planejamento`;
  // One failure is for the attempt with an open bloc, the other for the one that is closed
  // meanwhile.
  backend.fail(ENVIO, { status: 500 }, 2);
  await enviar(bloc);
  // As long as the bloc is open, its state tells of the failure, and nothing is reported here.
  expect(falhasTardias).not.toHaveBeenCalled();
  void enviar(bloc);
  bloc.fechar();
  await vi.waitFor(() => expect(falhasTardias).toHaveBeenCalledOnce());
  expect(falhasTardias.mock.lastCall?.[0]).toMatchObject({ idPlano: RECIFE });
});

test('offline nothing is sent; the next attempt loads the plan', async () => {
  const { backend, mudarRede, carregar, enviar } = await preparar();
  mudarRede('nenhuma');
  const antes = backend.requests.length;
  const bloc = await carregar(RECIFE);
  // The number of requests hasn't changed: without a network, loading doesn't even try.
  expect([bloc.state.caso, backend.requests.length]).toEqual(['SolicitacaoSemConexao', antes]);
  mudarRede('wifi');
  // Passes the same bloc, to show that it recovers from SolicitacaoSemConexao.
  await carregar(RECIFE, bloc);
  escolherOPrimeiro(bloc);
  mudarRede('nenhuma');
  expect(await enviar(bloc)).toBe('SolicitacaoEnvioSemConexao');
  // The chosen approvers are still there, so people can try again once they are online.
  expect(podeEnviar(bloc.state)).toBe(true);
});

test('for what the app can’t request, people are led to the web application', async () => {
  const { backend, carregar } = await preparar();
  const paralelo = backend.dados.ler(planos).get(CURITIBA);
  if (paralelo) paralelo.modoFluxoAutorizacao = 'Paralela';
  expect((await carregar(CURITIBA)).state.paginaWeb).toBe(`expense.1/#/plano/${CURITIBA}/prestacaodecontas`);

  // Nobody else can approve it, so people couldn't choose anybody here.
  const carla = pessoaPorId(backend.dados)(CARLA);
  const { expense } = carla;
  // Taken away and then given back, to show that paginaWeb depends on this and goes away with the
  // cause.
  carla.expense = { financeiro: false };
  expect((await carregar(RECIFE)).state.paginaWeb).toBeDefined();
  carla.expense = expense;
  expect((await carregar(RECIFE)).state.paginaWeb).toBeUndefined();

  const { engenharia } = backend.dados.ler(empresas);
  Object.assign(engenharia.parametros, { usaProjeto: true, projetoObrigatorio: 'TRUE' });
  // No items are offered next to the link. For planned items it leads to another page than for
  // accounts.
  expect((await carregar(RECIFE)).state).toMatchObject({
    itens: [],
    paginaWeb: `expense.1/#/plano/${RECIFE}/solicitacaodeautorizacao`,
  });
});

/**
 * Builds a flow with one stage and no approvers, so the two flags alone decide whether somebody
 * must be chosen.
 */
const fluxo = (notificaTodosAutorizadoresDoNivel: boolean, autorizacaoAutomatica = false) =>
  new FluxoDeAutorizacao({
    modoFluxoAutorizacao: 'MapaDeAutorizacao',
    autorizacaoAutomatica,
    niveisDeFluxo: [{ nivel: 1, notificaTodosAutorizadoresDoNivel, autorizadores: [] }],
  } as never);

test.each([
  ['there are no items', [], false],
  ['an approver is missing', [{ fluxo: fluxo(false) }], false],
  ['an item is approved automatically', [{ fluxo: fluxo(false, true) }], true],
  ['all approvers are notified', [{ fluxo: fluxo(true) }], true],
  [
    'all approvers are notified, but the item has no valid booking',
    [{ fluxo: fluxo(true), semReservaValida: true }],
    false,
  ],
])('when %s, the request can be sent: %#', (_, itens, esperado) => {
  // The rows leave out the item itself and its approver, hence the cast. Only the flow and the
  // booking flag can make a difference.
  const state = { caso: 'SolicitacaoCarregada', itens: itens as unknown as ItemDaSolicitacao[] } as const;
  expect(podeEnviar(state)).toBe(esperado);
});
