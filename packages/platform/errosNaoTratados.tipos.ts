/** Errors that nobody caught, including those of promises. */
export interface ErrosNaoTratados {
  /** Sets the only listener; call it at start-up. The app goes on after such an error. */
  ouvir(ouvinte: (erro: unknown) => void): void;
}
