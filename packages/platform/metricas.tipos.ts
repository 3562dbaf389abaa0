export interface PedidoMedido {
  readonly metodo: 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';
  /** The query of the address is removed before it is reported. */
  readonly endereco: string;
  /** The name of the data source that sends the request. */
  readonly cliente: string;
}

export interface RespostaMedida {
  readonly status: number;
  readonly contentType?: string | undefined;
  /** The length of the reply in bytes. */
  readonly tamanho?: number | undefined;
}

export interface Metricas {
  /**
   * Starts to measure one HTTP request; call what it returns when the reply is there. A request without a
   * reply leaves no metric. Neither call ever fails.
   */
  medir(pedido: PedidoMedido): (resposta: RespostaMedida) => void;
}
