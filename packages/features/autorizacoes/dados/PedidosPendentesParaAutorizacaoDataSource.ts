import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { consultaDaPagina } from '#/core/paginacao/ListaPaginada';
import { Pedido } from '#/models/pedidos';

/** The requests for travel orders that wait for approval. */
export class PedidosPendentesParaAutorizacaoDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/travel/pedidos/pendenteAutorizacao';

  /** A page of these orders. The first page is 1. */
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

  /** Fetches an order, even if it doesn't wait any more. */
  async buscarPedidoPorId(id: number): Promise<Pedido> {
    const uri = `${this.cliente.enderecoDoBackend}/api/core.1/travel/pedidos/${id}`;
    return this.converterObjeto(Pedido, this.validarResposta(await this.executarGet({ uri })));
  }
}
