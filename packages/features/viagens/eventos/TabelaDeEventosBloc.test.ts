/*
 * Tests the agenda at three levels: the bloc on a test device with a back-end, the events'
 * repository on a store in memory with a simulated API, and ObjetosDosEventos by itself. In the
 * bloc tests, `preparar` builds the device, `apos` sends an event and waits for the resulting
 * state, and `consultas` shows which requests were made. The repository tests replace only the
 * API, so that they can choose the events and count the pages. Many checks compare by identity,
 * since lists and objects that haven't changed have to stay the same instances.
 */
import fc from 'fast-check';
import { expect, test, vi } from 'vitest';
import { umMomento } from '#/base/aosPoucos';
import { DataHora } from '#/base/DataHora';
import type { Ler } from '#/base/Escopo';
import { consultaDaPagina } from '#/core/paginacao/ListaPaginada';
import { Carteiro } from '#/core/saida/Carteiro';
import { armazemEmMemoria } from '#/core/store/armazemEmMemoria';
import { EventoStore, PaginaStore } from '#/core/store/caixas';
import { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import {
  EVENTOS_POR_PAGINA,
  type EventosDataSource,
  type Janela,
} from '#/features/viagens/dados/EventosDataSource';
import { PedidoRepository } from '#/features/viagens/dados/PedidoRepository';
import { servicosAereosDosPedidos } from '#/features/viagens/dados/regrasDoPedido';
import { TabelaDeEventosRepository } from '#/features/viagens/dados/TabelaDeEventosRepository';
import { Evento } from '#/models/assistencia';
import { UsuarioLogado } from '#/models/usuarios';
import { pedidos as pedidosDoBackend } from '../../../../backend/dados/pedidos';
import { planos as planosDoBackend } from '../../../../backend/dados/planos';
import {
  ObjetosDosEventos,
  type TiposDeObjeto,
  temObjeto,
  tipoDeObjeto,
  tiposDeObjeto,
} from './ObjetosDosEventos';
import { TabelaDeEventosBloc, type TabelaDeEventosState } from './TabelaDeEventosBloc';

const ANA = new UsuarioLogado({ id: 7, nome: 'Ana' });
const NOVO = 5000;

/**
 * Two kinds of events below use this same function. ObjetosDosEventos keeps one source for each
 * function, not for each kind, so items and payments share one source and the ids of their plans
 * go out in one request. Two separate arrow functions would make two requests.
 */
const planos = (ler: Ler) => {
  const repositorio = ler(PlanoRepository);
  return {
    consultar: (ids: readonly number[]) => repositorio.consultarGuardados(ids),
    buscar: (ids: readonly number[]) => repositorio.sincronizarPlanosPorIds(ids),
  };
};
/**
 * `consultar` ignores the ids and gives all stored orders, which the contract of a source allows.
 * A list reports possible new events only if it contains the order NOVO, so other changes to
 * orders refresh the objects without fetching the events again.
 */
const pedidos = (ler: Ler) => {
  const repositorio = ler(PedidoRepository);
  return {
    consultar: () => repositorio.consultarTodos(),
    buscar: (ids: readonly number[]) => repositorio.consultarPedidosPorIds(ids),
    ouvir: (aoMudar: (haOutrosEventos: boolean) => void) =>
      repositorio.pedidosStream.ouvir(({ itens }) => aoMudar(itens.some(({ id }) => id === NOVO))),
  };
};
const semCartao = () => null;
/**
 * The function in the middle picks the part of a record that an event is about: the item with the
 * event's own id, the first payment of the plan, or the whole order. If a plan has no payments,
 * `pagamentos[0]` is undefined and the event counts as having no object.
 */
const tipos: TiposDeObjeto = {
  EventoDeItemDePlano: tipoDeObjeto(planos, (plano, { id }) => plano.itemDoPlanoPorId(id), semCartao),
  EventoDePagamento: tipoDeObjeto(planos, (plano) => plano.pagamentos[0], semCartao),
  EventoDeServico: tipoDeObjeto(pedidos, (pedido) => pedido, semCartao),
};

/** Ana's phone, whose network the test can turn off. */
async function preparar() {
  // The kinds have to be replaced in the scope before the bloc is read from it, so that the bloc
  // works with the table above and not with the app's own kinds.
  const aparelho = await aparelhoDeTeste('ana', {
    trocar: (escopo) => escopo.prover(tiposDeObjeto, () => tipos),
  });
  // Gives the query of each request whose path ends like this, in the order of the requests. Tests
  // use its length to count requests and `$skip` to tell pages apart.
  const consultas = (final: string) =>
    aparelho.backend.requests.filter(({ path }) => path.endsWith(final)).map(({ query }) => query);
  return { ...aparelho, bloc: aparelho.ler(TabelaDeEventosBloc), consultas };
}

type EventoDoBloc = Parameters<TabelaDeEventosBloc['enviar']>[0];
const carregar = { caso: 'CarregarTabelaDeEventosEvent', isConsultor: false } as const;
const carregarMais = { caso: 'CarregarMaisEventosEvent' } as const;
const sincronizar = { caso: 'SincronizarTabelaDeEventosEvent', deNovo: true } as const;

/** Sends an event and waits until the state has this case. */
const apos = (bloc: TabelaDeEventosBloc, evento: EventoDoBloc, caso: TabelaDeEventosState['caso']) =>
  new Promise<TabelaDeEventosState>((pronto) => {
    // Listening starts before the event is sent, so a state that comes at once isn't missed. The
    // promise gives the first state with this case, even if the bloc has moved on by the time it
    // resolves.
    const parar = bloc.ouvir((state) => {
      if (state.caso !== caso) return;
      parar();
      // Wait a moment longer, until the handler has ended, too.
      setTimeout(() => pronto(state));
    });
    bloc.enviar(evento);
  });

/**
 * Counts the entries without an object. Events of kinds that the table lacks have no entry and so
 * don't count. In the map of the first events, `values` gives the records, since only `get` looks
 * for the objects; there this would count missing records.
 */
const semObjeto = ({ objetosDosEventos }: TabelaDeEventosState) =>
  [...objetosDosEventos.values()].filter((objeto) => !objeto).length;

test('the latest events come with their records, and are there offline the next time', async () => {
  const { escopo, bloc, consultas, mudarRede } = await preparar();
  const state = await apos(bloc, carregar, 'DadosDeViagemSincronizados');
  expect([state.eventos.length, semObjeto(state)]).toEqual([50, 0]);
  // There is one request for each kind of record, and each id appears once.
  for (const recurso of ['expense/planos', 'pedidos']) {
    // `outras` holds any further requests for the same resource, so its length must be 0. The ids
    // come as one text separated by commas; if one appeared twice, the set would be smaller than
    // the list.
    const [{ identificadores = '' } = {}, ...outras] = consultas(recurso);
    const ids = identificadores.split(',');
    expect([outras.length, new Set(ids).size]).toEqual([0, ids.length]);
  }

  mudarRede('nenhuma');
  // A second bloc in the same scope has no state of its own yet, so without a network its 50
  // events and their objects can only come from what the first one stored. The count of requests
  // stays at 1.
  const reaberto = escopo.criar(TabelaDeEventosBloc);
  const guardado = await apos(reaberto, carregar, 'TabelaDeEventosSemConexao');
  expect([guardado.eventos.length, semObjeto(guardado)]).toEqual([50, 0]);
  expect(consultas('eventos')).toHaveLength(1);
});

test('the first events to be seen come without reading the plans behind them, and then all of them', async () => {
  const { escopo, bloc, mudarRede } = await preparar();
  await apos(bloc, carregar, 'DadosDeViagemSincronizados');
  mudarRede('nenhuma');
  const { EventoDeItemDePlano: tipo } = tipos;
  // The spy works because ObjetosDosEventos reads `objeto` from the kind at each call and keeps no
  // copy of the function.
  const procurar = vi.spyOn(tipo as { objeto: (...de: unknown[]) => object | undefined }, 'objeto');
  // `apos` would wait a moment longer after the state, and in that time the map of all events
  // could be built, which calls `objeto` as well. This promise resolves at once, so the spy sees
  // only what the first map does.
  const primeiros = await new Promise<TabelaDeEventosState>((pronto) => {
    const reaberto = escopo.criar(TabelaDeEventosBloc);
    reaberto.ouvir((state) => state.caso === 'TabelaDeEventosCarregada' && pronto(state));
    reaberto.enviar(carregar);
  });
  const despesa = primeiros.eventos.find(({ tipoEvento }) => tipoEvento === 'EventoDeItemDePlano') as Evento;
  expect(procurar).not.toHaveBeenCalled();
  // Asking whether the object is there looks only at the record and doesn't call `objeto`. The
  // `get` that follows does, and it remembers the result, which makes one call in all.
  expect(temObjeto(primeiros.objetosDosEventos, despesa)).toBe(true);
  expect(primeiros.objetosDosEventos.get(despesa)).toMatchObject({ id: despesa.id });
  expect(procurar).toHaveBeenCalledTimes(1);
});

// The record is found but gives no object. Until all events are read, the record is enough for the
// event to count as there. The full map then has to replace the first one, although `get` gives
// undefined in both: `construirMapaDeEventos` treats a first map as changed from the start.
// Otherwise it would give that map back, and the event would still count as there.
test('also if all events were seen first, one that has disappeared from its record counts as gone', async () => {
  const fonte = { consultar: async () => [{ id: 1 }], buscar: async () => undefined };
  const semItem = tipoDeObjeto(
    () => fonte,
    () => undefined,
    semCartao,
  );
  // The source ignores the scope, and nothing else in this test may read from it, so any use of
  // `ler` fails the test.
  const objetos = new ObjetosDosEventos({ EventoDePagamento: semItem }, () => expect.unreachable());
  const evento = new Evento({ id: 1, idPai: 1, tipoEvento: 'EventoDePagamento', data: DataHora.agora() });
  const primeiros = await objetos.primeiros([evento]);
  const todos = await objetos.construirMapaDeEventos([evento], primeiros);
  expect([primeiros, todos].map((mapa) => temObjeto(mapa, evento))).toEqual([true, false]);
});

test('older events come page by page and year by year, until there are no more', async () => {
  const { bloc, consultas } = await preparar();
  await apos(bloc, carregar, 'DadosDeViagemSincronizados');
  let state = bloc.state;
  // The limit of 20 requests ends the loop if the list never becomes complete, so that the test
  // fails at the checks below instead of running on.
  while (!state.carregamentoCompleto && consultas('eventos').length < 20) {
    state = await apos(bloc, carregarMais, 'DadosDeViagemSincronizados');
  }
  const anos = consultas('eventos').map(({ $skip, inicio = '' }) => [$skip, inicio.slice(0, 4)]);
  const [[, ano = ''] = []] = anos;
  // A request with `$skip` 0 opens a new period. Compared with the year in which the first period
  // begins, the periods have to begin 0, 1, 2 and 3 years earlier, with none left out or asked for
  // twice.
  expect(anos.filter(([skip]) => skip === '0').map(([, inicio]) => Number(inicio) - Number(ano))).toEqual([
    0, -1, -2, -3,
  ]);
  // The kind is part of the key, so two events of different kinds may have the same id without
  // counting as a repetition.
  expect(new Set(state.eventos.map(({ tipoEvento, id }) => tipoEvento + id)).size).toBe(state.eventos.length);
  expect(state.eventos.length).toBeGreaterThan(100);
  const pedidas = anos.length;
  await apos(bloc, carregarMais, 'MaisEventosCarregados');
  expect(consultas('eventos')).toHaveLength(pedidas);
});

test('if the list begins anew while a page is fetched, it has no gap', async () => {
  const { backend, bloc, consultas } = await preparar();
  await apos(bloc, carregar, 'DadosDeViagemSincronizados');
  backend.delay('GET /api/core.1/eventos', 60);
  bloc.enviar(carregarMais);
  const { eventos } = await apos(bloc, sincronizar, 'TabelaDeEventosSincronizada');
  expect(eventos).toHaveLength(50);
  await apos(bloc, carregarMais, 'MaisEventosCarregados');
  // The second page starts at 38, not at 50, so it overlaps the first by 12 events. The page that
  // was under way when the list began anew must not count as loaded: the list has 50 events
  // afterwards, and 38 is asked for once more. If the next request went further, the events
  // between would be missing.
  expect(consultas('eventos').map(({ $skip }) => $skip)).toEqual(['0', '38', '0', '38']);
});

test('people who come back to the app find the agenda as they left it, and what is new', async () => {
  const { bloc } = await preparar();
  await apos(bloc, carregar, 'DadosDeViagemSincronizados');
  await apos(bloc, carregarMais, 'DadosDeViagemSincronizados');
  const vistos: number[] = [];
  bloc.ouvir(({ eventos }) => vistos.push(eventos.length));
  await apos(bloc, carregar, 'DadosDeViagemSincronizados');
  // Two pages give 38 + 50 = 88 different events. Loading again must not show fewer in any state
  // on the way. Only the synchronisation with `deNovo` goes back to the latest 50.
  expect(new Set(vistos)).toEqual(new Set([88]));
  expect((await apos(bloc, sincronizar, 'TabelaDeEventosSincronizada')).eventos).toHaveLength(50);
});

/**
 * Both ends are included, so `deAte(153, 202)` has 50 numbers. `deAte(1, 0)` is empty, which the
 * test with random trips relies on when there are none.
 */
const deAte = (de: number, ate: number) => Array.from({ length: ate - de + 1 }, (_, i) => de + i);
const semO100 = (ids: readonly number[]) => ids.filter((id) => id !== 100);
// Three pages reach 2 × 38 + 50 = 126 events, at first the ids 200 to 75. After the change, the
// same three pages go from 202 to 76 without 100, and 75 stays although it wasn't fetched. Twelve
// pages reach 468 events, down to -267; the refresh reads ten of them, which is 392 events down to
// -190, and keeps the older ones. With `deNovo`, one page from 202 to 153 is all that remains.
test.each([
  ['all pages that people had, and what is older stays', 3, false, 3, semO100(deAte(75, 202))],
  ['after a restart, the latest ones', 3, true, 1, deAte(153, 202)],
  ['ten pages at most, and what is older stays', 12, false, 10, semO100(deAte(-267, 202))],
])('a refresh fetches %s', async (_, tinha, deNovo, pedidas, ficam) => {
  const armazem = armazemEmMemoria();
  const hoje = DataHora.agora().inicioDoDia;
  // Each id is one hour later than the one before, and 190 falls on the start of today. The first
  // page, from 200 to 151, therefore already reaches today, and the first synchronisation needs no
  // further page.
  const evento = (id: number) =>
    new Evento({ id, idPai: 0, tipoEvento: 'EventoDePagamento', data: hoje.mais({ horas: id - 190 }) });
  let todos = deAte(-600, 200).reverse();
  const consultarEventosDaApi = vi.fn(async (pagina: number) => {
    const { $skip, $top } = consultaDaPagina(pagina, EVENTOS_POR_PAGINA);
    return todos.slice($skip, $skip + $top).map(evento);
  });
  const daApi = { consultarEventosDaApi } as unknown as EventosDataSource;
  const tabela = new TabelaDeEventosRepository(daApi, new EventoStore(armazem), new PaginaStore(armazem));
  await tabela.sincronizarTabelaDeEventos(false);
  for (let vez = 1; vez < tinha; vez++) await tabela.carregarMaisEventos(false);
  // One was deleted elsewhere, and two came in.
  todos = [202, 201, ...semO100(todos)];
  // Forgets the calls that built up the pages, so that only those of the refresh are counted.
  consultarEventosDaApi.mockClear();
  await tabela.sincronizarTabelaDeEventos(false, deNovo);
  expect(consultarEventosDaApi).toHaveBeenCalledTimes(pedidas);
  expect((await tabela.consultarEventos()).map(({ id }) => id)).toEqual(ficam);
});

test('however much comes in while people are away, the agenda has no gap, and they can load every older event', async () => {
  const hoje = DataHora.agora().inicioDoDia;
  const evento = (id: number, horas: number) =>
    new Evento({ id, idPai: 0, tipoEvento: 'EventoDePagamento', data: hoje.mais({ horas }) });
  // Up to 60 trips, one on each coming day. Their ids are negative so that they can't clash with
  // those of the past events, which count up from 1.
  const viagens = fc.nat(60).map((quantas) => deAte(1, quantas).map((id) => evento(-id, 24 * id)));
  // Up to 130 events can come in between two visits. That is more than the 126 that three pages
  // reach, so a refresh of the latest pages alone may not meet what is stored.
  const visita = fc.record({ chegam: fc.nat(130), carregam: fc.nat(5) });
  await fc.assert(
    fc.asyncProperty(viagens, fc.array(visita, { maxLength: 8 }), async (futuros, visitas) => {
      let ultimo = 150;
      const consultarEventosDaApi = async (pagina: number, { inicio, fim }: Janela) => {
        const { $skip, $top } = consultaDaPagina(pagina, EVENTOS_POR_PAGINA);
        const daJanela = todos().filter(({ data }) => data.comparar(inicio) >= 0 && data.comparar(fim) < 0);
        return daJanela.toReversed().slice($skip, $skip + $top);
      };
      // The list is built anew for each request, so it includes what has come in since. It runs
      // from the oldest to the newest: even after eight visits with 130 events each, the last id
      // is 1190, at 1810 hours before today, and the trips still come after it.
      const todos = () => [...deAte(1, ultimo).map((id) => evento(id, id - 3000)), ...futuros];
      const armazem = armazemEmMemoria();
      const daApi = { consultarEventosDaApi } as unknown as EventosDataSource;
      const tabela = new TabelaDeEventosRepository(daApi, new EventoStore(armazem), new PaginaStore(armazem));
      const conferir = async () => {
        const guardados = await tabela.consultarEventos();
        // What is stored has to be an unbroken end of the full list, however long it is. A gap, a
        // repetition or a wrong order would make the two differ. An empty agenda fails too,
        // because `slice(-0)` gives the whole list.
        expect(guardados).toEqual(todos().slice(-guardados.length));
        return guardados.length;
      };
      for (const { chegam, carregam } of visitas) {
        ultimo += chegam;
        await tabela.sincronizarTabelaDeEventos(false);
        await conferir();
        for (let vez = 0; vez < carregam; vez++) await tabela.carregarMaisEventos(false);
        await conferir();
      }
      await tabela.sincronizarTabelaDeEventos(false);
      // In the end, older pages are loaded until the repository says that there are no more. The
      // final count shows that it doesn't say so too early.
      while (!(await tabela.consultarSincronizacaoDaTabelaDeEventos()).isFinalPage) {
        await tabela.carregarMaisEventos(false);
      }
      expect(await conferir()).toBe(todos().length);
    }),
    { numRuns: 40 },
  );
});

test('years without events aren’t fetched again, and the agenda stays complete', async () => {
  const hoje = DataHora.agora().inicioDoDia;
  let ids = [1, 2, 3];
  // Ignores the number of the page, since three events fit in one, but respects the period: its
  // start is included and its end is not. Earlier periods are therefore empty.
  const consultarEventosDaApi = vi.fn(async (_: number, { inicio, fim }: Janela) =>
    ids
      .map(
        (id) => new Evento({ id, idPai: 0, tipoEvento: 'EventoDePagamento', data: hoje.mais({ dias: -id }) }),
      )
      .filter(({ data }) => data.comparar(inicio) >= 0 && data.comparar(fim) < 0),
  );
  const armazem = armazemEmMemoria();
  const daApi = { consultarEventosDaApi } as unknown as EventosDataSource;
  const tabela = new TabelaDeEventosRepository(daApi, new EventoStore(armazem), new PaginaStore(armazem));
  const ehCompleta = async () => (await tabela.consultarSincronizacaoDaTabelaDeEventos()).isFinalPage;
  await tabela.sincronizarTabelaDeEventos(false);
  while (!(await ehCompleta())) await tabela.carregarMaisEventos(false);
  consultarEventosDaApi.mockClear();
  // The oldest was deleted elsewhere.
  ids = [1, 2];
  await tabela.sincronizarTabelaDeEventos(false);
  // One request is enough to notice that event 3 is gone, although it was the oldest. The agenda
  // also has to remain complete; otherwise people would be offered older events, and the empty
  // years would be searched again.
  expect(consultarEventosDaApi).toHaveBeenCalledTimes(1);
  expect([(await tabela.consultarEventos()).map(({ id }) => id), await ehCompleta()]).toEqual([[2, 1], true]);
});

test('the next start finds the first events without reading the older ones, and then the same ones among all', async () => {
  const armazem = armazemEmMemoria();
  const store = new EventoStore(armazem);
  const hoje = DataHora.agora().inicioDoDia;
  // Id 40 is today, so the first events, 29 to 60, go from 11 days ago to 20 days ahead. Loading
  // the older page with 1 to 10 must not change this choice.
  const evento = (id: number) =>
    new Evento({ id, idPai: 0, tipoEvento: 'EventoDePagamento', data: hoje.mais({ dias: id - 40 }) });
  const paginas = [deAte(11, 60), deAte(1, 10)];
  const consultarEventosDaApi = async () => (paginas.shift() ?? []).map(evento);
  const daApi = { consultarEventosDaApi } as unknown as EventosDataSource;
  const tabela = new TabelaDeEventosRepository(daApi, store, new PaginaStore(armazem));
  const primeiros = async () => (await tabela.consultarPrimeiros()).map(({ id }) => id);
  await tabela.sincronizarTabelaDeEventos(false);
  expect(await primeiros()).toEqual(deAte(29, 60));
  await tabela.carregarMaisEventos(false);
  expect(await primeiros()).toEqual(deAte(29, 60));

  await armazem.fechar();
  // The spy shows that the 32 first events don't come from reading the whole box.
  const lerTodos = vi.spyOn(store, 'fetchAll');
  const vistos = await tabela.consultarPrimeiros();
  expect([vistos.length, lerTodos.mock.calls]).toEqual([32, []]);
  // What has changed since is taken from the list.
  const mudado = evento(60).copyWith({ data: hoje.mais({ dias: 30 }) });
  await store.put(mudado);
  const todos = await tabela.consultarEventos();
  expect(todos.map(({ id }) => id)).toEqual(deAte(1, 60));
  // Index 28 holds id 29, so this compares the 31 events from 29 to 59 with those seen first. They
  // have to be the same instances, because the maps of objects have the events themselves as keys.
  // Event 60 is left out since it was changed; its new date, 30 days ahead, keeps it last.
  expect(todos.slice(28, 59).every((cada, i) => cada === vistos[i])).toBe(true);
  expect(todos.at(-1)).toEqual(mudado);
});

test('people with many trips in the future see those of today, too', async () => {
  const hoje = DataHora.agora().inicioDoDia;
  const eventoAs = (hora: number) =>
    new Evento({ id: hora, idPai: 0, tipoEvento: 'EventoDeServico', data: hoje.mais({ horas: hora }) });
  // The hours go down from 120 to -79, so the event at the start of today has index 120. The pages
  // begin at 0, 38 and 76, and only the third, which ends at 125, contains it. The first
  // synchronisation has to fetch all three, and the next request is for page 4.
  const todos = Array.from({ length: 200 }, (_, i) => eventoAs(120 - i));
  const paginas: number[] = [];
  const consultarEventosDaApi = async (pagina: number) => {
    paginas.push(pagina);
    const { $skip, $top } = consultaDaPagina(pagina, EVENTOS_POR_PAGINA);
    return todos.slice($skip, $skip + $top);
  };
  const armazem = armazemEmMemoria();
  const daApi = { consultarEventosDaApi } as unknown as EventosDataSource;
  const tabela = new TabelaDeEventosRepository(daApi, new EventoStore(armazem), new PaginaStore(armazem));
  await tabela.sincronizarTabelaDeEventos(false);
  expect(await tabela.consultarEventos()).toContainEqual(eventoAs(0));
  await tabela.carregarMaisEventos(false);
  expect(paginas).toEqual([1, 2, 3, 4]);
});

test.each([
  ['eventos', sincronizar, 'FalhaAoSincronizarTabelaDeEventos'],
  ['eventos', carregarMais, 'FalhaAoCarregarMaisEventos'],
  ['pedidos', carregarMais, 'FalhaAoSincronizarDadosDeViagem'],
] as const)(
  'when GET %s fails on %o, what is there stays, and the next time works',
  async (recurso, evento, falha) => {
    const { backend, bloc } = await preparar();
    await apos(bloc, carregar, 'DadosDeViagemSincronizados');
    backend.fail(`GET /api/core.1/${recurso}`, { status: 500, body: 'x' });
    // Depending on the step that fails, a further page of events may already be there, so 50 is
    // the least and not the exact number.
    expect((await apos(bloc, evento, falha)).eventos.length).toBeGreaterThanOrEqual(50);
    expect(semObjeto(await apos(bloc, evento, 'DadosDeViagemSincronizados'))).toBe(0);
  },
);

test('trips appear even if plans can’t be fetched; plans are fetched the next time', async () => {
  const { backend, bloc, ler } = await preparar();
  backend.fail('GET /api/core.1/expense/planos', { status: 500, body: 'x' });
  const casos: string[] = [];
  bloc.ouvir(({ caso }) => casos.push(caso));
  const { objetosDosEventos } = await apos(bloc, carregar, 'FalhaAoSincronizarDadosDeViagem');
  const tem = (tipo: string) =>
    [...objetosDosEventos].some(([{ tipoEvento }, objeto]) => tipoEvento === tipo && objeto);
  expect([tem('EventoDeServico'), tem('EventoDeItemDePlano')]).toEqual([true, false]);
  // This would take captured expenses out of the agenda, in favour of those in the plans.
  expect(casos).not.toContain('PlanosDosEventosSincronizados');
  // A change on the device doesn't hide that the plans are missing.
  await ler(PedidoRepository).marcarAutorizacaoReenviada(501);
  await vi.waitFor(() => expect(bloc.state.caso).toBe('ObjetosAtualizados'));
  // The change to the order leads to a new state with another case. The failure has to be carried
  // over into it until a synchronisation has fetched the plans.
  expect(bloc.state.falhou).toBe(true);
  const depois = await apos(bloc, sincronizar, 'DadosDeViagemSincronizados');
  expect([semObjeto(depois), depois.falhou]).toEqual([0, false]);
});

test('after a change during the request, the list is fetched once more', async () => {
  const { backend, bloc, consultas } = await preparar();
  await apos(bloc, carregar, 'DadosDeViagemSincronizados');
  backend.delay('GET /api/core.1/eventos', 60);
  bloc.enviar(sincronizar);
  // The second request has to be under way before the others are sent. The three that follow are
  // then joined into one more request, the third. The page loaded at the end makes the fourth,
  // which shows that no other synchronisation was still waiting.
  await vi.waitFor(() => expect(consultas('eventos')).toHaveLength(2));
  for (let vez = 0; vez < 3; vez++) bloc.enviar(sincronizar);
  await vi.waitFor(() => expect(consultas('eventos')).toHaveLength(3));
  await apos(bloc, carregarMais, 'DadosDeViagemSincronizados');
  expect(consultas('eventos')).toHaveLength(4);
});

test('a changed order changes only its own object, and no event', async () => {
  const { bloc, ler } = await preparar();
  const antes = await apos(bloc, carregar, 'DadosDeViagemSincronizados');
  const pedidos = ler(PedidoRepository);
  const [voo] = servicosAereosDosPedidos([await pedidos.consultarPedidoPorId(501)]);
  // Listens before the order is changed and takes the very first state after it, so an extra state
  // in between would be noticed.
  const depois = new Promise<TabelaDeEventosState>((pronto) => void bloc.ouvir(pronto));
  await pedidos.atualizarServicoAereo(await pedidos.consultarPedidoPorId(501), voo?.id ?? 0, {
    fezCheckIn: true,
  });
  const { caso, eventos, objetosDosEventos } = await depois;
  expect([caso, eventos]).toEqual(['ObjetosAtualizados', antes.eventos]);
  expect(eventos).toBe(antes.eventos);
  // The events are the same instances, so both maps can be asked with the same keys. Objects with
  // equal content are kept from the earlier map; only what belongs to order 501 may differ.
  const mudados = eventos.filter(
    (evento) => objetosDosEventos.get(evento) !== antes.objetosDosEventos.get(evento),
  );
  expect(new Set(mudados.map(({ idPai }) => idPai))).toEqual(new Set([501]));
});

test('what people have captured is sent before the events are fetched: else the agenda would show it twice', async () => {
  const { ler, bloc } = await preparar();
  await apos(bloc, carregar, 'DadosDeViagemSincronizados');
  const passos: string[] = [];
  vi.spyOn(ler(Carteiro), 'enviar').mockImplementation(async () => {
    // The pause makes the order of steps visible: if the bloc didn't wait for the sending to end,
    // its own state would be noted before 'enviado'.
    await umMomento();
    passos.push('enviado');
  });
  bloc.ouvir(({ caso }) => passos.push(caso));
  await apos(bloc, sincronizar, 'TabelaDeEventosSincronizada');
  expect(passos.slice(0, 2)).toEqual(['enviado', 'SincronizandoTabelaDeEventos']);
});

test('a synchronisation without news changes no event and no object', async () => {
  const { bloc } = await preparar();
  const antes = await apos(bloc, carregar, 'DadosDeViagemSincronizados');
  const depois = await apos(bloc, sincronizar, 'DadosDeViagemSincronizados');
  expect(depois.eventos).toBe(antes.eventos);
  // The same map comes back only if each object has kept its content and no event was added or
  // removed.
  expect(depois.objetosDosEventos).toBe(antes.objetosDosEventos);
});

test('what the agenda shows stays when the list of plans begins anew, unless the back-end doesn’t have it any more', async () => {
  const { backend, bloc, ler } = await preparar();
  const antes = await apos(bloc, carregar, 'DadosDeViagemSincronizados');
  const planos = ler(PlanoRepository);
  const faltaram: number[] = [];
  bloc.ouvir((state) => faltaram.push(semObjeto(state)));
  await planos.sincronizar(ANA.id);
  const depois = await apos(bloc, sincronizar, 'DadosDeViagemSincronizados');
  // The highest count over all states must be 0, so no object was missing even for a moment. If
  // there had been no state at all, `Math.max` would give -Infinity and the check would fail.
  expect([Math.max(...faltaram), depois.objetosDosEventos === antes.objetosDosEventos]).toEqual([0, true]);

  const [despesa] = antes.eventos.filter(({ tipoEvento }) => tipoEvento === 'EventoDeItemDePlano');
  // For an expense, `idPai` is the id of its plan. Once the plan is gone from the back-end and the
  // list has been synchronised, reading the objects again must no longer find it.
  backend.dados.ler(planosDoBackend).delete(despesa?.idPai ?? 0);
  await planos.sincronizar(ANA.id);
  const semEle = await apos(bloc, { caso: 'ObjetosAlteradosEvent' }, 'ObjetosAtualizados');
  expect(semObjeto(semEle)).toBeGreaterThan(0);
});

test('after an order that the agenda doesn’t know, the list is fetched anew', async () => {
  const { backend, bloc, ler, consultas } = await preparar();
  await apos(bloc, carregar, 'DadosDeViagemSincronizados');
  const todos = backend.dados.ler(pedidosDoBackend);
  const novo = todos.find(({ id }) => id === 502);
  if (novo) todos.unshift({ ...novo, id: NOVO });
  await ler(PedidoRepository).sincronizar(ANA);
  // The test sends nothing to the bloc here. The second request has to come from the source's
  // listener, which finds NOVO in the list of orders.
  await vi.waitFor(() => expect(consultas('eventos')).toHaveLength(2));
});

test('once there is a connection again, the list is fetched anew', async () => {
  const { bloc, mudarRede } = await preparar();
  mudarRede('nenhuma');
  expect((await apos(bloc, carregar, 'TabelaDeEventosSemConexao')).eventos).toEqual([]);
  // The synchronisation is asked for while there is still no network. It has to succeed once the
  // connection is back, without the test sending another event.
  const sincronizada = apos(bloc, sincronizar, 'TabelaDeEventosSincronizada');
  mudarRede('wifi');
  expect((await sincronizada).eventos).toHaveLength(50);
});
