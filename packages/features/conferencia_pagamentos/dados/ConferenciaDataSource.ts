import { RemoteDataSource } from '#/core/http/RemoteDataSource';

export interface DevolucaoDoItem {
  readonly idItem: number;
  /** The auditor's note, which may be empty. */
  readonly observacoes: string;
}

export interface ConferenciaDoItem extends DevolucaoDoItem {
  /** The amount. If the item's type has a price per unit, the number of units. */
  readonly valorConferido: number;
}

/** The requests for auditors' decisions on the items of a plan. */
export class ConferenciaDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/expense/planos';

  async conferirItens(idPlano: number, itens: readonly ConferenciaDoItem[]): Promise<void> {
    this.validarResposta(await this.executarPost({ path: `${idPlano}/conferencia`, body: itens }));
  }

  /** Returns items to the traveller. */
  async devolverItens(idPlano: number, itens: readonly DevolucaoDoItem[]): Promise<void> {
    this.validarResposta(await this.executarPost({ path: `${idPlano}/devolucao`, body: itens }));
  }
}
