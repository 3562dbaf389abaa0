/** One of the shortcuts that a long press on the app's icon shows. */
interface AtalhoDoApp {
  /** Names the shortcut when it is chosen. */
  readonly tipo: string;
  readonly titulo: string;
  /** The name of a picture that the build has put into the app. */
  readonly icone: string;
}

export interface Atalhos {
  /** Makes these the only shortcuts of the app. */
  instalar(atalhos: readonly AtalhoDoApp[]): Promise<void>;

  /**
   * Calls the listener with the `tipo` of each chosen shortcut. The first listener also hears of the one that people
   * chose before.
   */
  ouvir(ouvinte: (tipo: string) => void): () => void;
}
