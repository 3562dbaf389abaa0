import { RecusaException } from '#/base/falhas';
import { RemoteDataSource } from '#/core/http/RemoteDataSource';
import type { Resposta } from '#/core/http/Resposta';
import { Despesa } from '#/models/despesas';

/** The plan refuses the expenses. */
export class PlanoInvalidoException extends RecusaException {
  override name = 'PlanoInvalidoException';
}

const recusaDaDespesa = ({ status }: Resposta): RecusaException | undefined =>
  status === 412 || status === 422 ? new PlanoInvalidoException() : undefined;

/** Recognises that refusal. The plan may also have been cancelled. */
const recusaDasOffline = (resposta: Resposta): RecusaException | undefined =>
  resposta.status === 404 && resposta.message !== undefined
    ? new PlanoInvalidoException()
    : recusaDaDespesa(resposta);

/** The requests for the expenses of a plan. */
export class DespesasDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/expense/planos';

  /** Saves an expense. Gives it as the back-end has stored it. The id 0 means that it is new. */
  async enviarDespesa(idPlano: number, despesa: Despesa): Promise<Despesa> {
    const path = `${idPlano}/despesas/${despesa.id}`;
    const resposta = await this.executarPost({ path, body: despesa });
    return this.converterObjeto(Despesa, this.validarResposta(resposta, recusaDaDespesa));
  }

  /** Sends expenses that were captured on the device. The plan accepts all of them or none. */
  async processarDespesasOffline(idPlano: number, despesas: readonly Despesa[]): Promise<void> {
    // Their type only exists on the device. The back-end chooses one.
    const body = despesas.map((despesa) => ({ ...despesa.toJson(), tipo: undefined }));
    const path = `${idPlano}/processadespesasoffline`;
    this.validarResposta(await this.executarPost({ path, body }), recusaDasOffline);
  }

  async excluirDespesa(idPlano: number, idDespesa: number): Promise<void> {
    this.validarExclusao(await this.executarDelete({ path: `${idPlano}/despesas/${idDespesa}` }));
  }
}
