import { doLogin } from '#/base/Escopo';
import { SemSessaoException } from '#/base/falhas';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { ListaBloc } from '#/core/paginacao/ListaBloc';
import { AuxiliarDeSincronizacao } from '#/core/sincronizacao/AuxiliarDeSincronizacao';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { PedidoRepository } from '#/features/viagens/dados/PedidoRepository';
import type { Pedido } from '#/models/pedidos';

/** A person's travel orders, or those in a consultant's care. */
export class MinhasViagensBloc extends ListaBloc<Pedido> {
  static readonly receita = doLogin((ler) => {
    const pedidos = ler(PedidoRepository);
    const { usuario } = ler(UsuarioBloc).state;
    if (!usuario) throw new SemSessaoException();
    return new MinhasViagensBloc(
      {
        publicacoes: pedidos.pedidosStream,
        consultar: () => pedidos.consultar(),
        sincronizar: () => pedidos.sincronizar(usuario),
        carregarMais: () => pedidos.carregarMais(usuario),
      },
      usuario.id,
      ler(ConnectivityService),
      ler(AuxiliarDeSincronizacao),
    );
  });
}
