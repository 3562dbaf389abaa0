/*
 * Runs MinhasViagensBloc against a test phone with its backend, so paging, synchronising and the
 * repository work together. Each test starts from `preparar`, which opens the list and waits until
 * it has been synchronised. The tests then send events or change data and compare the items in the
 * state with those from before.
 */
import { expect, test, vi } from 'vitest';
import { aparelhoComPerfil } from '#/features/testes/aparelhoComPerfil';
import { PedidoRepository } from '#/features/viagens/dados/PedidoRepository';
import { servicosDoPedido } from '#/features/viagens/dados/regrasDoPedido';
import { pedidos } from '../../../../backend/dados/pedidos';
import { MinhasViagensBloc } from './MinhasViagensBloc';

/** Ana's phone with her trips. */
async function preparar() {
  const aparelho = await aparelhoComPerfil('ana');
  const bloc = aparelho.ler(MinhasViagensBloc);
  // Sends an event and waits until it is done. Opening and synchronising are awaited too, since
  // either may still be running and change the items after the event itself has ended.
  const apos = async (caso: 'AbrirListaEvent' | 'CarregarMaisEvent' | 'HaNovidadesEvent') => {
    bloc.enviar({ caso });
    await vi.waitFor(() =>
      expect(bloc.emCurso('AbrirListaEvent', 'SincronizarListaEvent', caso)).toBe(false),
    );
  };
  await apos('AbrirListaEvent');
  return { ...aparelho, bloc, apos };
}

test('trips come page by page until there are no more, the latest first', async () => {
  const { bloc, apos } = await preparar();
  // Ana has 25 orders: the first page brings 20, the second the other 5.
  expect([bloc.state.itens.length, bloc.state.ehPaginaFinal]).toEqual([20, false]);
  await apos('CarregarMaisEvent');
  expect([bloc.state.itens.length, bloc.state.ehPaginaFinal]).toEqual([25, true]);
  // An order without services would count as 0 and so belong at the end.
  const inicios = bloc.state.itens.map((pedido) => servicosDoPedido(pedido)[0]?.dataInicio.relogio ?? 0);
  expect(inicios).toEqual(inicios.toSorted((a, b) => b - a));
});

test('new trips don’t push out the last ones that people look at', async () => {
  const { bloc, apos, backend } = await preparar();
  const vistos = bloc.state.itens.map(({ id }) => id);
  const todos = backend.dados.ler(pedidos);
  const dela = todos.filter(({ id }) => id === 501);
  // Puts two copies of order 501 under new ids at the front of the backend's array, in place.
  todos.unshift(...[9001, 9002].flatMap((id) => dela.map((pedido) => ({ ...pedido, id }))));
  await apos('HaNovidadesEvent');
  const ids = bloc.state.itens.map(({ id }) => id);
  // The 20 orders seen before must remain beside the 2 new ones; their order doesn't matter here.
  expect(ids).toEqual(expect.arrayContaining([9001, 9002, ...vistos]));
});

test('a mark on a flight is emitted though the order counts as equal; the other orders stay the same objects', async () => {
  const { ler, bloc } = await preparar();
  const antes = bloc.state.itens;
  const pedido = antes.find(({ id }) => id === 501);
  const [voo] = pedido ? servicosDoPedido(pedido) : [];
  if (!pedido || !voo) throw new Error('Ana viaja no pedido 501');
  await ler(PedidoRepository).atualizarServicoAereo(pedido, voo.id, { fezCheckIn: true });
  // Compares by identity, position by position. Exactly one object may differ, so a list rebuilt
  // with equal copies would fail.
  expect(bloc.state.itens.filter((cada, i) => cada !== antes[i])).toMatchObject([{ id: 501 }]);
});
