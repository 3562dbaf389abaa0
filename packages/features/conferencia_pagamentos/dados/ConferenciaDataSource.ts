import { RemoteDataSource } from '#/core/http/RemoteDataSource';

export interface DevolucaoDoItem {
  readonly idItem: number;
  /** May be empty. */
  readonly observacoes: string;
}

export interface ConferenciaDoItem extends DevolucaoDoItem {
  /** An amount, or how many where the item's type has a price for each. */
  readonly valorConferido: number;
}

/** What auditors say of a plan's items. */
export class ConferenciaDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/expense/planos';

  async conferirItens(idPlano: number, itens: readonly ConferenciaDoItem[]): Promise<void> {
    this.validarResposta(await this.executarPost({ path: `${idPlano}/conferencia`, body: itens }));
  }

  /** Gives items back to their traveller. */
  async devolverItens(idPlano: number, itens: readonly DevolucaoDoItem[]): Promise<void> {
    this.validarResposta(await this.executarPost({ path: `${idPlano}/devolucao`, body: itens }));
  }
}
