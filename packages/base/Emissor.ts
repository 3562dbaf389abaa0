/**
 * Tells whoever listens: the app's one kind of stream. Values are `void` where the news itself says all; where
 * something changes, listeners may also hear what it was before.
 *
 *   const parar = conexao.statusStream.ouvir((status) => …);
 */
export class Emissor<T = void, Anterior = void> {
  readonly #ouvintes = new Set<(novo: T, anterior: Anterior) => void>();

  /** Tells all that comes from now on, until the returned function is called. */
  readonly ouvir = (ouvinte: (novo: T, anterior: Anterior) => void): (() => void) => {
    this.#ouvintes.add(ouvinte);
    return () => this.#ouvintes.delete(ouvinte);
  };

  get temOuvintes(): boolean {
    return this.#ouvintes.size > 0;
  }

  emitir(novo: T, anterior: Anterior): void {
    for (const ouvinte of [...this.#ouvintes]) {
      // One may have stopped another, such as by closing its screen.
      if (!this.#ouvintes.has(ouvinte)) continue;
      try {
        ouvinte(novo, anterior);
      } catch (erro) {
        // Reported, but no matter of the other listeners, nor of who tells.
        void Promise.reject(erro);
      }
    }
  }
}
