/*
 * Provides the two blocs behind travel approvals, one for the list and one for sending. Both
 * recipes read the same repository; the behaviour itself comes from the base classes.
 */
import { doLogin } from '#/base/Escopo';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { ListaBloc } from '#/core/paginacao/ListaBloc';
import { idDoUsuario } from '#/features/autenticacao/usuario/idDoUsuario';
import { listaDoUsuario } from '#/features/autenticacao/usuario/listaDoUsuario';
import { AutorizacaoBloc } from '#/features/autorizacoes/andamento/AutorizacaoBloc';
import { AutorizacoesTravelRepository } from '#/features/autorizacoes/dados/AutorizacoesTravelRepository';
import type { Pedido } from '#/models/pedidos';
import { linhasDoPedido } from './textosDoPedido';

/** The list of travel orders that wait for the user's approval. */
export class AutorizacoesTravelBloc extends ListaBloc<Pedido> {
  static readonly receita = listaDoUsuario((ler) => ler(AutorizacoesTravelRepository));
}

/** Sends approvals of travel orders. */
export class AutorizarPedidoBloc extends AutorizacaoBloc<Pedido, void> {
  /**
   * linhasDoPedido is handed over as a function, not called here. The dialog for a changed order
   * uses the same function for its before and after, so both work with one definition of what
   * people approve.
   */
  static readonly receita = doLogin(
    (ler) =>
      new AutorizarPedidoBloc(
        ler(AutorizacoesTravelRepository),
        idDoUsuario(ler),
        ler(ConnectivityService),
        linhasDoPedido,
      ),
  );
}
