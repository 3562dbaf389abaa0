/**
 * The app's streams: `emitir` hands a value to everybody who listens at that moment. News without a value are an
 * `Emissor<void>`; of changes, listeners may be given the former value, too.
 *
 *   const parar = conexao.statusStream.ouvir((status) => …);
 */
export class Emissor<T = void, Anterior = void> {
  readonly #ouvintes = new Set<(novo: T, anterior: Anterior) => void>();

  /** Hears every value from now on, until the returned function is called. */
  readonly ouvir = (ouvinte: (novo: T, anterior: Anterior) => void): (() => void) => {
    this.#ouvintes.add(ouvinte);
    return () => this.#ouvintes.delete(ouvinte);
  };

  get temOuvintes(): boolean {
    return this.#ouvintes.size > 0;
  }

  emitir(novo: T, anterior: Anterior): void {
    for (const ouvinte of [...this.#ouvintes]) {
      // A listener may have ended another one, such as by closing its screen.
      if (!this.#ouvintes.has(ouvinte)) continue;
      try {
        ouvinte(novo, anterior);
      } catch (erro) {
        // Reported as an unhandled rejection, so that the other listeners and the caller go on.
        void Promise.reject(erro);
      }
    }
  }
}
