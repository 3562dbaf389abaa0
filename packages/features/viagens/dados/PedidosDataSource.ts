import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { Pedido } from '#/models/pedidos';

const CAMPOS_DO_PEDIDO =
  'id,tipoServico,formaPagtoCliente,status,solicitante,passageiros,reservaEscolhida,itensSolicitados,' +
  'reservas,idPlano,empresa';

export class PedidosDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/pedidos';

  async consultarPorIds(ids: readonly number[]): Promise<readonly Pedido[]> {
    const query = { $select: CAMPOS_DO_PEDIDO, identificadores: ids };
    return this.converterLista(Pedido, this.validarResposta(await this.executarGet({ query })));
  }
}
