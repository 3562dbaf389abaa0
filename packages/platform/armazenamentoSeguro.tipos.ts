/** Small secrets, kept by the system apart from the app's files. Names have only letters, digits, ".", "-" and "_". */
export interface ArmazenamentoSeguro {
  /** The secret, or nothing if there is none. */
  ler(nome: string): Promise<string | undefined>;
  gravar(nome: string, valor: string): Promise<void>;
  apagar(nome: string): Promise<void>;
}
