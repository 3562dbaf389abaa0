/** Errors that nobody caught, also those of promises that nobody waits for. */
export interface ErrosNaoTratados {
  /** Give one listener, at start-up. The app goes on after such an error. */
  ouvir(ouvinte: (erro: unknown) => void): void;
}
