/** Whether people see the app. */
export interface CicloDeVida {
  readonly emSegundoPlano: boolean;
  /**
   * Told true when the app leaves the screen and false when it is back. The same may be told twice in a row:
   * iOS lays things over the app that don't count as leaving, and says when they are gone.
   */
  ouvir(ouvinte: (emSegundoPlano: boolean) => void): () => void;
}
