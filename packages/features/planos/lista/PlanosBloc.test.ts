/*
 * Drives `PlanosBloc` against a test backend that records its requests, and checks which states
 * come out and what was fetched. Each test builds its own backend and device through `preparar`,
 * or through `comLista` when it needs a list that is already synchronised. `apos` then sends an
 * event and waits for a named case. Where the right outcome is that nothing happens, there is no
 * case to wait for, so those tests give the bloc some time and then count requests. Repositories
 * read with `ler` act on the same data as the bloc, so publishing or pausing through them reaches
 * it as well.
 */
import { expect, test, vi } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { SILENCIO } from '#/core/http/silencio';
import { Carteiro } from '#/core/saida/Carteiro';
import { DespesaOfflineRepository } from '#/features/despesas/dados/DespesaOfflineRepository';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { ANA, prepararPlanos } from '#/features/planos/testes/prepararPlanos';
import { ValorConvertido } from '#/models/despesas';
import { planos as planosDoBackend } from '../../../../backend/dados/planos';
import { backendDeTeste } from '../../../../backend/testes/cliente';
import { PlanosBloc } from './PlanosBloc';
import type { PlanosState } from './PlanosState';

/**
 * Pages of the list and online searches both use this route, so a delay or failure set on it
 * affects whichever of them asks next.
 */
const LISTA = 'GET /api/core.1/expense/planos';

async function preparar() {
  const backend = await backendDeTeste();
  const aparelho = await prepararPlanos(backend);
  // Compares the end of the path, so '/planos' counts pages and searches together, but not the
  // sending of expenses, whose path goes on after the plan's number.
  const contar = (final: string) => backend.requests.filter(({ path }) => path.endsWith(final)).length;
  return { ...aparelho, bloc: aparelho.ler(PlanosBloc), contar };
}

/** Sends an event and waits until the state has this case. */
function apos(bloc: PlanosBloc, evento: Parameters<PlanosBloc['enviar']>[0], caso: PlanosState['caso']) {
  // If the case doesn't come, this promise stays open and the test runs into its time limit. Don't
  // use it for an event that the bloc ignores.
  return new Promise<PlanosState>((pronto) => {
    // Listening starts before the event is sent, because a handler may emit its first state at
    // once. The result is the state that matched, even if others follow before the promise
    // resolves.
    const parar = bloc.ouvir((state) => {
      if (state.caso !== caso) return;
      parar();
      // Wait a moment longer, until the handler has ended, too.
      setTimeout(() => pronto(state));
    });
    bloc.enviar(evento);
  });
}
/**
 * With `sincronizar: true` the handler ends after showing the stored plans. Requests for plans
 * then wait for a separate `SincronizarPlanosEvent`, which lets the tests count them exactly.
 */
const carregar = { caso: 'CarregarPlanosEvent', idUsuario: ANA, sincronizar: true } as const;
const sincronizar = { caso: 'SincronizarPlanosEvent' } as const;
const pesquisar = (texto: string) => ({ caso: 'PesquisarPlanosEvent', texto }) as const;
const iniciarPesquisa = { caso: 'IniciarPesquisaDePlanosEvent' } as const;
const encerrarPesquisa = { caso: 'EncerrarPesquisaDePlanosEvent' } as const;

/**
 * The number 132 must fit the path that the tests let fail and the plan in which they look for
 * 'Café' afterwards.
 */
const cafe = {
  idPlano: 132,
  nome: 'Café',
  valor: new ValorConvertido({ valorBase: 5 }),
  moeda: 'BRL',
  cambio: 1,
  formaDePagamento: 'Dinheiro',
  data: DataHora.de(2025, 3, 5),
} as const;

/** Gives everything time that needs no answer from outside. */
const respirar = () => new Promise((pronto) => setTimeout(pronto, 20));

/**
 * Leaves 20 plans in the state, one request each for plans and currencies, and a fresh
 * `ultimaSincronizacao`. Another `sincronizar` right afterwards returns without a state, so tests
 * call `publicarPlanos` first: `atualizarLista` empties that time.
 */
async function comLista() {
  const partes = await preparar();
  await apos(partes.bloc, carregar, 'PlanosCarregados');
  await apos(partes.bloc, sincronizar, 'PlanosSincronizados');
  return partes;
}

test('stored plans are there at once; then come those of the back-end, page by page', async () => {
  const { ler, bloc } = await preparar();
  // Fills the device's store before the bloc loads, so the 20 plans in the next step come from
  // there and not from a request by the bloc.
  await ler(PlanoRepository).sincronizar(ANA);
  expect((await apos(bloc, carregar, 'PlanosCarregados')).planos).toHaveLength(20);
  const { planos } = await apos(bloc, sincronizar, 'PlanosSincronizados');
  // With fewer than 20 plans, the first would be compared with itself. That gives 0 and fails, so
  // this also guards the length.
  expect(planos[0]?.inicio.comparar(planos[19]?.inicio ?? planos[0].inicio)).toBeGreaterThan(0);
  const totais: unknown[] = [];
  for (let vez = 0; vez < 2; vez++) {
    // `carregarMais` puts no plans into this state itself. They arrive before it through
    // `AtualizarListaDePlanosEvent`, so the length also shows that the publication came in time.
    const { planos, ehPaginaFinal } = await apos(
      bloc,
      { caso: 'CarregarMaisPlanosEvent' },
      'PlanosMaisCarregados',
    );
    totais.push([planos.length, ehPaginaFinal]);
  }
  // The first page has 20 plans, the next adds 15 and the last the remaining 10: 20, 35, 45.
  expect(totais).toEqual([
    [35, false],
    [45, true],
  ]);
});

test('an old plan that the agenda needs is in the list once the pages reach it, and offline', async () => {
  const { backend, ler, bloc, mudarRede } = await comLista();
  const seus = [...backend.dados.ler(planosDoBackend).values()].filter(
    ({ favorecido }) => favorecido.id === ANA,
  );
  // Sorted by ascending start, the first is the oldest plan, which belongs to the last page.
  const [antigo] = seus.sort((a, b) => a.dataInicio.comparar(b.dataInicio));
  const repositorio = ler(PlanoRepository);
  // Stores the plan ahead of its page, which leaves a gap between it and the 20 plans already
  // loaded.
  await repositorio.sincronizarPlanosPorIds([antigo?.id ?? 0]);
  await repositorio.publicarPlanos();
  const mais = (caso: PlanosState['caso']) => apos(bloc, { caso: 'CarregarMaisPlanosEvent' }, caso);
  const quantos = [bloc.state.planos.length];
  mudarRede('nenhuma');
  quantos.push((await mais('PlanosSemConexao')).planos.length);
  mudarRede('wifi');
  for (let vez = 0; vez < 2; vez++) quantos.push((await mais('PlanosMaisCarregados')).planos.length);
  // Online, `semLacuna` hides the old plan behind the gap: 20. Offline, everything stored is
  // shown: 21. Online again, the next page gives 35 without it, and with the last page the gap is
  // closed: 45.
  expect(quantos).toEqual([20, 21, 35, 45]);
  expect(bloc.state.planos.at(-1)?.id).toBe(antigo?.id);
});

test('nothing is fetched before the list knows whose plans it shows; after a failed load, it still knows', async () => {
  const { ler, bloc, contar } = await preparar();
  // Without an `idUsuario` the handler returns before it emits anything, so the test can't wait
  // for a case here.
  bloc.enviar(sincronizar);
  await respirar();
  expect(contar('/planos')).toBe(0);

  const repositorio = ler(PlanoRepository);
  // The bloc holds this same repository, so replacing the method makes its next load fail.
  repositorio.consultar = () => Promise.reject(new Error('x'));
  const { idUsuario, mensagem } = await apos(bloc, carregar, 'PlanosFalhaAoCarregar');
  // The person's id survives because `PlanosCarregando` already put it into the state before the
  // store was read, and the failure builds on that state.
  expect([idUsuario, mensagem]).toEqual([ANA, 'Não conseguimos carregar seus planos. Tente novamente.']);
});

test('there is one synchronisation at a time, not again within seconds, and one request for two lists', async () => {
  const { backend, escopo, ler, bloc, mudarRede, contar } = await preparar();
  // A second bloc in the same scope, with its own state but shared repositories. Both must finish
  // although one request serves them.
  const outro = escopo.criar(PlanosBloc);
  await Promise.all([apos(bloc, carregar, 'PlanosCarregados'), apos(outro, carregar, 'PlanosCarregados')]);
  // Keeps the request open long enough for the network to change twice while it is under way.
  backend.delay(LISTA, 50);
  const prontos = [bloc, outro].map((cada) => apos(cada, sincronizar, 'PlanosSincronizados'));
  mudarRede('movel');
  mudarRede('wifi');
  await Promise.all(prontos);
  expect([contar('/planos'), contar('/moedas')]).toEqual([1, 1]);

  // `ultimaSincronizacao` is only moments old, so this returns without a state.
  bloc.enviar(sincronizar);
  await respirar();
  expect(contar('/planos')).toBe(1);
  // After a change of the list, it is fetched again even within that time.
  await ler(PlanoRepository).publicarPlanos();
  await apos(bloc, sincronizar, 'PlanosSincronizados');
  expect(contar('/planos')).toBe(2);
});

test('a typed expense is sent at once; if that fails, the lists are fetched all the same', async () => {
  const { backend, ler, bloc, contar } = await comLista();
  const offline = ler(DespesaOfflineRepository);
  SILENCIO.rescaldo = 0;
  // Two failures are needed: one for the sending right after saving, one for the sending with
  // which the synchronisation begins.
  backend.fail('POST /api/core.1/expense/planos/132/processadespesasoffline', { status: 500 }, 2);
  await offline.salvarDespesaOffline(cafe);
  await vi.waitFor(() => expect(contar('/processadespesasoffline')).toBe(1));
  await ler(PlanoRepository).publicarPlanos();
  await apos(bloc, sincronizar, 'PlanosFalhaAoSincronizar');
  // One request comes from `comLista`, the other from the synchronisation that fails. Its steps go
  // on after the failed sending, whose error is thrown only after the last step.
  expect(contar('/moedas')).toBe(2);
  expect(await offline.consultar()).toHaveLength(1);

  // No publication is needed this time, since the failure state has no `ultimaSincronizacao`.
  const { planos } = await apos(bloc, sincronizar, 'PlanosSincronizados');
  expect(planos.find(({ id }) => id === 132)?.despesas.at(-1)?.nome).toBe('Café');
  expect(await offline.consultar()).toEqual([]);
});

test('an expense that is deleted while it is sent to its plan doesn’t stay there', async () => {
  const { backend, ler, bloc, contar } = await comLista();
  const offline = ler(DespesaOfflineRepository);
  backend.delay('POST /api/core.1/expense/planos/*/processadespesasoffline', 100);
  const { idOffline = -1 } = await offline.salvarDespesaOffline(cafe);
  // Waits until the request has reached the backend, so that the deletion falls into the 100 ms
  // before its answer.
  await vi.waitFor(() => expect(contar('/processadespesasoffline')).toBe(1));
  await offline.remover(idOffline);
  await apos(bloc, sincronizar, 'PlanosSincronizados');
  const plano = bloc.state.planos.find(({ id }) => id === cafe.idPlano);
  expect(plano?.despesas.map(({ nome }) => nome)).not.toContain('Café');
});

test('what an earlier run of the app couldn’t send is sent right after the login', async () => {
  const { ler, bloc } = await preparar();
  const offline = ler(DespesaOfflineRepository);
  await offline.salvarDespesaOffline(cafe);
  // Without `sincronizar`, as when nobody looks at the list yet.
  await apos(bloc, { caso: 'CarregarPlanosEvent', idUsuario: ANA }, 'PlanosCarregados');
  ler(Carteiro).enviarEmSegundoPlano();
  // The test sends no synchronisation event. The bloc does that itself, for instance when
  // `entregas` reports a delivery.
  await vi.waitFor(() => expect(bloc.state.caso).toBe('PlanosSincronizados'));
  const { planos } = bloc.state;
  expect(planos.find(({ id }) => id === 132)?.despesas.at(-1)?.nome).toBe('Café');
  expect(await offline.consultar()).toEqual([]);
});

test('a synchronisation stops while a web page changes plans', async () => {
  const { backend, ler, bloc, contar } = await preparar();
  const repositorio = ler(PlanoRepository);
  await apos(bloc, carregar, 'PlanosCarregados');
  backend.delay(LISTA, 50);
  await apos(bloc, sincronizar, 'PlanosSincronizando');
  repositorio.pausarSincronizacaoDosPlanos();
  // The event sent here starts nothing, as the bloc is paused. The awaited state comes from the
  // first run, whose list still arrives after the pause.
  await apos(bloc, sincronizar, 'PlanosListaAtualizada');
  bloc.enviar(sincronizar);
  await respirar();
  // The step under way was finished, but the currencies after it weren't fetched, and the last
  // event changed nothing.
  expect([contar('/planos'), contar('/moedas'), bloc.state.caso]).toEqual([1, 0, 'PlanosListaAtualizada']);
  repositorio.retomarSincronizacaoDosPlanos();
  await apos(bloc, sincronizar, 'PlanosSincronizados');
  expect(contar('/moedas')).toBe(1);
});

// The first two answers have status 200, so their content has to be checked, not just the status.
test.each([
  ['an object', { status: 200, body: {} }],
  ['broken JSON', { status: 200, body: '[{' }],
  ['an error page', { status: 500, body: '<html></html>' }],
])('after %s instead of plans people see a message, and the list stays', async (_, resposta) => {
  const { backend, ler, bloc } = await comLista();
  const { planos } = bloc.state;
  await ler(PlanoRepository).publicarPlanos();
  // One failure is for the synchronisation, the other for the next page.
  backend.fail(LISTA, resposta, 2);
  const falha = await apos(bloc, sincronizar, 'PlanosFalhaAoSincronizar');
  expect(falha.mensagem).toBe('Não conseguimos atualizar seus planos. Tente novamente.');
  const semMais = await apos(bloc, { caso: 'CarregarMaisPlanosEvent' }, 'PlanosFalhaAoCarregarMais');
  expect([falha.planos, semMais.planos]).toEqual([planos, planos]);
});

test('offline nothing is sent, and the list stays', async () => {
  const { bloc, ler, mudarRede, contar } = await comLista();
  const antes = contar('/planos');
  await ler(PlanoRepository).publicarPlanos();
  mudarRede('nenhuma');
  await apos(bloc, { caso: 'CarregarMaisPlanosEvent' }, 'PlanosSemConexao');
  expect(contar('/planos')).toBe(antes);
});

test('an offline search finds stored plans by title and number, the newest first', async () => {
  const { bloc, mudarRede } = await comLista();
  const { planos } = bloc.state;
  mudarRede('nenhuma');
  bloc.enviar(iniciarPesquisa);
  const achar = async (texto: string) =>
    (await apos(bloc, pesquisar(texto), 'PlanosResultadoDaPesquisaOffline')).planos.map(({ id }) => id);
  const comFeira = planos.filter(({ titulo }) => /feira/i.test(titulo)).map(({ id }) => id);
  // Without this, two empty lists would pass as equal below.
  expect(comFeira.length).toBeGreaterThan(0);
  // The expected ids keep the order of the list, so this checks the sorting too, and that spaces
  // around the text don't matter.
  expect(await achar(' feira ')).toEqual(comFeira);
  expect(await achar('134')).toEqual([134]);
  expect(await achar('#134')).toEqual([134]);
  // Accents are ignored: 'a' also finds 'á', 'à', 'â' and 'ã'. Numbers must match as a whole.
  expect(await achar('a')).toEqual(
    planos.filter(({ titulo }) => /[aáàâã]/i.test(titulo)).map(({ id }) => id),
  );
});

test('a plan that was created on a web page appears, even if a synchronisation was under way', async () => {
  const { backend, bloc, contar } = await preparar();
  await apos(bloc, carregar, 'PlanosCarregados');
  backend.delay(LISTA, 60);
  bloc.enviar(sincronizar);
  await vi.waitFor(() => expect(contar('/planos')).toBe(1));
  bloc.enviar({ caso: 'PausarSincronizacaoDosPlanosEvent' });
  const guardados = backend.dados.ler(planosDoBackend);
  const modelo = guardados.get(131);
  // The copy keeps the people of plan 131, so it passes the filter by person, and its date in 2099
  // puts it first.
  if (modelo) guardados.set(999, { ...modelo, id: 999, dataInicio: DataHora.de(2099, 1, 1) });
  // Resuming sets `#desatualizada`, so the run under way ends without `PlanosSincronizados`. The
  // awaited state therefore belongs to the run after it.
  const { planos } = await apos(bloc, { caso: 'RetomarSincronizacaoDosPlanosEvent' }, 'PlanosSincronizados');
  expect(planos[0]?.id).toBe(999);
});

test('an older answer that comes late changes nothing, even after people have closed the search', async () => {
  const { backend, bloc } = await comLista();
  const { planos } = bloc.state;
  bloc.enviar(iniciarPesquisa);
  backend.delay(LISTA, 60);
  bloc.enviar(pesquisar('feira'));
  await respirar();
  const { planos: achados } = await apos(bloc, pesquisar('134'), 'PlanosResultadoDaPesquisa');
  expect(achados.map(({ id }) => id)).toEqual([134]);
  // Longer than the 60 ms delay, so the answer for 'feira' has come by now. `toBe` then shows that
  // not even an equal list replaced the results.
  await new Promise((pronto) => setTimeout(pronto, 80));
  expect(bloc.state.planos).toBe(achados);

  backend.delay(LISTA, 30);
  bloc.enviar(pesquisar('feira'));
  await respirar();
  bloc.enviar(encerrarPesquisa);
  // With a new search open, a late answer for 'feira' could pass for its result. Closing has to
  // interrupt the old search, not just hide it.
  bloc.enviar(iniciarPesquisa);
  await new Promise((pronto) => setTimeout(pronto, 50));
  expect([bloc.state.caso, bloc.state.planos]).toEqual(['PlanosPesquisaAtiva', planos]);
});

test('a search fails only if people wait for it: they have typed on, or have results that were found offline', async () => {
  const { backend, bloc, mudarRede, contar } = await comLista();
  bloc.enviar(iniciarPesquisa);
  // Waits until this many list requests were made, counting the one of `comLista`, and then until
  // the failure has been handled.
  const falhar = async (pedidas: number) => {
    await vi.waitFor(() => expect(contar('/planos')).toBe(pedidas));
    await respirar();
  };
  backend.fail(LISTA, { status: 500 }, 2);
  bloc.enviar(pesquisar('feir'));
  // An empty text makes no request, but it aborts the search for 'feir', whose failure is then
  // ignored.
  bloc.enviar(pesquisar(''));
  await falhar(2);
  expect(bloc.state.emPesquisa).toBe(true);

  mudarRede('nenhuma');
  const { planos } = await apos(bloc, pesquisar('feira'), 'PlanosResultadoDaPesquisaOffline');
  mudarRede('wifi');
  // The same text gives the same `pergunta`, which the offline results have already answered, so
  // the failure doesn't close the search.
  bloc.enviar(pesquisar('feira'));
  await falhar(3);
  expect([bloc.state.emPesquisa, bloc.state.planos]).toEqual([true, planos]);
  expect((await apos(bloc, encerrarPesquisa, 'PlanosPesquisaEncerrada')).planos).toHaveLength(20);
});

test('the results of a search stay while the list behind changes, and closing the search shows the list again', async () => {
  const { backend, ler, bloc } = await comLista();
  const repositorio = ler(PlanoRepository);
  bloc.enviar({ ...iniciarPesquisa, exibirFiltros: true, incluirPlanosDeOutros: true });
  const { planos } = await apos(bloc, pesquisar('Feira'), 'PlanosResultadoDaPesquisa');
  // When plans of others are included, the search is sent without a person's id.
  expect(backend.requests.at(-1)?.query).not.toHaveProperty('idSolicitanteOuFavorecido');

  const cancelar = async (id: number) => {
    await repositorio.esquecerPlano(id);
    await repositorio.publicarPlanos();
  };
  // Plan 131 isn't among the results, so they stay equal while the list behind them loses a plan.
  await cancelar(131);
  expect([bloc.state.emPesquisa, bloc.state.planos]).toEqual([true, planos]);
  await cancelar(134);
  expect(bloc.state.planos).toEqual(planos.filter(({ id }) => id !== 134));
  // People have deleted the text: nothing of it may stay.
  const semTexto = await apos(bloc, pesquisar(''), 'PlanosPesquisaAtiva');
  // 20 plans less the two cancelled ones: the list kept for later was updated during the search.
  expect([semTexto.emPesquisa, semTexto.planos.length]).toEqual([true, 18]);
  const depois = await apos(bloc, encerrarPesquisa, 'PlanosPesquisaEncerrada');
  expect([depois.emPesquisa, depois.exibirFiltros, depois.planos.length]).toEqual([false, false, 18]);

  bloc.enviar(iniciarPesquisa);
  backend.fail(LISTA, { status: 500 });
  const falha = await apos(bloc, pesquisar('Feira'), 'PlanosFalhaNaPesquisa');
  // Here nothing had answered the question yet, so the failure ends the search and brings the list
  // back.
  expect([falha.emPesquisa, falha.planos]).toEqual([false, depois.planos]);
});

test('people can search before there is a list, which appears when they close the search', async () => {
  const { bloc } = await preparar();
  bloc.enviar(carregar);
  bloc.enviar(iniciarPesquisa);
  const { emPesquisa, planos } = await apos(bloc, sincronizar, 'PlanosSincronizados');
  // Until there are results, the state shows the same array as the kept list, so `comLista` renews
  // both together.
  expect([emPesquisa, planos.length]).toEqual([true, 20]);
  expect((await apos(bloc, encerrarPesquisa, 'PlanosPesquisaEncerrada')).planos).toBe(planos);
});

test('stored plans of other people don’t appear in the list', async () => {
  const { ler, bloc } = await comLista();
  const repositorio = ler(PlanoRepository);
  const plano = await repositorio.consultarPlanoPorId(134);
  const outro = plano.favorecido.copyWith({ id: 8 });
  // Both people are replaced, since either one would keep the plan in the list. Its start is that
  // of plan 134, which is shown, so it isn't left out for its age.
  await repositorio.atualizarPlano(plano.copyWith({ id: 9999, favorecido: outro, solicitante: outro }));
  await repositorio.publicarPlanos();
  expect([bloc.state.caso, bloc.state.planos.length]).toEqual(['PlanosListaAtualizada', 20]);
});
