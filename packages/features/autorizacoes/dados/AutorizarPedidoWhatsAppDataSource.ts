import { RemoteDataSource } from '#/core/http/RemoteDataSource';

/** Approves travel orders by the approver's token alone, as the links in messages do. */
export class AutorizarPedidoWhatsAppDataSource extends RemoteDataSource {
  protected readonly recurso = '/Travel/controller/AutorizarWhatsApp.axd/AutorizarPedidoWhatsApp';

  async autorizarPedidoWhatsApp(token: string): Promise<void> {
    const query = { Token: token, formaAutorizacao: 'mobile' };
    const body = { Travel: { BaseAddress: `${this.cliente.enderecoDoBackend}/Travel/` } };
    this.validarResposta(await this.executarPost({ query, body }));
  }
}
