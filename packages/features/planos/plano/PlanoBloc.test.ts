/*
 * Runs the bloc of a single plan against a test back-end. `preparar` sets up a device that has
 * stored the plan and a bloc that has not opened it yet; `comPlano` goes on until the plan is open
 * and complete. Tests send events, mostly through `apos`, and then compare the state, the
 * requests, and what the back-end or the device has kept. Trouble at the back-end has to be
 * arranged before the event that is to meet it. Each test prepares a back-end of its own, so none
 * depends on another.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { SemEspacoException } from '#/base/falhas';
import { translate } from '#/core/i18n/traducoes';
import { JustificativaDigitadaStore, PlanoStore } from '#/core/store/caixas';
import { JustificativasRepository } from '#/features/planos/dados/JustificativasRepository';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { mesmaPolitica, politicasDasReservas } from '#/features/planos/dados/politicasDasReservas';
import { ANA, prepararPlanos } from '#/features/planos/testes/prepararPlanos';
import { Justificativa, type PoliticaAplicada } from '#/models/politicas';
import { UsuarioExpense } from '#/models/usuarios';
import { camposExtras } from '../../../../backend/dados/consultas';
import { planos as planosDoBackend } from '../../../../backend/dados/planos';
import { backendDeTeste } from '../../../../backend/testes/cliente';
import { criarPlanoBloc } from './criarPlanoBloc';
import { justificativasPara } from './justificativas';
import type { PlanoBloc, PlanoEvent } from './PlanoBloc';
import type { PlanoAberto, PlanoState } from './PlanoState';

/** A plan with expenses, a booking that was too expensive, and policies that are blocked or need a justification. */
const MACAE = 142;
/**
 * Routes consist of a method, a space and a path. `PLANO.slice(4)` cuts off 'GET ', which leaves
 * the path for comparing it with a request or for building a POST or DELETE route.
 */
const PLANO = `GET /api/core.1/expense/planos/${MACAE}`;

/**
 * No event has been sent to the bloc when this returns, so a test can still cut the network or
 * change the back-end before the plan is opened. `momentos` collects the case of each state from
 * here on, and `enviadas` counts the requests of one method since the beginning, including those
 * of the preparation. Tests therefore compare it with an earlier count or look at methods that the
 * preparation doesn't use.
 */
async function preparar(usuario = 'ana', semViagem = false) {
  const backend = await backendDeTeste();
  const aparelho = await prepararPlanos(backend, usuario);
  const { ler } = aparelho;
  const planos = ler(PlanoRepository);
  await planos.sincronizar(ANA);
  // With a trip, it couldn't be cancelled.
  const noBackend = backend.dados.ler(planosDoBackend).get(MACAE);
  if (semViagem && noBackend) noBackend.servicos = [];
  // This comes after the services were removed at the back-end, so that the stored plan has none
  // either.
  await planos.sincronizarPlanoPorId(MACAE);
  const atualizar = vi.fn();
  // This `ouvir` ignores its listener and returns a function that does nothing, so no news reaches
  // the bloc this way.
  const bloc = criarPlanoBloc(ler, { atualizar, ouvir: () => () => undefined });
  const momentos: string[] = [];
  bloc.ouvir(({ caso }) => momentos.push(caso));
  const enviadas = (metodo: string) => backend.requests.filter(({ method }) => method === metodo).length;
  return { ...aparelho, planos, bloc, momentos, atualizar, enviadas };
}

/** Sends an event, or does something else, and waits until the state has this case. */
function apos(
  bloc: PlanoBloc,
  evento: PlanoEvent | (() => void),
  caso: PlanoState['caso'],
): Promise<PlanoAberto> {
  // The listener has to be there before the event is sent: some states change while `enviar` is
  // still running, and such a state would be missed. If the case never comes, the promise stays
  // open and the test ends by its time limit.
  return new Promise((pronto) => {
    const parar = bloc.ouvir((state) => {
      if (state.caso !== caso) return;
      // The first match ends the listening. The promise gives that very state, even if newer ones
      // have followed by the time it resolves; tests that need the newest read it from the bloc.
      parar();
      // Wait a moment longer, until the handler has ended, too.
      setTimeout(() => pronto(state as PlanoAberto));
    });
    if (typeof evento === 'function') evento();
    else bloc.enviar(evento);
  });
}

/** Ana, who may cancel plans. */
const usuario = UsuarioExpense.fromJson({
  id: ANA,
  nome: 'Ana',
  excluiPlano: true,
  expense: { financeiro: true },
});
const carregar = { caso: 'CarregarPlanoEvent', idPlano: MACAE } as const;
const sincronizar = { caso: 'SincronizarPlanoEvent' } as const;

/**
 * The cast holds only once a plan is open. Before that there may be no plan, which is why a test
 * that looks earlier reads `plano?`.
 */
const aberto = ({ state }: PlanoBloc) => state as PlanoAberto;
/** Opens a plan that isn't stored, and waits for all that completes it: otherwise that would come in between later. */
async function comPlano(usuario?: string, semViagem?: boolean) {
  const partes = await preparar(usuario, semViagem);
  const { plano, justificativas } = await apos(partes.bloc, carregar, 'PlanoCarregado');
  // The first state with the plan has neither additional fields nor justifications. This makes
  // sure that the wait below really sees them arrive.
  expect([plano.camposExtras, justificativas]).toEqual([[], []]);
  await vi.waitFor(() => {
    const { plano, justificativas } = aberto(partes.bloc);
    // Both lists must have been filled: lengths such as 3 and 0 still contain a 0, so the wait
    // goes on.
    expect([plano.camposExtras.length, justificativas.length]).not.toContain(0);
    expect(partes.bloc.emCurso('SincronizarPlanoEvent')).toBe(false);
  });
  // A little later, so that it can be fetched again.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 10_000 });
  // Only `Date` is faked, so `setTimeout` and with it `apos` work as usual. The real clock has to
  // come back after the test, or the next one would start in the future.
  onTestFinished(() => void vi.useRealTimers());
  // Forgets what opening the plan has caused, so that tests count only what they bring about
  // themselves.
  partes.momentos.length = 0;
  partes.atualizar.mockClear();
  return partes;
}
/**
 * Finds violated policies of the plan itself; those of its bookings come from
 * `politicasDasReservas`. An unlocked policy is still found here, because unlocking fills in
 * `desbloqueadoPor` and leaves the status as it is.
 */
const violadas = ({ plano }: PlanoAberto, tratamento: string) =>
  plano.politicas.filter((politica) => politica.status === 'Violada' && politica.tratamento === tratamento);

test('a stored plan opens at once; the justifications come from the back-end later', async () => {
  const { backend, bloc, mudarRede } = await preparar();
  mudarRede('nenhuma');
  const antes = backend.requests.length;
  const state = await apos(bloc, carregar, 'PlanoCarregado');
  // The number of requests hasn't grown, so the plan came from the device.
  expect(backend.requests).toHaveLength(antes);
  const [menorTarifa] = politicasDasReservas(state.plano);
  expect(menorTarifa && justificativasPara(state, menorTarifa)).toEqual([]);
  expect(state.justificativas).toEqual([]);

  mudarRede('wifi');
  // No event is sent here: the return of the network is enough to make the bloc fetch the plan.
  await vi.waitFor(() => expect(bloc.state.caso).toBe('PlanoSincronizado'));
  const oferecidas = menorTarifa && justificativasPara(aberto(bloc), menorTarifa).map(({ id }) => id);
  expect(oferecidas).toEqual([171, 172, 173]);
  expect(aberto(bloc).justificativas.length).toBeGreaterThan(0);
});

test('people who open a plan or come back to it see its present state; offline they get no message', async () => {
  const { backend, bloc, momentos, mudarRede, voltarDepois } = await preparar();
  const decidir = async (status: string, abrir: () => void) => {
    // Changes the expense directly at the back-end, so neither the device nor the bloc knows of it
    // until `abrir` makes them fetch the plan.
    const despesa = backend.dados.ler(planosDoBackend).get(MACAE)?.despesas[0];
    Object.assign(despesa ?? {}, { status });
    abrir();
    await vi.waitFor(() => {
      expect(aberto(bloc).plano?.despesas[0]?.status).toBe(status);
      // Without waiting for both events, the fetch of one round could run on into the next and
      // deliver the status for the wrong reason.
      expect(bloc.emCurso('CompletarPlanoEvent', 'SincronizarPlanoEvent')).toBe(false);
    });
  };
  await decidir('Autorizado', () => bloc.enviar(carregar));
  await decidir('Pago', voltarDepois);

  mudarRede('nenhuma');
  momentos.length = 0;
  voltarDepois();
  // That nothing happens can't be waited for, so the test leaves 20 ms in which a wrong state
  // could show up.
  await new Promise((pronto) => setTimeout(pronto, 20));
  expect(momentos).toEqual([]);
});

test('if a request for justifications or additional fields is refused, the plan stays as it is', async () => {
  const { backend, bloc, momentos } = await preparar();
  // The failures are arranged for several requests, so that trying again doesn't succeed
  // unnoticed. One route answers with an error, the other with status 200 and a body that isn't a
  // list; the plan has to survive both.
  backend.fail('GET /api/core.1/travel/justificativas', { status: 500, body: '<html>' }, 9);
  backend.fail('GET /api/core.1/expense/camposextras', { status: 200, body: {} }, 9);
  await apos(bloc, carregar, 'PlanoCarregado');
  await apos(bloc, sincronizar, 'PlanoSincronizado');
  expect(momentos).not.toContain('PlanoFalhaAoCarregar');
});

test('an additional field stays filled in if its company’s empty ones come later', async () => {
  const { backend, bloc } = await preparar();
  const macae = backend.dados.ler(planosDoBackend).get(MACAE);
  // Picks a field that belongs to the plan's own company, since the two can meet only if the plan
  // holds the same id as the company's list.
  const campo = backend.dados.ler(camposExtras).find(({ idEmpresa }) => idEmpresa === macae?.empresa?.id);
  if (!macae || !campo) return expect.fail();
  macae.camposExtras = [
    {
      valor: { id: campo.id, nome: 'Frente' },
      itens: [{ valor: { nome: 'Escritório' } }],
      obrigatorio: false,
    },
  ];
  // Holds the company's empty fields back for 200 ms, so that they arrive when the plan with its
  // filled-in field is already open.
  backend.delay('GET /api/core.1/expense/camposextras', 200);
  await apos(bloc, carregar, 'PlanoCarregado');
  await vi.waitFor(() => expect(bloc.emCurso('CompletarPlanoEvent', 'SincronizarPlanoEvent')).toBe(false));
  // One field with one item: the late one has neither been added as a second field nor replaced
  // the first by an empty one.
  expect(aberto(bloc).plano.camposExtras.map(({ itens }) => itens.length)).toEqual([1]);
});

test('a plan whose trip has no type can be opened; there are no justifications for its policies', async () => {
  const { backend, bloc, planos } = await preparar();
  for (const { servico } of backend.dados.ler(planosDoBackend).get(MACAE)?.itensDePlanejamento ?? []) {
    if (servico) servico.tipo = undefined;
  }
  await planos.sincronizarPlanoPorId(MACAE);
  await apos(bloc, carregar, 'PlanoCarregado');
  const { plano, justificativasDasReservas } = await apos(bloc, sincronizar, 'PlanoSincronizado');
  // The policy of the booking is still found, 1 in number, while the map of justifications has 0
  // entries.
  expect([politicasDasReservas(plano).length, justificativasDasReservas.size]).toEqual([1, 0]);
});

test('a plan that couldn’t be loaded opens once there is a connection', async () => {
  const { backend, bloc, mudarRede } = await preparar();
  mudarRede('nenhuma');
  await apos(bloc, { ...carregar, idPlano: 1 }, 'PlanoFalhaAoCarregar');
  const planosDele = backend.dados.ler(planosDoBackend);
  const macae = planosDele.get(MACAE);
  // Plan 1 comes into being only after the first attempt has failed, as a copy under another id.
  // Nothing but the new connection makes the bloc try again.
  if (macae) planosDele.set(1, { ...macae, id: 1 });
  mudarRede('wifi');
  await vi.waitFor(() => expect(bloc.state.plano?.id).toBe(1));
});

test('if a plan can’t be read, people see a message', async () => {
  const { backend, bloc } = await preparar();
  // The request itself succeeds with status 200, but brings a list instead of a plan, so it is the
  // reading that fails.
  backend.fail('GET /api/core.1/expense/planos/1', { status: 200, body: [] });
  await apos(bloc, { ...carregar, idPlano: 1 }, 'PlanoFalhaAoCarregar');
});

// Each row names the event, the state while it runs, the states after success and failure, and the
// status that the plan has in the end.
test.each([
  ['FecharPlanoEvent', 'PlanoFechando', 'PlanoFechado', 'PlanoFalhaAoFechar', 'Fechado'],
  ['ReabrirPlanoEvent', 'PlanoReabrindo', 'PlanoReaberto', 'PlanoFalhaAoReabrir', 'Aberto'],
] as const)('%s', async (tipo, fazendo, feito, falha, status) => {
  const { backend, bloc, planos, momentos, mudarRede, enviadas } = await comPlano();
  // Only a closed plan can be reopened, so the second row closes it first. `antes` is read after
  // that, and thus holds the status from which each row starts.
  if (status === 'Aberto') await apos(bloc, { caso: 'FecharPlanoEvent' }, 'PlanoFechado');
  const antes = aberto(bloc).plano;
  mudarRede('nenhuma');
  const posts = enviadas('POST');
  await apos(bloc, { caso: tipo }, 'PlanoSemConexao');
  // Even offline the state first says that the action has begun, and only then that there is no
  // connection. The plan isn't sent later by itself either: no POST has been added.
  expect(momentos.slice(-2)).toEqual([fazendo, 'PlanoSemConexao']);
  expect(enviadas('POST')).toBe(posts);

  mudarRede('wifi');
  // The return of the network starts a synchronisation. Waiting for its end keeps its states apart
  // from those of the action that follows.
  await vi.waitFor(() => expect(bloc.state.caso).toBe('PlanoSincronizado'));
  const rota = `POST /api/core.1/expense/planos/${MACAE}/status`;
  // The failure is arranged for one request, so the first attempt below fails and the second one
  // succeeds.
  backend.fail(rota, { status: 500, body: '<html>' });
  const depoisDaFalha = await apos(bloc, { caso: tipo }, falha);
  expect(depoisDaFalha.plano.status).toBe(antes.status);

  const { plano } = await apos(bloc, { caso: tipo }, feito);
  expect(plano.status).toBe(status);
  expect(backend.requests.findLast(({ method }) => method === 'POST')?.body).toEqual({
    idPlano: MACAE,
    status,
  });
  // The new status must also have reached the device, not just the state of the bloc.
  expect((await planos.consultarTodos()).find(({ id }) => id === MACAE)?.status).toBe(status);
  // Guards the test itself: if the status had been the same from the start, the comparisons above
  // would prove nothing.
  expect(antes.status).not.toBe(status);
});

// In the second and third row it is the fetching of the plan that fails, not a DELETE. Both
// actions look at the back-end's plan first, and without it they don't go on to delete anything.
test.each([
  ['a refused closing', `POST ${PLANO.slice(4)}/status`, 422, undefined, 'fechar_plano_falha'],
  ['a cancelling that wasn’t tried', PLANO, 503, undefined, 'cancelar_plano_falha'],
  ['an expense that wasn’t deleted', PLANO, 503, 'Jantar da equipe', 'falha_excluir_despesa'],
] as const)(
  'people who have left a plan hear of %s, and what it was',
  async (_, rota, status, titulo, texto) => {
    const { backend, bloc, planos } = await comPlano('ana', true);
    // The rows without a title find no expense here; for them `texto` decides below which event is
    // sent.
    const despesa = aberto(bloc).despesas.find(({ nome }) => nome === titulo);
    const falhasTardias = vi.fn();
    planos.falhasTardias.ouvir(falhasTardias);
    backend.fail(rota, { status });
    if (despesa) bloc.enviar({ caso: 'ExcluirDespesaDoPlanoEvent', despesa });
    else if (texto === 'fechar_plano_falha') bloc.enviar({ caso: 'FecharPlanoEvent' });
    else bloc.enviar({ caso: 'CancelarPlanoEvent', usuario });
    // Closed right after sending: the action still goes on, but no screen is left to show its
    // failure. `falhasTardias` has to carry the message then, with enough in it to tell which plan
    // and which expense it is about.
    bloc.fechar();
    await vi.waitFor(() => expect(falhasTardias).toHaveBeenCalledOnce());
    expect(falhasTardias.mock.lastCall?.[0]).toEqual({ idPlano: MACAE, titulo, texto: translate(texto) });
  },
);

test('people read why the back-end refuses to close a plan, also if they have left it', async () => {
  const { backend, bloc, planos } = await comPlano();
  const falhasTardias = vi.fn();
  planos.falhasTardias.ouvir(falhasTardias);
  const recusa = 'O plano tem despesas em autorização.';
  // The refusal is arranged twice: once for the closing whose result people wait for, once for the
  // one they leave behind.
  backend.fail(`POST ${PLANO.slice(4)}/status`, { status: 422, body: { message: recusa } }, 2);
  const state = await apos(bloc, { caso: 'FecharPlanoEvent' }, 'PlanoFalhaAoFechar');
  expect(state).toMatchObject({ motivo: 'recusado', recusa });
  bloc.enviar({ caso: 'FecharPlanoEvent' });
  bloc.fechar();
  await vi.waitFor(() => expect(falhasTardias).toHaveBeenCalledTimes(2));
  expect(falhasTardias.mock.lastCall?.[0].texto).toBe(`Não conseguimos enviar: ${recusa}`);
});

test('a plan is closed or cancelled also when the answer got lost; if that can’t be checked, nobody knows', async () => {
  const { backend, bloc } = await comPlano('ana', true);
  // Puts the plan's path in place of '…', so that 'POST …/status' becomes 'POST
  // /api/core.1/expense/planos/142/status'. The back-end carries the request out, and only its
  // answer is lost.
  const perderResposta = (rota: string) =>
    backend.dropAfterStoring(rota.replace('…', `/api/core.1/expense/planos/${MACAE}`));
  perderResposta('POST …/status');
  // No answer arrived, yet the plan can still be fetched and turns out to be closed, so this
  // counts as success.
  await apos(bloc, { caso: 'FecharPlanoEvent' }, 'PlanoFechado');
  perderResposta('POST …/status');
  // Now fetching the plan fails, too. Whether it was reopened can't be found out, and the reason
  // has to say so rather than claim a refusal.
  backend.fail(PLANO, { status: 503 }, 3);
  const { motivo } = await apos(bloc, { caso: 'ReabrirPlanoEvent' }, 'PlanoFalhaAoReabrir');
  expect(motivo).toBe('sem_resposta');
  // As soon as a fetch succeeds again, the plan shows that it had been reopened after all.
  await vi.waitFor(() => expect(aberto(bloc).plano.status).toBe('Aberto'));
  backend.delay(`DELETE ${PLANO.slice(4)}`, 50);
  perderResposta('DELETE …');
  const cancelar = () => apos(bloc, { caso: 'CancelarPlanoEvent', usuario }, 'PlanoFalhaAoCancelar');
  const cancelado = cancelar();
  // Fetching may fail only from the moment when the plan is gone from the back-end. If it failed
  // earlier, cancelling would stop at its first look at the plan, and no DELETE would be sent.
  await vi.waitFor(() => expect(backend.dados.ler(planosDoBackend).has(MACAE)).toBe(false));
  backend.fail(PLANO, { status: 503 }, 6);
  expect((await cancelado).motivo).toBe('sem_resposta');
  expect((await cancelar()).motivo).toBe('sem_resposta');
  await vi.waitFor(() => expect(bloc.emCurso('SincronizarPlanoEvent')).toBe(false));
  // With the plan's route answering again, the bloc learns that the plan doesn't exist, which is
  // what people wanted: it counts as cancelled.
  await apos(bloc, { caso: 'CancelarPlanoEvent', usuario }, 'PlanoCancelado');
});

test('what the back-end has accepted counts, even if the phone is full', async () => {
  const { bloc, ler } = await comPlano('ana', true);
  const { despesas } = aberto(bloc);
  const [despesa] = despesas;
  if (!despesa) throw new Error('falta a despesa');
  // From here on the device can neither store nor delete a plan. The four actions below have to
  // succeed because the back-end has accepted them, not because of what the device keeps.
  for (const guardar of ['put', 'excluirPorChave'] as const) {
    vi.spyOn(ler(PlanoStore), guardar).mockRejectedValue(new SemEspacoException());
  }
  vi.spyOn(ler(JustificativaDigitadaStore), 'save').mockRejectedValue(new SemEspacoException());
  const [politica] = violadas(aberto(bloc), 'Justifica');
  if (!politica) throw new Error('falta a política');
  const justificativa = new Justificativa({ descricao: 'Era urgente', isDigitada: true });
  await apos(bloc, { caso: 'JustificarPoliticaEvent', politica, justificativa }, 'PlanoPoliticaJustificada');
  await apos(bloc, { caso: 'ExcluirDespesaDoPlanoEvent', despesa }, 'PlanoDespesaExcluida');
  const { plano } = await apos(bloc, { caso: 'FecharPlanoEvent' }, 'PlanoFechado');
  expect(plano.status).toBe('Fechado');
  await apos(bloc, { caso: 'CancelarPlanoEvent', usuario }, 'PlanoCancelado');
});

test('an answer that is older than a change doesn’t undo it', async () => {
  const { backend, bloc } = await comPlano();
  const consultas = () => backend.requests.filter(({ path }) => path === PLANO.slice(4)).length;
  const antes = consultas();
  backend.delay(PLANO, 60);
  bloc.enviar(sincronizar);
  // The request must have reached the back-end before the plan is closed. Otherwise its answer
  // wouldn't be older than the change, and the test would pass without showing anything.
  await vi.waitFor(() => expect(consultas()).toBe(antes + 1));
  await apos(bloc, { caso: 'FecharPlanoEvent' }, 'PlanoFechado');
  await vi.waitFor(() => expect(bloc.state.caso).toBe('PlanoSincronizado'));
  expect(aberto(bloc).plano.status).toBe('Fechado');
});

test('changes don’t wait for a refresh that gets no answer', async () => {
  const { backend, bloc } = await comPlano();
  const [despesa] = aberto(bloc).despesas;
  if (!despesa) throw new Error('falta a despesa');
  // The fetch of the plan gets no answer at all, so whatever waited for it would wait until the
  // test's time limit.
  backend.hold(PLANO);
  const antes = backend.requests.length;
  bloc.enviar(sincronizar);
  await vi.waitFor(() =>
    expect(backend.requests.slice(antes).some(({ path }) => PLANO.endsWith(path))).toBe(true),
  );
  await apos(bloc, { caso: 'ExcluirDespesaDoPlanoEvent', despesa }, 'PlanoDespesaExcluida');
  await apos(bloc, { caso: 'FecharPlanoEvent' }, 'PlanoFechado');
  // The refresh is still under way, which proves that neither the deletion nor the closing has
  // waited for it.
  expect(bloc.emCurso('SincronizarPlanoEvent')).toBe(true);
});

// `lenta` is the route that answers 300 ms late, and `primeiro` tells which event goes first: the
// refresh in the first row, the cancelling in the second.
test.each([
  ['was answered before', PLANO, 'PlanoSincronizando'],
  ['finds it gone', `DELETE ${PLANO.slice(4)}`, 'PlanoCancelando'],
] as const)('a refresh that %s while people cancel the plan changes nothing', async (_, lenta, primeiro) => {
  const { backend, bloc, planos, momentos } = await comPlano('ana', true);
  backend.delay(lenta, 300);
  // Begins to wait before either event is sent, with a function that does nothing, so the state is
  // caught in both orders.
  const cancelado = apos(bloc, () => undefined, 'PlanoCancelado');
  const cancelar = { caso: 'CancelarPlanoEvent', usuario } as const;
  bloc.enviar(primeiro === 'PlanoCancelando' ? cancelar : sincronizar);
  // After 100 of the 300 ms the first event is still waiting for its answer, so the second one
  // overlaps with it.
  await new Promise((pronto) => setTimeout(pronto, 100));
  bloc.enviar(primeiro === 'PlanoCancelando' ? sincronizar : cancelar);
  await cancelado;
  await vi.waitFor(() => expect(bloc.emCurso('SincronizarPlanoEvent')).toBe(false));
  expect(aberto(bloc)).toMatchObject({ cancelado: true, plano: { status: 'Fechado' } });
  // A plan that a refresh finds gone would otherwise be reported as no longer existing. Here
  // people have cancelled it themselves, so that would be the wrong message.
  expect(momentos).not.toContain('PlanoInexistente');
  // The refresh must not have stored the plan again after the cancelling removed it from the
  // device.
  expect(await planos.consultarGuardados([MACAE])).toEqual([]);
});

test('it doesn’t undo a change by another screen either', async () => {
  const { backend, bloc, planos } = await comPlano();
  const [modelo] = aberto(bloc).despesas;
  if (!modelo) throw new Error('falta a despesa');
  const consultas = () => backend.requests.filter(({ path }) => path === PLANO.slice(4)).length;
  const antes = consultas();
  backend.delay(PLANO, 300);
  const sincronizado = apos(bloc, sincronizar, 'PlanoSincronizado');
  await vi.waitFor(() => expect(consultas()).toBe(antes + 1));
  // Goes through the repository and not through the bloc, as another screen would. The id 0 makes
  // the copy a new expense instead of a change to the existing one.
  await planos.adicionarDespesaAoPlano(MACAE, modelo.copyWith({ id: 0, nome: 'Café' }));
  const { plano } = await sincronizado;
  expect(plano.despesas.map(({ nome }) => nome)).toContain('Café');
  // One request was enough: the new expense is kept without fetching the plan a second time.
  expect(consultas()).toBe(antes + 1);
});

test('what a web page has changed during a synchronisation is fetched afterwards', async () => {
  const { backend, bloc, planos, momentos } = await comPlano();
  const consultas = () => backend.requests.filter(({ path }) => path === PLANO.slice(4)).length;
  const antes = consultas();
  backend.delay(PLANO, 60);
  bloc.enviar(sincronizar);
  await vi.waitFor(() => expect(consultas()).toBe(antes + 1));
  // The pause begins while the answer is still on its way, so that answer can't know of the title
  // that is changed next.
  planos.pausarSincronizacaoDosPlanos();
  const guardado = backend.dados.ler(planosDoBackend).get(MACAE);
  if (guardado) guardado.nome = 'Inspeção em Búzios';
  const { plano } = await apos(bloc, () => planos.retomarSincronizacaoDosPlanos(), 'PlanoSincronizado');
  expect(plano.titulo).toBe('Inspeção em Búzios');
  // Of the two fetches only the one after the pause counts; the answer that was requested before
  // it brought no such state.
  expect(momentos.filter((caso) => caso === 'PlanoSincronizado')).toHaveLength(1);
});

test('a plan that was cancelled elsewhere is deleted from the device, and people see that', async () => {
  const { backend, bloc, planos } = await comPlano();
  backend.dados.ler(planosDoBackend).delete(MACAE);
  // Any action on the plan notices that it doesn't exist any more.
  const { cancelado } = await apos(bloc, { caso: 'FecharPlanoEvent' }, 'PlanoInexistente');
  expect(cancelado).toBe(true);
  expect((await planos.consultarTodos()).some(({ id }) => id === MACAE)).toBe(false);
});

test('what somebody else has deleted isn’t called deleted here: people hear that, and the plan is fetched', async () => {
  const { backend, bloc } = await comPlano('ana', true);
  const [despesa] = aberto(bloc).despesas;
  const guardados = backend.dados.ler(planosDoBackend);
  if (!despesa) throw new Error('falta a despesa');
  // Empties the back-end's list, while the bloc still shows the expense.
  guardados.get(MACAE)?.despesas?.splice(0);
  const { motivo } = await apos(
    bloc,
    { caso: 'ExcluirDespesaDoPlanoEvent', despesa },
    'PlanoFalhaAoExcluirDespesa',
  );
  expect(motivo).toBe('despesa_fora_do_plano');
  await vi.waitFor(() => expect(aberto(bloc).despesas).toEqual([]));
  guardados.delete(MACAE);
  // Unlike closing, which reports a missing plan as 'PlanoInexistente', cancelling has reached its
  // aim if the plan is already gone.
  await apos(bloc, { caso: 'CancelarPlanoEvent', usuario }, 'PlanoCancelado');
});

test('a plan with an expense that was sent to an approver meanwhile isn’t cancelled, and people read why', async () => {
  const { backend, bloc, enviadas } = await comPlano('ana', true);
  const plano = backend.dados.ler(planosDoBackend).get(MACAE);
  Object.assign(plano ?? {}, { itensDePlanejamento: [] });
  // Only the back-end knows of this status. The open plan still shows the old one, so the
  // impediment can come only from a plan that is fetched during the cancelling.
  Object.assign(plano?.despesas[0] ?? {}, { status: 'Autorizacao' });
  const ana = UsuarioExpense.fromJson({ id: ANA, nome: 'Ana', excluiPlano: true });
  const { impedimentos } = await apos(
    bloc,
    { caso: 'CancelarPlanoEvent', usuario: ana },
    'PlanoFalhaAoCancelar',
  );
  // The impediment is found before anything is deleted: no DELETE has been sent.
  expect([impedimentos, enviadas('DELETE')]).toEqual([['nao_pode_possuir_despesa_diferente_de_criado'], 0]);
});

test('a cancelled plan is deleted from the device, and can still be read, but not changed', async () => {
  const { bloc, planos, enviadas } = await comPlano('ana', true);
  const { plano, cancelado } = await apos(bloc, { caso: 'CancelarPlanoEvent', usuario }, 'PlanoCancelado');
  expect([plano.estaAberto, cancelado]).toEqual([false, true]);
  expect((await planos.consultarTodos()).some(({ id }) => id === MACAE)).toBe(false);
  const posts = enviadas('POST');
  bloc.enviar({ caso: 'ReabrirPlanoEvent' });
  bloc.enviar(sincronizar);
  // Neither event may do anything to a cancelled plan; the 20 ms leave time for a POST that
  // shouldn't be there.
  await new Promise((pronto) => setTimeout(pronto, 20));
  expect(enviadas('POST')).toBe(posts);
  expect(aberto(bloc).cancelado).toBe(true);
});

test('only expenses that wait for nobody are deleted, also several at the same time', async () => {
  const { bloc, momentos, enviadas } = await comPlano();
  const [um, outro] = aberto(bloc).despesas;
  if (!um || !outro) throw new Error('faltam despesas');
  const excluir = (despesa: typeof um) => ({ caso: 'ExcluirDespesaDoPlanoEvent', despesa }) as const;

  // The copy carries a status that rules out deleting, so the bloc answers without sending a
  // DELETE.
  await apos(bloc, excluir(um.copyWith({ status: 'Autorizacao' })), 'PlanoDespesaNaoExcluivel');
  expect(enviadas('DELETE')).toBe(0);

  bloc.enviar(excluir(um));
  bloc.enviar(excluir(outro));
  // Read right after sending: both expenses are marked at once, in the order of the taps, and
  // neither waits for the other.
  expect(aberto(bloc).despesasEmExclusao).toEqual([um.id, outro.id]);
  await vi.waitFor(() => expect(aberto(bloc).plano.totalDespesas).toBe(0));
  expect(aberto(bloc)).toMatchObject({ despesas: [], despesasEmExclusao: [] });
  // Each deletion ends with a state of its own, so two of them are expected even though they
  // overlap.
  expect(momentos.filter((tipo) => tipo === 'PlanoDespesaExcluida')).toHaveLength(2);
});

test('an expense that was sent to an approver from another phone isn’t deleted, and shows its status', async () => {
  const { backend, bloc, enviadas } = await comPlano();
  const [despesa] = aberto(bloc).despesas;
  if (!despesa) throw new Error('falta a despesa');
  Object.assign(backend.dados.ler(planosDoBackend).get(MACAE)?.despesas[0] ?? {}, { status: 'Autorizacao' });
  const { motivo } = await apos(
    bloc,
    { caso: 'ExcluirDespesaDoPlanoEvent', despesa },
    'PlanoFalhaAoExcluirDespesa',
  );
  // The status is noticed before the deletion is sent, hence no DELETE. Afterwards the plan is
  // fetched, and so the expense shows the status from the other phone.
  expect([motivo, enviadas('DELETE')]).toEqual(['condicao_exclusao_de_despesa', 0]);
  await vi.waitFor(() => expect(aberto(bloc).despesas[0]?.status).toBe('Autorizacao'));
});

test('a policy is justified from the list or by a typed text, and the justification removed again', async () => {
  const { backend, bloc, planos } = await comPlano();
  await apos(bloc, sincronizar, 'PlanoSincronizado');
  const digitada = new Justificativa({ descricao: 'O cliente escolheu o lugar', isDigitada: true });
  const doPlano = violadas(aberto(bloc), 'Justifica')[0];
  const daReserva = politicasDasReservas(aberto(bloc).plano)[0];
  // Asks the repository for the plan instead of reading the state, so that it shows what was
  // really kept. Both sorts of policies are searched, as the one in question may belong to the
  // plan or to a booking.
  const textoDe = async (politica: PoliticaAplicada) => {
    const plano = await planos.consultarPlanoPorId(MACAE);
    const todas: readonly PoliticaAplicada[] = [...plano.politicas, ...politicasDasReservas(plano)];
    return todas.find((outra) => mesmaPolitica(outra, politica))?.justificativa;
  };
  // Each of the two policies goes through the same three steps: a justification from the list, a
  // typed one, and none. Each step replaces what the one before has left.
  for (const politica of [doPlano, daReserva]) {
    if (!politica) throw new Error('falta a política');
    const evento = { caso: 'JustificarPoliticaEvent', politica } as const;
    const oferecida = justificativasPara(aberto(bloc), politica)[0];
    for (const justificativa of [oferecida, digitada]) {
      const espera = apos(bloc, { ...evento, justificativa }, 'PlanoPoliticaJustificada');
      // Has to be read before `espera` is awaited: the policy is marked only while its
      // justification is being sent.
      expect(aberto(bloc).politicaEmJustificativa).toBe(politica);
      const state = await espera;
      expect(state.politicaEmJustificativa).toBeUndefined();
      const todas = justificativasPara(state, politica).map(({ descricao }) => descricao);
      expect(todas).toContain(justificativa?.descricao);
      expect(justificativa && (await textoDe(politica))).toBe(justificativa?.descricao);
    }
    // The event without `justificativa` removes the present one.
    await apos(bloc, evento, 'PlanoJustificativaRemovida');
    expect(await textoDe(politica)).toBeUndefined();
  }
  // Only the booking's policy uses this route, so three bodies are expected for its three steps.
  // Removing sends a body as well, with 'NaoInformada' and the id -1, and not a DELETE.
  const doPedido = backend.requests.filter(({ path }) => path.startsWith('/api/core.1/travel/pedidos/'));
  const { descricao } = digitada;
  expect(doPedido.map(({ body }) => body)).toMatchObject([
    { isDigitada: false },
    { descricao, isDigitada: true, justificativaLivre: descricao },
    { descricao: 'NaoInformada', id: -1, isDigitada: false },
  ]);
});

test('an unlocked policy replaces the old one; an unreadable answer changes nothing', async () => {
  const { backend, bloc } = await comPlano('fabio');
  const politica = violadas(aberto(bloc), 'bloqueia')[0];
  if (!politica) throw new Error('falta a política');
  const evento = { caso: 'DesbloquearPoliticaEvent', politica } as const;
  const rota = `POST /api/core.1/expense/planos/${MACAE}/politicas/*/Justificativa`;
  // This answer has status 200 and still can't be read. It is arranged once, so the second attempt
  // below gets a proper one.
  backend.fail(rota, { status: 200, body: '<html>' });
  const falha = await apos(bloc, evento, 'PlanoFalhaAoDesbloquearPolitica');
  expect(falha.plano.politicas).toContainEqual(politica);

  const { plano } = await apos(bloc, evento, 'PlanoPoliticaDesbloqueada');
  const novas = plano.politicas.filter(({ id }) => id === politica.id);
  expect(novas.map(({ desbloqueadoPor }) => desbloqueadoPor?.nome)).toEqual(['Fábio Rezende']);
  // The old object stays untouched: the plan has received a new policy in its place, and earlier
  // states keep what they showed.
  expect(politica.desbloqueadoPor).toBeUndefined();
  // The order stays, so that no card moves while people tap.
  expect(plano.politicas.map(({ id }) => id)).toEqual(falha.plano.politicas.map(({ id }) => id));
});

test('of two policies, none stays locked if people unlock both without waiting', async () => {
  const { backend, bloc, planos } = await preparar('fabio');
  const { politicas = [] } = backend.dados.ler(planosDoBackend).get(MACAE) ?? {};
  const bloqueada = politicas.find(
    ({ status, tratamento }) => status === 'Violada' && tratamento === 'bloqueia',
  );
  // A copy with the id 1 gives the plan a second locked policy. It has to be there before the plan
  // is fetched and opened.
  if (bloqueada) politicas.push({ ...bloqueada, id: 1 });
  await planos.sincronizarPlanoPorId(MACAE);
  await apos(bloc, carregar, 'PlanoCarregado');
  const bloqueadas = violadas(aberto(bloc), 'bloqueia');
  for (const politica of bloqueadas) bloc.enviar({ caso: 'DesbloquearPoliticaEvent', politica });
  // Both are under way at the same time, as the second event was sent without waiting for the
  // first.
  expect(aberto(bloc).politicasEmDesbloqueio).toEqual(bloqueadas);
  await vi.waitFor(() => {
    // Each answer has to go into the plan as it is by then. If it went into the plan from when the
    // event was sent, the answer that comes last would lock the other policy again.
    expect(violadas(aberto(bloc), 'bloqueia').map(({ desbloqueadoPor }) => desbloqueadoPor?.nome)).toEqual([
      'Fábio Rezende',
      'Fábio Rezende',
    ]);
    expect(aberto(bloc).politicasEmDesbloqueio).toEqual([]);
  });
});

test('while a web page changes the plan, it isn’t fetched; afterwards it is at once', async () => {
  const { backend, bloc, planos, mudarRede } = await comPlano();
  await apos(bloc, sincronizar, 'PlanoSincronizado');
  await apos(bloc, () => planos.pausarSincronizacaoDosPlanos(), 'PlanoSincronizacaoPausada');
  const antes = backend.requests.length;
  // Three things that could lead to a fetch follow one another: published plans, another network,
  // and a refresh. During the pause none of them may send a request.
  await planos.publicarPlanos();
  mudarRede('movel');
  bloc.enviar(sincronizar);
  await new Promise((pronto) => setTimeout(pronto, 20));
  expect(backend.requests).toHaveLength(antes);

  await apos(bloc, () => planos.retomarSincronizacaoDosPlanos(), 'PlanoSincronizado');
  expect(backend.requests.length).toBeGreaterThan(antes);
});

test('lists and the agenda are updated if a plan has changed at the back-end, and only then', async () => {
  const { backend, bloc, planos } = await comPlano();
  const publicados: unknown[] = [];
  planos.planosAtualizados.ouvir(({ itens }) => {
    const plano = itens.find(({ id }) => id === MACAE);
    publicados.push([plano?.titulo, plano?.despesas[0]?.status]);
  });
  // Resuming fetches the plan even if that has just been done, whereas a plain refresh so soon
  // after another would be left out.
  const buscarDeNovo = () => apos(bloc, () => planos.retomarSincronizacaoDosPlanos(), 'PlanoSincronizado');
  // Nothing has changed at the back-end yet, so this synchronisation must publish nothing. It
  // would show up below as a third entry.
  await apos(bloc, sincronizar, 'PlanoSincronizado');
  const guardado = backend.dados.ler(planosDoBackend).get(MACAE);
  if (guardado) guardado.nome = 'Inspeção em Búzios';
  await buscarDeNovo();
  Object.assign(guardado?.despesas[0] ?? {}, { status: 'Autorizado' });
  await buscarDeNovo();
  expect(publicados).toEqual([
    ['Inspeção em Búzios', 'Criado'],
    ['Inspeção em Búzios', 'Autorizado'],
  ]);
});

type Partes = Awaited<ReturnType<typeof comPlano>>;
// The number in each row is how often `mudancas` is expected to report. All three ways find the
// new title, but only a refresh by people themselves passes the news on to the agenda.
test.each<[string, number, (partes: Partes) => void]>([
  ['people refresh the plan', 1, ({ bloc }) => bloc.enviar(sincronizar)],
  ['they are back, of which it hears, too', 0, ({ voltarDepois }) => voltarDepois()],
  ['a web page is closed', 0, ({ planos }) => planos.retomarSincronizacaoDosPlanos()],
])(
  'if a change is found when %s, the agenda is fetched %i times because of that',
  async (_, vezes, buscar) => {
    const partes = await comPlano();
    const { backend, bloc, planos } = partes;
    const mudancas = vi.fn();
    planos.mudancas.ouvir(mudancas);
    Object.assign(backend.dados.ler(planosDoBackend).get(MACAE) ?? {}, { nome: 'Inspeção em Búzios' });
    const { plano } = await apos(bloc, () => buscar(partes), 'PlanoSincronizado');
    expect([plano.titulo, mudancas.mock.calls.length]).toEqual(['Inspeção em Búzios', vezes]);
  },
);

test('a plan that changes while it is opened is shown as it is by then', async () => {
  const { ler, bloc, planos } = await preparar();
  // The justifications are asked for while the plan is being opened. The replacement uses that
  // moment to change the title, after the bloc has read the plan but before it shows it, and it
  // applies only to the first call.
  vi.spyOn(ler(JustificativasRepository), 'consultarJustificativasDePlano').mockImplementationOnce(
    async () => {
      const plano = await planos.consultarPlanoPorId(MACAE);
      await planos.mudarPlano(plano, (atual) => atual.copyWith({ titulo: 'Inspeção em Búzios' }));
      await planos.publicarPlanos();
      return [];
    },
  );
  const { plano } = await apos(bloc, carregar, 'PlanoCarregado');
  expect(plano.titulo).toBe('Inspeção em Búzios');
});

test('a plan that was just fetched isn’t fetched again', async () => {
  const { bloc, momentos, atualizar } = await comPlano();
  await apos(bloc, sincronizar, 'PlanoSincronizado');
  bloc.enviar(sincronizar);
  await new Promise((pronto) => setTimeout(pronto, 20));
  // `comPlano` has emptied the list, so the one entry belongs to the first of the two events; the
  // second didn't even begin.
  expect(momentos.filter((tipo) => tipo === 'PlanoSincronizando')).toHaveLength(1);
  expect(atualizar).toHaveBeenCalledOnce();
});

test('expenses without a way of payment are saved together; those that were saved aren’t sent again', async () => {
  const partes = await preparar();
  const { backend, bloc, planos } = partes;
  const guardado = backend.dados.ler(planosDoBackend).get(MACAE);
  // `slice` copies the list but not the expenses: whatever is changed in `semForma` changes at the
  // back-end, too.
  const semForma = (guardado?.despesas ?? []).slice(0, 2);
  for (const despesa of semForma) delete despesa.formaPagto;
  await planos.sincronizarPlanoPorId(MACAE);
  await apos(bloc, carregar, 'PlanoCarregado');
  const salvar = { caso: 'SalvarDespesasSemFormaDePagamentoEvent' } as const;
  const enviadas = () =>
    backend.requests.filter(({ method, path }) => method === 'POST' && path.includes('/despesas/')).length;
  // Picks the expense by its place in `semForma`, but copies it from the open plan, so the event
  // carries what the phone knows and not what the back-end has by now.
  const alterar = (indice: number) => {
    const despesa = aberto(bloc).plano.despesas.find(({ id }) => id === semForma[indice]?.id);
    const alterada = despesa?.copyWith({ formaDePagamento: 'Dinheiro' });
    if (alterada) bloc.enviar({ caso: 'AlterarDespesaSemFormaDePagamentoEvent', despesa: alterada });
  };

  alterar(0);
  // Only one of the two expenses has a way of payment so far, so saving fails before anything is
  // sent.
  await apos(bloc, salvar, 'PlanoFalhaAoSalvarDespesasSemFormaDePagamento');
  expect(enviadas()).toBe(0);

  alterar(1);
  // Somebody corrects the amount on another phone.
  const corrigido = { valorBase: 9, total: 9, totalConvertido: 9 };
  Object.assign(semForma[0] ?? {}, { valor: corrigido, valorSolicitado: corrigido });
  const [primeira = '', segunda = ''] = semForma.map(
    ({ id }) => `POST /api/core.1/expense/planos/${MACAE}/despesas/${id}`,
  );
  // A lost answer stops no other.
  backend.dropAfterStoring(primeira);
  backend.fail(segunda, { status: 422, body: { message: 'Plano inválido.' } });
  await apos(bloc, salvar, 'PlanoFalhaAoSalvarDespesasSemFormaDePagamento');
  // Both were sent although the answer to the first was lost and the second was refused.
  expect(enviadas()).toBe(2);

  const { plano } = await apos(bloc, salvar, 'PlanoDespesasSemFormaDePagamentoSalvas');
  // Two requests before and one now make three: the first expense was stored in spite of its lost
  // answer, so only the second is sent again.
  expect(enviadas()).toBe(3);
  expect(plano.despesasSemFormaDePagamento).toEqual([]);
  expect(
    semForma.map(({ id }) => guardado?.despesas?.find((despesa) => despesa.id === id)?.formaPagto),
  ).toEqual(['Dinheiro', 'Dinheiro']);
  // The amount corrected on the other phone is still 9, so saving the way of payment hasn't put
  // the older amount back.
  expect(semForma[0]?.valor.total).toBe(9);
});

// Each row gives the way of payment and the status that the back-end has when people try again,
// and then the way of payment that stays. In the second row the people's choice wins over
// 'Faturado'; in the third the status keeps it from being changed.
test.each([
  ['are saved', 'Dinheiro', 'Criado', 'Dinheiro'],
  ['are saved over those that another phone has given', 'Faturado', 'Criado', 'Dinheiro'],
  [
    'aren’t saved if others were sent to an approver; people hear that',
    'Faturado',
    'Autorizacao',
    'Faturado',
  ],
] as const)(
  'ways of payment whose answer was lost %s when people try again, and so are the others',
  async (_, noPlano, status, fica) => {
    const { backend, bloc, planos } = await preparar();
    const semForma = (backend.dados.ler(planosDoBackend).get(MACAE)?.despesas ?? []).slice(0, 2);
    const [perdida] = semForma;
    if (!perdida) throw new Error('falta a despesa');
    for (const despesa of semForma) delete despesa.formaPagto;
    await planos.sincronizarPlanoPorId(MACAE);
    const { plano } = await apos(bloc, carregar, 'PlanoCarregado');
    for (const despesa of plano.despesasSemFormaDePagamento) {
      const escolhida = despesa.copyWith({ formaDePagamento: 'Dinheiro' });
      bloc.enviar({ caso: 'AlterarDespesaSemFormaDePagamentoEvent', despesa: escolhida });
    }
    const rota = `POST /api/core.1/expense/planos/${MACAE}/despesas/${perdida.id}`;
    backend.delay(rota, 100);
    backend.dropAfterStoring(rota);
    const salvar = { caso: 'SalvarDespesasSemFormaDePagamentoEvent' } as const;
    const falha = apos(bloc, salvar, 'PlanoFalhaAoSalvarDespesasSemFormaDePagamento');
    // Fetching may fail only after the back-end has stored the choice. The answer is held back for
    // 100 ms, which leaves time to notice that and to arrange the failures.
    await vi.waitFor(() => expect(perdida.formaPagto).toBe('Dinheiro'), { interval: 5 });
    backend.fail(PLANO, { status: 503 }, 3);
    expect((await falha).motivo).toBe('sem_resposta');
    // Plays the other phone: between the two attempts the expense gets the values of the row.
    Object.assign(perdida, { formaPagto: noPlano, status });
    await apos(bloc, sincronizar, 'PlanoSincronizado');
    const { despesasJaEnviadas } = await apos(bloc, salvar, 'PlanoDespesasSemFormaDePagamentoSalvas');
    expect(semForma.map(({ formaPagto }) => formaPagto)).toEqual([fica, 'Dinheiro']);
    // Names the expense that could not be changed any more, so that people hear of it although
    // saving as a whole has succeeded.
    expect(despesasJaEnviadas).toBe(fica === 'Dinheiro' ? '' : perdida.nome);
  },
);
