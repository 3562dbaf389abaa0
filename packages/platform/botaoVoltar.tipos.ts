/** The back button of the phone or the browser. */
export interface BotaoVoltar {
  /**
   * The button calls the newest listener, until the function returned here is called. Without a
   * listener it leaves the app.
   */
  ouvir(aoVoltar: () => void): () => void;
}
