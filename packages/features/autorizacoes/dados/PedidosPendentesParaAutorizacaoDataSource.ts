import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { consultaDaPagina } from '#/core/paginacao/ListaPaginada';
import { Pedido } from '#/models/pedidos';

/** Travel orders as their approvers see them. */
export class PedidosPendentesParaAutorizacaoDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/travel/pedidos/pendenteAutorizacao';

  /** Pages count from 1. */
  async consultarPendentesParaAutorizacao(idUsuario: number, pagina = 1): Promise<readonly Pedido[]> {
    const query = {
      ...consultaDaPagina(pagina),
      ordem: 'decrescente',
      ordenacao: 'data',
      veioDoMobile: true,
    };
    const resposta = await this.executarGet({ path: idUsuario, query });
    return this.converterLista(Pedido, this.validarResposta(resposta));
  }

  /** Also finds orders that wait no more. */
  async buscarPedidoPorId(id: number): Promise<Pedido> {
    const uri = `${this.cliente.enderecoDoBackend}/api/core.1/travel/pedidos/${id}`;
    return this.converterObjeto(Pedido, this.validarResposta(await this.executarGet({ uri })));
  }
}
