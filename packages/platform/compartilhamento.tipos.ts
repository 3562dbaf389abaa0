export interface ArquivoParaCompartilhar {
  /** As `Arquivos.uri` gives it. */
  readonly uri: string;
  readonly nome: string;
  /** "image/jpeg" */
  readonly tipo: string;
}

export interface Compartilhamento {
  /**
   * Hands a file to another app that the user picks. Resolves when the system's sheet closes, even if nothing was
   * picked. A browser that can't share downloads the file instead.
   */
  compartilhar(arquivo: ArquivoParaCompartilhar): Promise<void>;
}
