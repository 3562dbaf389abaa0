interface DetalhesDoErro {
  /** The operation that failed. */
  readonly motivo?: string | undefined;
  readonly fatal: boolean;
}

/**
 * Crash reports. Whatever text they are given leaves the device with its secrets masked. A report that can't
 * be sent yet waits until it can. Nothing here fails or keeps the app waiting.
 */
export interface Relatorios {
  /** While this is false the rest does nothing. */
  readonly coletaAtiva: boolean;
  ativarColeta(): void;

  /** The identifier, the keys and the latest lines go with every report that follows. */
  identificarUsuario(identificador: string): void;
  definirChave(chave: string, valor: string): void;
  registrarLinha(linha: string): void;

  registrarErro(erro: unknown, detalhes: DetalhesDoErro): void;
  enviarPendentes(): void;
}
