/*
 * Drives a `ListaBloc` with events and checks the states that come out. The source is a fake with
 * two ways to answer: `consultar` returns a list, while `sincronizar` returns nothing and
 * publishes its list through `publicacoes`, which the bloc listens to. Connectivity and news are
 * the real classes on top of a fake network. Since events are handled asynchronously, tests wait
 * until none is in progress before they look.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { Emissor } from '#/base/Emissor';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { AuxiliarDeSincronizacao } from '#/core/sincronizacao/AuxiliarDeSincronizacao';
import { Novidades } from '#/core/sincronizacao/Novidades';
import type { TipoDeRede } from '#/platform/rede.tipos';
import { ListaBloc } from './ListaBloc';
import type { ListaPublicada } from './ListaPaginada';

afterEach(() => void vi.useRealTimers());

const itens = (...ids: number[]) => ids.map((id) => ({ id }));
const lista = (...ids: number[]): ListaPublicada<{ id: number }> => ({
  itens: itens(...ids),
  ehPaginaFinal: true,
});

function preparar(tipo: TipoDeRede = 'wifi') {
  // Does nothing until the connectivity service starts to listen; then it passes a network change
  // on.
  let mudarRede = (_: TipoDeRede) => {};
  const rede = {
    cabecalhos: {},
    tipo: async () => tipo,
    ouvir: (ouvinte: (novo: TipoDeRede) => void) => {
      mudarRede = ouvinte;
      return () => {};
    },
  };
  const fonte = {
    publicacoes: new Emissor<ListaPublicada<{ id: number }>>(),
    consultar: vi.fn(async () => lista(1, 2)),
    sincronizar: vi.fn(async (_idUsuario: number) => fonte.publicacoes.emitir(lista(2, 3))),
  };
  const conexao = new ConnectivityService(rede);
  const auxiliar = new AuxiliarDeSincronizacao();
  const novidades = new Novidades(conexao, auxiliar, { ouvir: () => () => undefined });
  const bloc = new ListaBloc(fonte, 9, conexao, auxiliar, novidades);
  const casos: string[] = [];
  bloc.ouvir(({ caso, itens }) => casos.push(`${caso} ${itens.map(({ id }) => id).join()}`));
  // Opening a list sends a synchronisation at its end, so both events must be over.
  const terminar = () =>
    vi.waitFor(() => expect(bloc.emCurso('AbrirListaEvent', 'SincronizarListaEvent')).toBe(false));
  return { bloc, fonte, casos, terminar, mudarRede: () => mudarRede('wifi') };
}

test('what the device has comes first, what the back-end says after it, and not again at once', async () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  const { bloc, fonte, casos, terminar, mudarRede } = preparar();
  bloc.enviar({ caso: 'AbrirListaEvent' });
  await terminar();
  expect(casos).toEqual([
    'ListaCarregada 1,2',
    'SincronizandoLista 1,2',
    'ListaAtualizada 2,3',
    'ListaSincronizada 2,3',
  ]);
  expect(fonte.sincronizar).toHaveBeenCalledWith(9);

  // The list is known and fresh by now, so neither the device nor the back-end is asked again.
  bloc.enviar({ caso: 'AbrirListaEvent' });
  await terminar();
  expect([fonte.consultar.mock.calls.length, fonte.sincronizar.mock.calls.length]).toEqual([1, 1]);
  vi.setSystemTime(Date.now() + 5000);
  mudarRede();
  await terminar();
  expect(fonte.sincronizar).toHaveBeenCalledTimes(2);
});

test.each([
  ['offline', 'nenhuma', 'ListaSemConexao 1,2'],
  ['when the back-end fails', 'wifi', 'FalhaAoSincronizarLista 1,2'],
] as const)('%s the list of the device stays', async (_, rede, fim) => {
  const { bloc, fonte, casos, terminar } = preparar(rede);
  // Offline this failure plays no part, as the state ends in `ListaSemConexao`.
  fonte.sincronizar.mockRejectedValue(new Error('x'));
  bloc.enviar({ caso: 'AbrirListaEvent' });
  await terminar();
  expect(casos.at(-1)).toBe(fim);
});

test('who has just seen news fail can try again at once', async () => {
  const { bloc, fonte, terminar } = preparar();
  bloc.enviar({ caso: 'AbrirListaEvent' });
  await terminar();
  fonte.sincronizar.mockRejectedValueOnce(new Error('x'));
  // News fetches although the list is fresh, and fails. The failure clears the time of the last
  // synchronisation, so the next event fetches. That one succeeds, and the last event finds a
  // fresh list: with the opening, three calls.
  for (const caso of ['HaNovidadesEvent', 'SincronizarListaEvent', 'SincronizarListaEvent'] as const) {
    bloc.enviar({ caso });
    await terminar();
  }
  expect([fonte.sincronizar.mock.calls.length, bloc.state.caso]).toEqual([3, 'ListaSincronizada']);
});

test('an old list doesn’t take the place of what came while it was read', async () => {
  const { bloc, fonte, terminar } = preparar('nenhuma');
  fonte.consultar.mockImplementation(async () => {
    // Publishing during the reading makes the list known, so `abrir` drops the 1 and 2 that it
    // gets afterwards. Being offline keeps a synchronisation from replacing the 7.
    fonte.publicacoes.emitir(lista(7));
    return lista(1, 2);
  });
  bloc.enviar({ caso: 'AbrirListaEvent' });
  await terminar();
  expect(bloc.state.itens).toEqual(itens(7));
});

test('when all of a page is dealt with, the next one comes by itself', async () => {
  const { bloc, fonte } = preparar();
  const carregarMais = vi.fn(async () => fonte.publicacoes.emitir(lista(8)));
  Object.assign(fonte, { carregarMais });
  fonte.publicacoes.emitir({ itens: [], ehPaginaFinal: false });
  await vi.waitFor(() => expect(bloc.state.itens).toEqual(itens(8)));
  // This list is empty too, but final, so no further page is asked for.
  fonte.publicacoes.emitir(lista());
  expect(carregarMais).toHaveBeenCalledTimes(1);
});

test('who wants more of a list that comes as a whole gets all of it', async () => {
  const { bloc, fonte } = preparar();
  fonte.publicacoes.emitir({ ...lista(2), ehPaginaFinal: false });
  // The source has no `carregarMais`, so the bloc falls back on `sincronizar`, which publishes 2
  // and 3.
  bloc.enviar({ caso: 'CarregarMaisEvent' });
  await vi.waitFor(() => expect(bloc.state).toMatchObject(lista(2, 3)));
});

test('pages that the device has already are passed over, until something new comes or the list ends', async () => {
  const { bloc, fonte } = preparar();
  // The first page is published before any event. The first event passes over the second 1,2 and
  // stops at the 3, after three calls in all. The next one finds nothing new until the fifth page,
  // which is final. The last one gets no list at all and stops after one call.
  const paginas = [lista(1, 2), lista(1, 2), lista(1, 2, 3), lista(1, 2, 3), lista(1, 2, 3)];
  const seguinte = vi.fn(async () => {
    const pagina = paginas.shift();
    if (pagina) fonte.publicacoes.emitir({ ...pagina, ehPaginaFinal: paginas.length === 0 });
  });
  Object.assign(fonte, { carregarMais: seguinte });
  await seguinte();
  for (const pedidas of [3, 5, 6]) {
    bloc.enviar({ caso: 'CarregarMaisEvent' });
    await vi.waitFor(() => expect(bloc.emCurso('CarregarMaisEvent')).toBe(false));
    expect(bloc.state.itens).toEqual(itens(1, 2, 3));
    expect(seguinte).toHaveBeenCalledTimes(pedidas);
  }
});

test('what more comes is below what people have seen, and stays there until they leave the list', async () => {
  const { bloc, fonte, terminar } = preparar();
  // Each page holds the newest that are left; the rows go by their numbers.
  const paginas = [lista(4, 6, 8), lista(3, 4, 6, 8, 9), lista(1, 3, 4, 5, 6, 8, 9)];
  const seguinte = async () => fonte.publicacoes.emitir(paginas.shift() ?? lista());
  Object.assign(fonte, { carregarMais: seguinte });
  await seguinte();
  // Items keep the number of the request that brought them: 3 and 9 came with the first, 1 and 5
  // with the second. Sorting by that number keeps the published order within each group.
  for (const esperados of [itens(4, 6, 8, 3, 9), itens(4, 6, 8, 3, 9, 1, 5)]) {
    bloc.enviar({ caso: 'CarregarMaisEvent' });
    await vi.waitFor(() => expect(bloc.state.itens).toEqual(esperados));
    // An item that arrives while this event is in progress counts as part of a later page, so it
    // must be over before the next step.
    await vi.waitFor(() => expect(bloc.emCurso('CarregarMaisEvent')).toBe(false));
  }
  fonte.sincronizar.mockImplementation(async () => fonte.publicacoes.emitir(lista(1, 2, 3, 5, 6, 8, 9)));
  bloc.enviar({ caso: 'SincronizarListaEvent' });
  await terminar();
  // The 4 has left. The 2 came with a synchronisation, not with a request for more, so it stands
  // among the first items.
  expect(bloc.state.itens).toEqual(itens(2, 6, 8, 3, 9, 1, 5));
  bloc.enviar({ caso: 'FecharListaEvent' });
  expect(bloc.state.itens).toEqual(itens(1, 2, 3, 5, 6, 8, 9));
});
