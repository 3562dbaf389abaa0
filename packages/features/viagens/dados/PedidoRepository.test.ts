/*
 * Runs the order repository against a test back-end, to show which local values outlive an answer
 * and which ones fall with the flight they belong to. The tests start from preparar, which fills
 * the store with a first synchronisation. Most of them then change the back-end's own record or
 * delay its answer, fetch again, and read the stored order.
 */
import { expect, test, vi } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { EventoStore } from '#/core/store/caixas';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import { trajetoDeCasa } from '#/features/viagens/testes/trajetoDeCasa';
import { Aeroporto, Evento } from '#/models/assistencia';
import type { ServicoAereo } from '#/models/segmentos';
import { UsuarioLogado } from '#/models/usuarios';
import { pedidos as pedidosDoBackend } from '../../../../backend/dados/pedidos';
import { PedidoRepository } from './PedidoRepository';
import { servicosDoPedido } from './regrasDoPedido';

const ANA = new UsuarioLogado({ id: 7, nome: 'Ana' });
/** The order with today's flights from São Paulo to Recife, which have a stop. */
const IDA = 501;

/**
 * The returned ida is the order as it was after the first synchronisation. Tests pass it on later,
 * so the repository must apply a mark to the stored order and not to this older one. The ids are
 * those of its first two services.
 */
async function preparar() {
  const aparelho = await aparelhoDeTeste('ana');
  const pedidos = aparelho.ler(PedidoRepository);
  await pedidos.sincronizar(ANA);
  const ida = await pedidos.consultarPedidoPorId(IDA);
  const [primeiro, segundo] = servicosDoPedido(ida).map(({ id }) => id) as [number, number];
  return { ...aparelho, pedidos, ida, primeiro, segundo };
}

/**
 * The repository reads the stored order first and asks the back-end only if there is none, so this
 * shows what the merge has stored.
 */
const voosDe = async (pedidos: PedidoRepository) =>
  servicosDoPedido(await pedidos.consultarPedidoPorId(IDA)) as ServicoAereo[];

test.each([
  ['the latest orders', (pedidos: PedidoRepository) => pedidos.sincronizar(ANA)],
  ['older ones', (pedidos: PedidoRepository) => pedidos.carregarMais(ANA)],
  ['those of the agenda', (pedidos: PedidoRepository) => pedidos.consultarPedidosPorIds([IDA, 502])],
  ['the order itself', (pedidos: PedidoRepository) => pedidos.recarregarPedido(IDA)],
])(
  'what people marked in a flight is still there after fetching %s, and after a restart',
  async (_, buscar) => {
    const { escopo, backend, pedidos, ida, primeiro, segundo } = await preparar();
    // Both changes get the order as it was when the screen was drawn.
    await Promise.all([
      pedidos.atualizarServicoAereo(ida, primeiro, { fezCheckIn: true }),
      pedidos.atualizarServicoAereo(ida, segundo, { foiConcluido: true }),
    ]);
    // With a changed approval status the answer differs from the stored order. So
    // preservarMarcacoesLocais can't just give back the stored object: the marks have to be
    // carried over into the new one.
    const doBackend = backend.dados.ler(pedidosDoBackend).find(({ id }) => id === IDA);
    Object.assign(doBackend ?? {}, { statusAutorizacao: 'notificado' });
    await buscar(pedidos);
    // A second repository has to get the marks from what was stored, not from the instance that
    // set them.
    const reaberto = escopo.criar(PedidoRepository);
    // Both marks were made from the same old order, yet neither undoes the other, and each stays
    // on its own flight.
    expect(
      (await voosDe(reaberto)).map(({ fezCheckIn, foiConcluido }) => [fezCheckIn, foiConcluido]),
    ).toEqual([
      [true, undefined],
      [undefined, true],
    ]);
    // The status isn't a mark. It is derived again for each received order, from the last booking
    // that contains the flight.
    expect((await voosDe(reaberto)).map(({ statusDaReserva }) => statusDaReserva)).toEqual([
      'ativa',
      'ativa',
    ]);
  },
);

test('a mark on a flight doesn’t discard an answer that comes later and says that the flight was moved', async () => {
  const { backend, pedidos, ida, primeiro } = await preparar();
  const doBackend = backend.dados.ler(pedidosDoBackend).find(({ id }) => id === IDA);
  const voo = doBackend?.reservas[0]?.itens[0];
  if (!voo) throw new Error('order 501 has a flight');
  const nova = voo.dataInicio.mais({ minutos: 30 });
  // Half an hour changes the time but neither the flight number nor, before midnight, the day. For
  // ehOMesmoVoo it is the same flight, so the check-in holds.
  voo.dataInicio = nova;
  // The delay keeps the list under way while the check-in is stored. Awaiting the list before
  // marking would test nothing about their order.
  backend.delay('GET /api/core.1/pedidos', 100);
  const lista = pedidos.sincronizar(ANA);
  await pedidos.atualizarServicoAereo(ida, primeiro, { fezCheckIn: true });
  await lista;
  const [reserva] = (await pedidos.consultarPedidoPorId(IDA)).reservas;
  expect(reserva?.itens[0]).toMatchObject({ fezCheckIn: true, dataInicio: nova });
});

test('a check-in and an airport belong to the flight for which they were stored', async () => {
  const { backend, pedidos, ida, primeiro } = await preparar();
  const aeroporto = new Aeroporto({ codigo: 'GRU' });
  await pedidos.atualizarServicoAereo(ida, primeiro, { fezCheckIn: true, aeroporto });
  const doBackend = backend.dados.ler(pedidosDoBackend).find(({ id }) => id === IDA);
  // A flight stands in the bookings and again in the chosen booking, so it has to be moved in each
  // of them.
  for (const { itens } of [...(doBackend?.reservas ?? []), doBackend?.reservaEscolhida ?? { itens: [] }]) {
    const [voo] = itens;
    // Two days later it counts as another flight, which drops the check-in. The airport goes for
    // its own reason: the stored GRU no longer equals the origin CGH.
    if (voo) Object.assign(voo, { dataInicio: voo.dataInicio.mais({ dias: 2 }), codOrigem: 'CGH' });
  }
  await pedidos.recarregarPedido(IDA);
  const [voo] = await voosDe(pedidos);
  expect([voo?.fezCheckIn, voo?.aeroporto]).toEqual([undefined, undefined]);
});

test('if a flight is moved, the time to leave home is unknown until it is calculated anew', async () => {
  const { backend, pedidos, ida, primeiro } = await preparar();
  await pedidos.atualizarServicoAereo(ida, primeiro, {
    calculoDeTrajeto: trajetoDeCasa('07:30').copyWith({ antecedencia: 90 }),
  });
  const trajeto = async () => {
    await pedidos.recarregarPedido(IDA);
    return (await voosDe(pedidos))[0]?.calculoDeTrajeto;
  };
  // A fetch without a move keeps the time, so its loss further down comes from the move alone.
  expect((await trajeto())?.horaDeSaida.horario.text).toBe('07:30');
  const doBackend = backend.dados.ler(pedidosDoBackend).find(({ id }) => id === IDA);
  for (const reserva of [doBackend?.reservaEscolhida, ...(doBackend?.reservas ?? [])]) {
    const voo = reserva?.itens[0];
    // Now no stored version of the flight has the same start and end, so semHorarios empties both
    // times of the trajectory and leaves its other values.
    Object.assign(voo ?? {}, { dataInicio: voo?.dataInicio.mais({ horas: -2 }) });
  }
  const novo = await trajeto();
  expect(novo?.horaDeSaida.horario.text).toBeUndefined();
  // Only the times are gone: people chose these 90 minutes.
  expect(novo?.antecedencia).toBe(90);
});

test('an order without changes stays the same object; one with a new mark is another object', async () => {
  const { pedidos, ida, primeiro } = await preparar();
  const listas: (readonly object[])[] = [];
  // Each change publishes the whole list, so the three calls below give three lists to compare.
  pedidos.pedidosStream.ouvir((atualizados) => listas.push(atualizados.itens));
  await pedidos.sincronizar(ANA);
  await pedidos.sincronizar(ANA);
  await pedidos.atualizarServicoAereo(ida, primeiro, { fezCheckIn: true });
  const [antes = [], depois = [], marcada = []] = listas;
  // The comparison is by identity and position. An equal copy would fail here, because screens
  // rely on the same object to avoid drawing anew.
  expect(depois.filter((pedido, i) => pedido !== antes[i])).toEqual([]);
  expect(marcada.filter((pedido, i) => pedido !== antes[i])).toMatchObject([{ id: IDA }]);
});

test('an older answer doesn’t undo a link to a plan', async () => {
  const { backend, pedidos } = await preparar();
  backend.delay('GET /api/core.1/pedidos', 60);
  const sincronizacao = pedidos.sincronizar(ANA);
  // The link has to fall between request and answer. Without this wait it could be stored before
  // the request is sent, and the answer wouldn't be older than the link.
  await vi.waitFor(() => expect(backend.requests.at(-1)?.path).toBe('/api/core.1/pedidos'));
  await pedidos.vincularPedidoAPlano(IDA, 134);
  await sincronizacao;
  expect((await pedidos.consultarPedidoPorId(IDA)).idPlano).toBe(134);
});

test('a trip in the agenda stays on the device, however long ago it was ordered', async () => {
  const { ler, pedidos } = await preparar();
  await pedidos.consultarPedidosPorIds([524, 525]);
  const evento = { id: 1, data: DataHora.agora() };
  // Only events of services and bookings protect an order. So 525 stays through the next
  // synchronisation, while 524 is protected by nothing.
  await ler(EventoStore).add([
    new Evento({ ...evento, tipoEvento: 'EventoDeServico', idPai: 525 }),
    // The id of a plan, not of an order: they are counted separately.
    new Evento({ ...evento, tipoEvento: 'EventoDeItemDePlano', idPai: 524 }),
  ]);
  const ids = async () => (await pedidos.consultarTodos()).map(({ id }) => id);
  // Both orders are there beforehand, so the absence of 524 later is the work of the
  // synchronisation.
  expect(await ids()).toEqual(expect.arrayContaining([524, 525]));
  await pedidos.sincronizar(ANA);
  expect(await ids()).toContain(525);
  expect(await ids()).not.toContain(524);
  expect((await pedidos.consultar()).ehPaginaFinal).toBe(false);
});

test('flights in the future get the data of their airport; each airport is fetched once', async () => {
  const { backend, pedidos } = await preparar();
  const completar = async () => pedidos.completarAeroportos(await pedidos.consultarTodos());
  await completar();
  // The second run reads the stored orders again, finds the airports in the flights and skips
  // them.
  await completar();
  expect((await voosDe(pedidos)).map(({ aeroporto }) => aeroporto?.codigo)).toEqual(['GRU', 'BSB']);
  const pedidas = backend.requests.flatMap(({ path, query }) =>
    path === '/api/core.1/aeroportos' ? query['codAeroporto'] : [],
  );
  // A code that was asked for twice would make the list longer than its set.
  expect(pedidas).toHaveLength(new Set(pedidas).size);
});
