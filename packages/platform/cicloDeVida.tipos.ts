/** Whether people see the app. */
export interface CicloDeVida {
  readonly emSegundoPlano: boolean;
  /**
   * Calls the listener with true when the app leaves the screen, and with false when it is back. False may come twice
   * in a row: iOS also says it after it has covered the app with something of its own.
   */
  ouvir(ouvinte: (emSegundoPlano: boolean) => void): () => void;
}
