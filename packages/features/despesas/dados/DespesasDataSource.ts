import { AppException } from '#/base/falhas';
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import type { Resposta } from '#/core/http/Resposta';
import { Despesa } from '#/models/despesas';

/** The plan takes no such expense. */
export class PlanoInvalidoException extends AppException {
  override name = 'PlanoInvalidoException';
}

const recusaDaDespesa = ({ status }: Resposta): AppException | undefined =>
  status === 412 || status === 422 ? new PlanoInvalidoException() : undefined;

/** The plan may also have been cancelled since. */
const recusaDasOffline = (resposta: Resposta): AppException | undefined =>
  resposta.status === 404 && resposta.message !== undefined
    ? new PlanoInvalidoException()
    : recusaDaDespesa(resposta);

/** The expenses of a plan. */
export class DespesasDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/expense/planos';

  /** Gives the expense as the back-end keeps it. One with the id 0 is new. */
  async enviarDespesa(idPlano: number, despesa: Despesa): Promise<Despesa> {
    const path = `${idPlano}/despesas/${despesa.id}`;
    const resposta = await this.executarPost({ path, body: despesa });
    return this.converterObjeto(Despesa, this.validarResposta(resposta, recusaDaDespesa));
  }

  /** Expenses written down without a connection: the plan takes all of them or none. */
  async processarDespesasOffline(idPlano: number, despesas: readonly Despesa[]): Promise<void> {
    // The device made their type up; the back-end chooses one.
    const body = despesas.map((despesa) => ({ ...despesa.toJson(), tipo: undefined }));
    const path = `${idPlano}/processadespesasoffline`;
    this.validarResposta(await this.executarPost({ path, body }), recusaDasOffline);
  }

  async excluirDespesa(idPlano: number, idDespesa: number): Promise<void> {
    this.validarExclusao(await this.executarDelete({ path: `${idPlano}/despesas/${idDespesa}` }));
  }
}
