import type { DataHora } from '#/base/DataHora';
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { consultaDaPagina } from '#/core/paginacao/ListaPaginada';
import { type Acerto, Pagamento, PlanoPendenteParaPagamento } from '#/models/pagamentos';

/** The requests for plans with unsettled payments and repayments, and for changes of these. */
export class PlanosPendentesParaPagamentoDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/expense/planos';

  /**
   * A page of these plans. The first page is 1. The plans come with all their payments and
   * repayments, even the settled ones.
   */
  async consultarPendentesParaPagamento(
    idPagador: number,
    pagina = 1,
  ): Promise<readonly PlanoPendenteParaPagamento[]> {
    const query = {
      ...consultaDaPagina(pagina),
      $select: 'id,nome,favorecido,devolucoes,pagamentos',
      $basic: null,
      idPagador,
      statusPagamento: ['Pendente', 'Agendado'],
      statusDevolucao: 'Pendente',
    };
    const resposta = await this.executarGet({ query });
    return this.converterLista(PlanoPendenteParaPagamento, this.validarResposta(resposta));
  }

  async consultarPorId(id: number): Promise<PlanoPendenteParaPagamento> {
    const query = { $select: 'id,favorecido,pagamentos,devolucoes' };
    const resposta = await this.executarGet({ path: id, query });
    return this.converterObjeto(PlanoPendenteParaPagamento, this.validarResposta(resposta));
  }

  /** Schedules the payment for this date, cancels that ("Pendente"), or marks it as paid. */
  async mudarStatusDoPagamento(
    idPlano: number,
    idPagamento: number,
    status: 'Agendado' | 'Pendente' | 'Pago',
    data: DataHora,
  ): Promise<void> {
    const path = `${idPlano}/pagamentos/${idPagamento}/confirmacao`;
    // Here the back-end expects a space between date and time.
    const body = { data: data.toJSON().replace('T', ' '), status };
    this.validarResposta(await this.executarPost({ path, body }));
  }

  async confirmarDevolucao(idPlano: number, idDevolucao: number): Promise<void> {
    const path = `${idPlano}/devolucoes/${idDevolucao}/confirmacao`;
    this.validarResposta(await this.executarPost({ path, body: 'Pago' }));
  }

  async cancelarDevolucao(idPlano: number, idDevolucao: number): Promise<void> {
    const path = `${idPlano}/cancelarDevolucao/${idDevolucao}`;
    this.validarResposta(await this.executarDelete({ path }));
  }

  /** Attaches a receipt that was uploaded before. */
  async inserirComprovante(idPlano: number, acerto: Acerto, idComprovante: number): Promise<void> {
    const tipo = acerto instanceof Pagamento ? 'pagamentos' : 'devolucoes';
    const path = `${idPlano}/${tipo}/${acerto.id}/comprovante`;
    this.validarResposta(await this.executarPost({ path, body: { Id: idComprovante } }));
  }
}
