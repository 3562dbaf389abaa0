/*
 * Connects the paged list to the repository of orders: its stream publishes the items, and the
 * list's requests become calls to the repository.
 */
import { SemSessaoException } from '#/base/falhas';
import { ListaBloc } from '#/core/paginacao/ListaBloc';
import { listaDoUsuario } from '#/features/autenticacao/usuario/listaDoUsuario';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { PedidoRepository } from '#/features/viagens/dados/PedidoRepository';
import type { Pedido } from '#/models/pedidos';

/** The list of the user's travel orders. Consultants see those that they look after. */
export class MinhasViagensBloc extends ListaBloc<Pedido> {
  static readonly receita = listaDoUsuario((ler) => {
    const pedidos = ler(PedidoRepository);
    const { usuario } = ler(UsuarioBloc).state;
    // The source needs a user from the start: `sincronizar` and `carregarMais` keep the one read
    // here, and don't follow later changes of the state.
    if (!usuario) throw new SemSessaoException();
    return {
      publicacoes: pedidos.pedidosStream,
      consultar: () => pedidos.consultar(),
      sincronizar: () => pedidos.sincronizar(usuario),
      carregarMais: () => pedidos.carregarMais(usuario),
      abrir: () => pedidos.abrir(),
      deixar: () => pedidos.deixar(),
    };
  });
}
