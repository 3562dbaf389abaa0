export interface PedidoMedido {
  readonly metodo: 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';
  /** What stands in its query is left out. */
  readonly endereco: string;
  /** The data source that sends it. */
  readonly cliente: string;
}

export interface RespostaMedida {
  readonly status: number;
  readonly contentType?: string | undefined;
  /** In bytes. */
  readonly tamanho?: number | undefined;
}

export interface Metricas {
  /**
   * Starts to measure one HTTP request; call what it returns when the reply is there. A request without a
   * reply leaves no metric. Neither call ever fails.
   */
  medir(pedido: PedidoMedido): (resposta: RespostaMedida) => void;
}
