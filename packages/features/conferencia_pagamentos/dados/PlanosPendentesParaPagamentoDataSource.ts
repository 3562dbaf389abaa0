import type { DataHora } from '#/base/DataHora';
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import { consultaDaPagina } from '#/core/paginacao/ListaPaginada';
import { type Acerto, Pagamento, PlanoPendenteParaPagamento } from '#/models/pagamentos';

/** Plans as those who pay them see them, and what is done to their payments and returns. */
export class PlanosPendentesParaPagamentoDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/expense/planos';

  /** Pages count from 1. Plans come with all their payments and returns, also those that are settled. */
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

  /** Schedules the payment for this date, takes it off the schedule ("Pendente"), or says that it is paid. */
  async mudarStatusDoPagamento(
    idPlano: number,
    idPagamento: number,
    status: 'Agendado' | 'Pendente' | 'Pago',
    data: DataHora,
  ): Promise<void> {
    const path = `${idPlano}/pagamentos/${idPagamento}/confirmacao`;
    // Here the back-end wants a blank between date and time.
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

  /** Attaches a receipt that the back-end already has. */
  async inserirComprovante(idPlano: number, acerto: Acerto, idComprovante: number): Promise<void> {
    const tipo = acerto instanceof Pagamento ? 'pagamentos' : 'devolucoes';
    const path = `${idPlano}/${tipo}/${acerto.id}/comprovante`;
    this.validarResposta(await this.executarPost({ path, body: { Id: idComprovante } }));
  }
}
