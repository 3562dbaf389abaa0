export interface ArquivoParaCompartilhar {
  /** As `Arquivos.uri` gives it. */
  readonly uri: string;
  readonly nome: string;
  /** "image/jpeg" */
  readonly tipo: string;
}

export interface Compartilhamento {
  /**
   * Hands a file to another app that the user picks. Ends with the system's sheet, whatever was done there.
   * A browser that can't share puts the file among the downloads.
   */
  compartilhar(arquivo: ArquivoParaCompartilhar): Promise<void>;
}
