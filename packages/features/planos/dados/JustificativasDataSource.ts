import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { Justificativa } from '#/models/politicas';

export class JustificativasDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1';

  /** For the policies of plans. */
  async consultarDePlanos(): Promise<readonly Justificativa[]> {
    const resposta = await this.executarGet({
      path: 'expense/justificativasPlano',
      // The back-end expects the lone "=" in front.
      query: { '': '', $select: 'id,descricao,tipo' },
    });
    return this.converterLista(Justificativa, this.validarResposta(resposta));
  }

  /** For one kind of policy of bookings, such as flights. */
  async consultarDoPedido(
    idEmpresa: number,
    tipo: string,
    tipoServico: string,
  ): Promise<readonly Justificativa[]> {
    const resposta = await this.executarGet({
      path: 'travel/justificativas',
      query: { idEmpresa, tipoServico, tipo },
    });
    return this.converterLista(Justificativa, this.validarResposta(resposta));
  }
}
