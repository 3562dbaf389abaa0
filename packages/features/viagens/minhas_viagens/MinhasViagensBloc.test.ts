import { expect, test, vi } from 'vitest';
import { aparelhoComPerfil } from '#/features/testes/aparelhoComPerfil';
import { PedidoRepository } from '#/features/viagens/dados/PedidoRepository';
import { servicosDoPedido } from '#/features/viagens/dados/regrasDoPedido';
import { MinhasViagensBloc, type MinhasViagensState } from './MinhasViagensBloc';

const esperar = (bloc: MinhasViagensBloc, caso: MinhasViagensState['caso']) =>
  vi.waitFor(() => expect(bloc.state.caso).toBe(caso));

async function preparar() {
  const aparelho = await aparelhoComPerfil('ana');
  const bloc = aparelho.ler(MinhasViagensBloc);
  const pedidas = () => aparelho.backend.requests.filter(({ path }) => path === '/api/core.1/pedidos').length;
  return { ...aparelho, bloc, pedidas };
}

async function comViagens() {
  const tudo = await preparar();
  tudo.bloc.enviar({ caso: 'CarregarMinhasViagensEvent' });
  await esperar(tudo.bloc, 'MinhasViagensSincronizadasState');
  return tudo;
}

test('trips come page by page until there are no more, the latest first', async () => {
  const { bloc, pedidas } = await comViagens();
  expect([bloc.state.pedidos.length, bloc.state.ehUltimaPagina]).toEqual([20, false]);
  bloc.enviar({ caso: 'SincronizarMinhasViagensEvent' });
  bloc.enviar({ caso: 'CarregarMaisMinhasViagensEvent' });
  await esperar(bloc, 'MaisViagensCarregadasState');
  expect([bloc.state.pedidos.length, bloc.state.ehUltimaPagina]).toEqual([25, true]);
  const inicios = bloc.state.pedidos.map((pedido) => servicosDoPedido(pedido)[0]?.dataInicio.relogio ?? 0);
  expect(inicios).toEqual(inicios.toSorted((a, b) => b - a));
  // The list was new a moment ago.
  expect(pedidas()).toBe(2);
});

test('offline, what is on the device is there after a restart, and back online it is fetched anew', async () => {
  const { escopo, mudarRede, pedidas } = await comViagens();
  mudarRede('nenhuma');
  const reaberto = escopo.criar(MinhasViagensBloc);
  reaberto.enviar({ caso: 'CarregarMinhasViagensEvent' });
  await esperar(reaberto, 'SemConexaoState');
  expect(reaberto.state.pedidos).toHaveLength(20);
  reaberto.enviar({ caso: 'CarregarMaisMinhasViagensEvent' });
  await vi.waitFor(() => expect(reaberto.emCurso('CarregarMaisMinhasViagensEvent')).toBe(false));
  expect(reaberto.state.caso).toBe('SemConexaoState');
  const antes = pedidas();
  mudarRede('wifi');
  await esperar(reaberto, 'MinhasViagensSincronizadasState');
  expect(pedidas()).toBeGreaterThan(antes);
});

test('what is chosen stays chosen by its number until a plan has it', async () => {
  const { ler, bloc } = await comViagens();
  const semPlano = bloc.state.pedidos.filter(({ idPlano }) => idPlano === undefined);
  const [um = 0, outro = 0, terceiro = 0] = semPlano.map(({ id }) => id);
  for (const id of [um, outro, terceiro, outro]) bloc.enviar({ caso: 'SelecionarPedidoEvent', id });
  expect(bloc.state.selecionados).toEqual([um, terceiro]);
  const pedidos = ler(PedidoRepository);
  await pedidos.recarregarPedido(um);
  expect(bloc.state.selecionados).toEqual([um, terceiro]);
  await pedidos.vincularPedidoAPlano(um, 134);
  expect(bloc.state.selecionados).toEqual([terceiro]);
});

test('what people mark in a flight is told, though the order counts as equal; the others stay as they are', async () => {
  const { ler, bloc } = await comViagens();
  const antes = bloc.state.pedidos;
  const pedido = antes.find(({ id }) => id === 501);
  const [voo] = pedido ? servicosDoPedido(pedido) : [];
  if (!pedido || !voo) throw new Error('Ana viaja no pedido 501');
  const ouvinte = vi.fn();
  bloc.ouvir(ouvinte);
  await ler(PedidoRepository).atualizarServicoAereo(pedido, voo.id, { fezCheckIn: true });
  expect(ouvinte).toHaveBeenCalledOnce();
  expect(bloc.state.pedidos.filter((cada, i) => cada !== antes[i])).toMatchObject([{ id: 501 }]);
});

test('a failure leaves the list as it was', async () => {
  const { backend, bloc } = await comViagens();
  backend.fail('GET /api/core.1/pedidos', { status: 500 });
  bloc.enviar({ caso: 'CarregarMaisMinhasViagensEvent' });
  await esperar(bloc, 'FalhaAoCarregarMaisViagensState');
  expect(bloc.state.pedidos).toHaveLength(20);
});
