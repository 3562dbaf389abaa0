/** The button that leads back: a phone's own one, or the browser's. */
export interface BotaoVoltar {
  /**
   * Gives the button to whoever is in front. It belongs to the newest listener, until the returned function
   * is called; with none left, it leaves the app.
   */
  ouvir(aoVoltar: () => void): () => void;
}
