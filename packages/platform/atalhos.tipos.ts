/** One of the shortcuts that a long press on the app's icon shows. */
interface AtalhoDoApp {
  /** Comes back when it is chosen. */
  readonly tipo: string;
  readonly titulo: string;
  /** One of the pictures that the build gives the launcher. */
  readonly icone: string;
}

export interface Atalhos {
  /** Makes these the only shortcuts of the app. */
  instalar(atalhos: readonly AtalhoDoApp[]): Promise<void>;

  /** Tells the type of each chosen shortcut; the one that launched the app is told once, to the first listener. */
  ouvir(ouvinte: (tipo: string) => void): () => void;
}
