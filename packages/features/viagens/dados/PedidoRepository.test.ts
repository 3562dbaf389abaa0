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
/** Today's flights from São Paulo to Recife, with a stop. */
const IDA = 501;

async function preparar() {
  const aparelho = await aparelhoDeTeste('ana');
  const pedidos = aparelho.ler(PedidoRepository);
  await pedidos.sincronizar(ANA);
  const ida = await pedidos.consultarPedidoPorId(IDA);
  const [primeiro, segundo] = servicosDoPedido(ida).map(({ id }) => id) as [number, number];
  return { ...aparelho, pedidos, ida, primeiro, segundo };
}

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
    // Both start from the order as it was when the screen was drawn.
    await Promise.all([
      pedidos.atualizarServicoAereo(ida, primeiro, { fezCheckIn: true }),
      pedidos.atualizarServicoAereo(ida, segundo, { foiConcluido: true }),
    ]);
    const doBackend = backend.dados.ler(pedidosDoBackend).find(({ id }) => id === IDA);
    Object.assign(doBackend ?? {}, { statusAutorizacao: 'notificado' });
    await buscar(pedidos);
    const reaberto = escopo.criar(PedidoRepository);
    expect(
      (await voosDe(reaberto)).map(({ fezCheckIn, foiConcluido }) => [fezCheckIn, foiConcluido]),
    ).toEqual([
      [true, undefined],
      [undefined, true],
    ]);
    expect((await voosDe(reaberto)).map(({ statusDaReserva }) => statusDaReserva)).toEqual([
      'ativa',
      'ativa',
    ]);
  },
);

test('a mark doesn’t discard the answer on its way, which says that the flight was moved', async () => {
  const { backend, pedidos, ida, primeiro } = await preparar();
  const doBackend = backend.dados.ler(pedidosDoBackend).find(({ id }) => id === IDA);
  const voo = doBackend?.reservas[0]?.itens[0];
  if (!voo) throw new Error('order 501 has a flight');
  const nova = voo.dataInicio.mais({ minutos: 30 });
  voo.dataInicio = nova;
  backend.delay('GET /api/core.1/pedidos', 100);
  const lista = pedidos.sincronizar(ANA);
  await pedidos.atualizarServicoAereo(ida, primeiro, { fezCheckIn: true });
  await lista;
  const [reserva] = (await pedidos.consultarPedidoPorId(IDA)).reservas;
  expect(reserva?.itens[0]).toMatchObject({ fezCheckIn: true, dataInicio: nova });
});

test('a check-in and an airport belong to the flight that they were for', async () => {
  const { backend, pedidos, ida, primeiro } = await preparar();
  const aeroporto = new Aeroporto({ codigo: 'GRU' });
  await pedidos.atualizarServicoAereo(ida, primeiro, { fezCheckIn: true, aeroporto });
  const doBackend = backend.dados.ler(pedidosDoBackend).find(({ id }) => id === IDA);
  for (const { itens } of [...(doBackend?.reservas ?? []), doBackend?.reservaEscolhida ?? { itens: [] }]) {
    const [voo] = itens;
    if (voo) Object.assign(voo, { dataInicio: voo.dataInicio.mais({ dias: 2 }), codOrigem: 'CGH' });
  }
  await pedidos.recarregarPedido(IDA);
  const [voo] = await voosDe(pedidos);
  expect([voo?.fezCheckIn, voo?.aeroporto]).toEqual([undefined, undefined]);
});

test('of a flight that was moved nobody knows when to leave home until that is worked out anew', async () => {
  const { backend, pedidos, ida, primeiro } = await preparar();
  await pedidos.atualizarServicoAereo(ida, primeiro, {
    calculoDeTrajeto: trajetoDeCasa('07:30').copyWith({ antecedencia: 90 }),
  });
  const trajeto = async () => {
    await pedidos.recarregarPedido(IDA);
    return (await voosDe(pedidos))[0]?.calculoDeTrajeto;
  };
  expect((await trajeto())?.horaDeSaida.horario.text).toBe('07:30');
  const doBackend = backend.dados.ler(pedidosDoBackend).find(({ id }) => id === IDA);
  for (const reserva of [doBackend?.reservaEscolhida, ...(doBackend?.reservas ?? [])]) {
    const voo = reserva?.itens[0];
    Object.assign(voo ?? {}, { dataInicio: voo?.dataInicio.mais({ horas: -2 }) });
  }
  const novo = await trajeto();
  expect(novo?.horaDeSaida.horario.text).toBeUndefined();
  // What people chose stays.
  expect(novo?.antecedencia).toBe(90);
});

test('an order that says the same stays the same object; one that was marked is another', async () => {
  const { pedidos, ida, primeiro } = await preparar();
  const listas: (readonly object[])[] = [];
  pedidos.pedidosStream.ouvir((atualizados) => listas.push(atualizados.itens));
  await pedidos.sincronizar(ANA);
  await pedidos.sincronizar(ANA);
  await pedidos.atualizarServicoAereo(ida, primeiro, { fezCheckIn: true });
  const [antes = [], depois = [], marcada = []] = listas;
  expect(depois.filter((pedido, i) => pedido !== antes[i])).toEqual([]);
  expect(marcada.filter((pedido, i) => pedido !== antes[i])).toMatchObject([{ id: IDA }]);
});

test('a link to a plan isn’t undone by an answer that began before it', async () => {
  const { backend, pedidos } = await preparar();
  backend.delay('GET /api/core.1/pedidos', 60);
  const sincronizacao = pedidos.sincronizar(ANA);
  await vi.waitFor(() => expect(backend.requests.at(-1)?.path).toBe('/api/core.1/pedidos'));
  await pedidos.vincularPedidoAPlano(IDA, 134);
  await sincronizacao;
  expect((await pedidos.consultarPedidoPorId(IDA)).idPlano).toBe(134);
});

test('a trip of the agenda stays on the device, however long ago it was ordered', async () => {
  const { ler, escopo, ...antes } = await preparar();
  await antes.pedidos.carregarMais(ANA);
  const pedidos = escopo.criar(PedidoRepository);
  const evento = { id: 1, data: DataHora.agora() };
  await ler(EventoStore).add([
    new Evento({ ...evento, tipoEvento: 'EventoDeServico', idPai: 525 }),
    // Plans have numbers of their own.
    new Evento({ ...evento, tipoEvento: 'EventoDeItemDePlano', idPai: 524 }),
  ]);
  const ids = async () => (await pedidos.consultarTodos()).map(({ id }) => id);
  expect(await ids()).toEqual(expect.arrayContaining([524, 525]));
  await pedidos.sincronizar(ANA);
  expect(await ids()).toContain(525);
  expect(await ids()).not.toContain(524);
  expect((await pedidos.consultar()).ehPaginaFinal).toBe(false);
});

test('flights that lie ahead learn where they leave from; each airport is asked for once', async () => {
  const { backend, pedidos } = await preparar();
  const completar = async () => pedidos.completarAeroportos(await pedidos.consultarTodos());
  await completar();
  await completar();
  expect((await voosDe(pedidos)).map(({ aeroporto }) => aeroporto?.codigo)).toEqual(['GRU', 'BSB']);
  const pedidas = backend.requests.flatMap(({ path, query }) =>
    path === '/api/core.1/aeroportos' ? query['codAeroporto'] : [],
  );
  expect(pedidas).toHaveLength(new Set(pedidas).size);
});
