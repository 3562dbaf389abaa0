import { merge, type Observable } from 'rxjs';
import type { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import type { PedidoRepository } from '#/features/viagens/dados/PedidoRepository';
import { podeSolicitarAutorizacao } from '#/features/viagens/dados/regrasDoPedido';
import type { Pedido } from '#/models/pedidos';
import type { FonteDeObjetos } from './ObjetosDosEventos';

/** The orders behind the trips of the agenda, with what their cards lead to. */
export class PedidosDosEventos implements FonteDeObjetos<Pedido> {
  readonly mudancas: Observable<unknown>;

  constructor(
    private readonly pedidos: PedidoRepository,
    private readonly planos: PlanoRepository,
  ) {
    this.mudancas = merge(pedidos.pedidoAtualizado, pedidos.pedidosAtualizados);
  }

  consultarTodos(): Promise<readonly Pedido[]> {
    return this.pedidos.consultarTodos();
  }

  async buscar(ids: readonly number[]): Promise<void> {
    await this.pedidos.consultarPedidosPorIds(ids);
    const buscados = (await this.consultarTodos()).filter(({ id }) => ids.includes(id));
    await this.buscarPlanosDe(buscados.filter(podeSolicitarAutorizacao));
    await this.pedidos.completarAeroportos(buscados);
  }

  /** They tell whether somebody has asked for the approval before. */
  private async buscarPlanosDe(pedidos: readonly Pedido[]): Promise<void> {
    const guardados = new Set((await this.planos.consultarTodos()).map(({ id }) => id));
    const faltam = pedidos.flatMap(({ idPlano }) => (idPlano && !guardados.has(idPlano) ? idPlano : []));
    if (faltam.length > 0) await this.planos.buscarPlanosPorIds([...new Set(faltam)]);
  }
}
