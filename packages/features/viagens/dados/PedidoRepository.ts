import { doLogin } from '#/base/Escopo';
import { PedidoStore } from '#/core/store/caixas';
import type { Pedido } from '#/models/pedidos';
import { PedidosDataSource } from './PedidosDataSource';

/** People's travel orders, on the device first. */
export class PedidoRepository {
  static readonly receita = doLogin((ler) => new PedidoRepository(ler(PedidosDataSource), ler(PedidoStore)));

  constructor(
    private readonly pedidos: PedidosDataSource,
    private readonly store: PedidoStore,
  ) {}

  consultarTodos(): Promise<readonly Pedido[]> {
    return this.store.fetchAll();
  }

  /** Fetches these anew, and keeps them. */
  async consultarPedidosPorIds(ids: readonly number[]): Promise<readonly Pedido[]> {
    if (ids.length === 0) return [];
    const pedidos = await this.pedidos.consultarPedidosNoServidorPorIds(ids);
    await this.store.add(pedidos);
    return pedidos;
  }
}
