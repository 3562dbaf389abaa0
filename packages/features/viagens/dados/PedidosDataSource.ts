/*
 * Fetches the travel orders from the back-end: by page for a person, one by its id, or several by
 * their ids. Each way asks for the same fields, validates the answer and converts it to Pedido
 * objects.
 */
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { consultaDaPagina } from '#/core/paginacao/ListaPaginada';
import { Pedido } from '#/models/pedidos';
import type { UsuarioLogado } from '#/models/usuarios';

/**
 * The three queries share this selection. If one left out a field, the repository would see a
 * difference from the stored order and replace it, although nothing had changed.
 */
const camposDoPedido =
  'id,tipoServico,formaPagtoCliente,status,solicitante,passageiros,reservaEscolhida,itensSolicitados,' +
  'reservas,idPlano,empresa';

/** The person whose orders are fetched. */
export type Viajante = Pick<UsuarioLogado, 'id' | 'usuarioAgencia'>;

export class PedidosDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/pedidos';

  /**
   * A page of orders, the newest first. Travellers get their own orders, consultants those that they look
   * after. The first page is 1.
   */
  async consultarPaginaDePedidos({ id, usuarioAgencia }: Viajante, pagina = 1): Promise<readonly Pedido[]> {
    // Exactly one filter is sent. If usuarioAgencia is false or undefined, it is idPassageiro.
    const query = {
      ...consultaDaPagina(pagina),
      $select: camposDoPedido,
      retornaPedidosCriando: false,
      ordem: 'decrescente',
      [usuarioAgencia ? 'idConsultor' : 'idPassageiro']: id,
    };
    return this.converterLista(Pedido, this.validarResposta(await this.executarGet({ query })));
  }

  async consultarPedidoNoServidor(id: number): Promise<Pedido> {
    const resposta = await this.executarGet({ path: id, query: { $select: camposDoPedido } });
    return this.converterObjeto(Pedido, this.validarResposta(resposta));
  }

  async consultarPedidosNoServidorPorIds(ids: readonly number[]): Promise<readonly Pedido[]> {
    const query = { $select: camposDoPedido, identificadores: ids };
    return this.converterAchados(Pedido, this.validarResposta(await this.executarGet({ query })));
  }
}
