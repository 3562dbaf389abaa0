import { Bloc, type Execucao, reiniciavel } from '#/base/Bloc';
import type { PedidoRepository } from '#/features/viagens/dados/PedidoRepository';
import type { Pedido } from '#/models/pedidos';

interface PedidoPorIdEvent {
  readonly caso: 'ConsultarPedidoEvent';
}

interface PedidoPorIdState {
  readonly caso: 'ConsultandoPedido' | 'PedidoConsultado' | 'FalhaAoConsultarPedido';
  readonly pedido?: Pedido;
}

/** Loads the order with a given id: from the device, or from the back-end if it isn't stored. */
export class PedidoPorIdBloc extends Bloc<PedidoPorIdEvent, PedidoPorIdState> {
  constructor(
    private readonly pedidos: Pick<PedidoRepository, 'consultarPedidoPorId'>,
    private readonly id: number,
  ) {
    super({ caso: 'ConsultandoPedido' });
    this.tratar({ ConsultarPedidoEvent: [this.consultar, reiniciavel] });
  }

  private async consultar(_: unknown, execucao: Execucao<PedidoPorIdState>): Promise<void> {
    execucao.emitir({ caso: 'ConsultandoPedido' });
    await this.tentar(execucao, 'FalhaAoConsultarPedido', async () =>
      this.mudar(execucao, 'PedidoConsultado', { pedido: await this.pedidos.consultarPedidoPorId(this.id) }),
    );
  }
}
