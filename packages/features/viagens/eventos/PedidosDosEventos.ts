import type { TrajetosDeCasaBloc } from '#/features/assistente_de_viagem/trajeto/TrajetosDeCasaBloc';
import type { PlanoRepository } from '#/features/planos/dados/PlanoRepository';
import type { PedidoRepository } from '#/features/viagens/dados/PedidoRepository';
import { podeSolicitarAutorizacao } from '#/features/viagens/dados/regrasDoPedido';
import type { Pedido } from '#/models/pedidos';
import type { FonteDeObjetos } from './ObjetosDosEventos';

/** The source of the travel orders that events are about. */
export class PedidosDosEventos implements FonteDeObjetos<Pedido> {
  #maisNovo = 0;

  constructor(
    private readonly pedidos: PedidoRepository,
    private readonly planos: PlanoRepository,
    private readonly trajetos: Pick<TrajetosDeCasaBloc, 'enviar'>,
  ) {}

  /** Also reports whether the list of trips has brought an order that is newer than all in the agenda. */
  ouvir(aoMudar: (haOutrosEventos: boolean) => void): () => void {
    return this.pedidos.pedidosStream.ouvir(({ itens }) => aoMudar(this.conhecer(itens.map(({ id }) => id))));
  }

  /** Gives all orders, since it needs to know which is the newest. */
  async consultar(): Promise<readonly Pedido[]> {
    const pedidos = await this.pedidos.consultarTodos();
    this.conhecer(pedidos.map(({ id }) => id));
    return pedidos;
  }

  async buscar(ids: readonly number[]): Promise<void> {
    this.conhecer(ids);
    await this.pedidos.consultarPedidosPorIds(ids);
  }

  async completar(): Promise<void> {
    const pedidos = await this.consultar();
    await this.buscarPlanosDe(pedidos.filter(podeSolicitarAutorizacao));
    await this.pedidos.completarAeroportos(pedidos);
    this.trajetos.enviar({ caso: 'SincronizarCalculosDeTrajetoEvent' });
  }

  /** Remembers the newest order. Says whether it is among these. */
  private conhecer(ids: readonly number[]): boolean {
    const anterior = this.#maisNovo;
    this.#maisNovo = Math.max(anterior, ...ids);
    return this.#maisNovo > anterior;
  }

  /** Fetches the plans of these orders, which tell whether the approval was requested before. */
  private async buscarPlanosDe(pedidos: readonly Pedido[]): Promise<void> {
    const guardados = new Set((await this.planos.consultarTodos()).map(({ id }) => id));
    const faltam = pedidos.flatMap(({ idPlano }) => (idPlano && !guardados.has(idPlano) ? idPlano : []));
    if (faltam.length > 0) await this.planos.sincronizarPlanosPorIds([...new Set(faltam)]);
  }
}
