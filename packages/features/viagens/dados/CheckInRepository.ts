import { doLogin } from '#/base/Escopo';
import { CheckInIniciadoStore } from '#/core/store/caixas';
import { CheckInIniciado } from '#/models/assistencia';
import type { Pedido } from '#/models/pedidos';
import { PedidoRepository } from './PedidoRepository';

export interface VooDoPedido {
  readonly pedido: Pedido;
  readonly idSegmento: number;
}

/** Stores for which flight people have left the app to check in, since the phone may end the app meanwhile. */
export class CheckInRepository {
  static readonly receita = doLogin(
    (ler) => new CheckInRepository(ler(CheckInIniciadoStore), ler(PedidoRepository)),
  );

  constructor(
    private readonly store: CheckInIniciadoStore,
    private readonly pedidos: PedidoRepository,
  ) {}

  iniciar({ pedido, idSegmento }: VooDoPedido): Promise<void> {
    return this.store.save([new CheckInIniciado({ idPedido: pedido.id, idSegmento })]);
  }

  async iniciado(): Promise<VooDoPedido | undefined> {
    const iniciado = await this.store.fetch();
    if (!iniciado) return undefined;
    const { idPedido, idSegmento } = iniciado;
    return { pedido: await this.pedidos.consultarPedidoPorId(idPedido), idSegmento };
  }

  /** Deletes the stored flight, so that people aren't asked about it again. With `fez`, marks it as checked in. */
  async terminar(fez: boolean): Promise<void> {
    const iniciado = fez ? await this.iniciado() : undefined;
    if (iniciado) {
      await this.pedidos.atualizarServicoAereo(iniciado.pedido, iniciado.idSegmento, { fezCheckIn: true });
    }
    await this.store.clear();
  }
}
