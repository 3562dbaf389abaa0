/*
 * Tests how the universal search joins results from the device with those of the back-end, and how
 * it copes with late, failed and offline searches. preparar builds the bloc on fakes: two local
 * sources, a fixed connection state and a server whose answers are promises stored by search text.
 * A test sends a text with procurar, waits with pedido until the server has been asked, settles
 * that answer by hand and then reads the state.
 */
import { expect, test, vi } from 'vitest';
import type { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { ResultadoDaBuscaUniversal } from '#/models/busca';
import { BuscaUniversalBloc } from './BuscaUniversalBloc';
import type { BuscaUniversalDataSource } from './dados/BuscaUniversalDataSource';

/**
 * By default the plan's id equals the record's id. A second argument replaces the whole object, so
 * `achado(6, {})` has no plan id at all.
 */
const achado = (idRegistro: number, ids: object = { idPlano: idRegistro }) =>
  new ResultadoDaBuscaUniversal({ idRegistro, tipo: 'Plano', tipoServico: 'PD', ...ids });

type Achados = readonly ResultadoDaBuscaUniversal[];
/**
 * Hands out a promise together with the functions that settle it. The executor runs synchronously,
 * so both placeholders have been replaced before the return.
 */
function resposta() {
  let resolve: (achados: Achados) => void = () => undefined;
  let reject: (erro: Error) => void = () => undefined;
  const promise = new Promise<Achados>((...fim) => {
    [resolve, reject] = fim;
  });
  return { promise, resolve, reject };
}

/** `locais` is what the search on the device finds. The test decides when the back-end answers. */
function preparar({
  locais = [],
  online = true,
}: {
  locais?: ResultadoDaBuscaUniversal[];
  online?: boolean;
} = {}) {
  // One entry per text: asking again for the same text overwrites the earlier answer.
  const respostas = new Map<string, ReturnType<typeof resposta>>();
  const pesquisarNoServidor = (texto: string) => {
    const nova = resposta();
    respostas.set(texto, nova);
    return nova.promise;
  };
  const bloc = new BuscaUniversalBloc(
    { pesquisarNoServidor } as unknown as BuscaUniversalDataSource,
    [
      { tipoDeResultado: 'Plano', pesquisarLocalmente: async () => locais },
      { tipoDeResultado: 'Pedido', pesquisarLocalmente: async () => [] },
    ],
    { isConnected: async () => online } as ConnectivityService,
  );
  const procurar = (texto: string) => bloc.enviar({ caso: 'PesquisarBuscaUniversalEvent', texto });
  const pedido = (texto: string) =>
    vi.waitFor(() => {
      // Throwing makes vi.waitFor try again; if the request never comes, the test fails with this
      // message.
      const pedida = respostas.get(texto);
      if (!pedida) throw new Error(`${texto} ainda não foi pedido`);
      return pedida;
    });
  const ids = () => bloc.state.resultados.map(({ idRegistro }) => idRegistro);
  return { bloc, procurar, pedido, ids };
}

test('what is found on the device stays where it is, and the back-end’s results come below; expenses count as parts of their plans', async () => {
  // The local source gives 3 before 1, but the state is expected to list 1 before 3. The fake
  // returns the same items for whatever text is searched.
  const { bloc, procurar, pedido, ids } = preparar({ locais: [achado(3), achado(1)] });
  procurar('feira');
  const feira = await pedido('feira');
  expect([bloc.state.caso, ids()]).toEqual(['BuscaUniversalResultadosLocais', [1, 3]]);
  // Of these five, 3 is already listed, 5 is an expense of plan 2, and 6 has no id of a plan or an
  // order. That leaves 2 and 9, expected in this order although the answer names 9 first.
  feira.resolve([
    achado(9, { idPedido: 9 }),
    achado(5, { idPlano: 2, idDespesa: 5 }),
    achado(3),
    achado(2),
    achado(6, {}),
  ]);
  await vi.waitFor(() => expect(bloc.state.caso).toBe('BuscaUniversalResultadosDoServidor'));
  expect(ids()).toEqual([1, 3, 2, 9]);

  // With a new connection, the same text is searched for again.
  const vistos: number[][] = [];
  // Records the ids at each change, so that the last check also covers the states in between: none
  // may drop or reorder 1, 3, 2, 9 while the second search runs.
  bloc.ouvir(() => vistos.push(ids()));
  procurar('feira');
  // The settled answer stays stored under 'feira' until the second request replaces it, and
  // resolving it again would do nothing. Hence the wait for the local state first.
  await vi.waitFor(() => expect(bloc.state.caso).toBe('BuscaUniversalResultadosLocais'));
  (await pedido('feira')).resolve([achado(7), achado(2)]);
  await vi.waitFor(() => expect(ids()).toEqual([1, 3, 2, 9, 7]));
  expect(vistos.every((cada) => `${cada}`.startsWith('1,3,2,9'))).toBe(true);
});

test('what only the device finds, such as a locator, stays if the back-end finds nothing', async () => {
  const { bloc, procurar, pedido, ids } = preparar({ locais: [achado(3)] });
  procurar('TM6YMX');
  (await pedido('TM6YMX')).resolve([achado(5, { idPlano: 2, idDespesa: 5 })]);
  await vi.waitFor(() => expect(bloc.state.caso).toBe('BuscaUniversalResultadosDoServidor'));
  expect(ids()).toEqual([3]);
});

test('late answers disturb neither a newer search nor people who have closed it', async () => {
  const { bloc, procurar, pedido, ids } = preparar();
  procurar('feir');
  // Held back until the newer search has been answered, to play the late reply.
  const primeira = await pedido('feir');
  procurar('feira');
  (await pedido('feira')).resolve([achado(2)]);
  await vi.waitFor(() => expect(ids()).toEqual([2]));
  primeira.resolve([achado(1)]);
  procurar('outra');
  const outra = await pedido('outra');
  bloc.enviar({ caso: 'ReiniciarBuscaUniversalEvent' });
  outra.resolve([achado(3)]);
  // The late answer is handled in microtasks. Waiting for the promise and one more turn gives the
  // bloc time to react; otherwise the check could pass too early.
  await outra.promise;
  await Promise.resolve();
  expect(bloc.state).toEqual({ caso: 'BuscaUniversalInicial', resultados: [], texto: '' });
});

test('a failed search isn’t shown as one without results, and keeps those from the device', async () => {
  const { bloc, procurar, pedido, ids } = preparar({ locais: [achado(1)] });
  procurar('feira');
  (await pedido('feira')).reject(new Error('x'));
  await vi.waitFor(() => expect(bloc.state.caso).toBe('BuscaUniversalFalha'));
  expect(ids()).toEqual([1]);
});

// The fake server never answers here, so with nothing on the device the empty state has to come
// about without it.
test.each([
  [[achado(1)], 'BuscaUniversalResultadosLocais'],
  [[], 'BuscaUniversalSemResultados'],
])('offline, only the device is searched', async (locais, tipo) => {
  const { bloc, procurar } = preparar({ locais, online: false });
  procurar('feira');
  await vi.waitFor(() => expect(bloc.state.caso).toBe(tipo));
});
