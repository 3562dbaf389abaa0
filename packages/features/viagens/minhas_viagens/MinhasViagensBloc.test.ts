import { expect, test, vi } from 'vitest';
import { aparelhoComPerfil } from '#/features/testes/aparelhoComPerfil';
import { PedidoRepository } from '#/features/viagens/dados/PedidoRepository';
import { servicosDoPedido } from '#/features/viagens/dados/regrasDoPedido';
import { MinhasViagensBloc } from './MinhasViagensBloc';

/** Ana's phone with her trips. */
async function preparar() {
  const aparelho = await aparelhoComPerfil('ana');
  const bloc = aparelho.ler(MinhasViagensBloc);
  const apos = async (caso: 'AbrirListaEvent' | 'CarregarMaisEvent') => {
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
  expect([bloc.state.itens.length, bloc.state.ehPaginaFinal]).toEqual([20, false]);
  await apos('CarregarMaisEvent');
  expect([bloc.state.itens.length, bloc.state.ehPaginaFinal]).toEqual([25, true]);
  const inicios = bloc.state.itens.map((pedido) => servicosDoPedido(pedido)[0]?.dataInicio.relogio ?? 0);
  expect(inicios).toEqual(inicios.toSorted((a, b) => b - a));
});

test('a mark on a flight is emitted though the order counts as equal; the other orders stay the same objects', async () => {
  const { ler, bloc } = await preparar();
  const antes = bloc.state.itens;
  const pedido = antes.find(({ id }) => id === 501);
  const [voo] = pedido ? servicosDoPedido(pedido) : [];
  if (!pedido || !voo) throw new Error('Ana viaja no pedido 501');
  await ler(PedidoRepository).atualizarServicoAereo(pedido, voo.id, { fezCheckIn: true });
  expect(bloc.state.itens.filter((cada, i) => cada !== antes[i])).toMatchObject([{ id: 501 }]);
});
