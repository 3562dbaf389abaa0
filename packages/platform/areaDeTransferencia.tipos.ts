/**
 * Puts a text on the clipboard; a copy that fails rejects the promise.
 */
export interface AreaDeTransferencia {
  copiar(texto: string): Promise<void>;
}
