interface DetalhesDoErro {
  /** The name of the operation that failed. */
  readonly motivo?: string | undefined;
  readonly fatal: boolean;
}

/**
 * Sends crash reports. Secrets in their texts are masked before they leave the device. A report that can't be sent yet
 * waits. No method here fails or keeps the app waiting.
 */
export interface Relatorios {
  /** Whether reports are collected. If not, the other methods do nothing. */
  readonly coletaAtiva: boolean;
  ativarColeta(): void;

  /** The user's identifier. It goes with all later reports, as do the keys and the latest lines of the log. */
  identificarUsuario(identificador: string): void;
  definirChave(chave: string, valor: string): void;
  registrarLinha(linha: string): void;

  registrarErro(erro: unknown, detalhes: DetalhesDoErro): void;
  enviarPendentes(): void;
}
