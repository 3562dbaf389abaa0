import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { Justificativa } from '#/models/politicas';

export class JustificativasDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1';

  /** The justifications that people can choose for a violated policy of a plan. */
  async consultarDePlanos(): Promise<readonly Justificativa[]> {
    const resposta = await this.executarGet({
      path: 'expense/justificativasPlano',
      // The back-end expects this single "=" at the beginning.
      query: { '': '', $select: 'id,descricao,tipo' },
    });
    return this.converterLista(Justificativa, this.validarResposta(resposta));
  }

  /** The justifications for one kind of policy of bookings, such as that for flights. */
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
