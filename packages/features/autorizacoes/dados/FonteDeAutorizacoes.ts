/** A repository of what waits for a person's approval. */
export interface FonteDeAutorizacoes<R> {
  /** Ends once the back-end has taken it, with what it says about it. */
  autorizar(id: number, idUsuario: number): Promise<R>;
  /** Takes what was approved from the device. */
  retirar(id: number): Promise<void>;
  sincronizar(idUsuario: number): Promise<void>;
}
