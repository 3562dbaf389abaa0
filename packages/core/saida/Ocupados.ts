/**
 * Keeps track of records that are in use: open on a screen, or being sent. If a record had to be passed over,
 * `aoLiberar` is called once it is free.
 */
export class Ocupados {
  readonly #abertos = new Set<{ readonly numero: number }>();
  readonly #aCaminho = new Map<number, Promise<void>>();
  readonly #preteridos = new Set<number>();

  constructor(private readonly aoLiberar: () => void) {}

  /** Marks a record as open, until the returned function is called. */
  segurar(numero: number): () => void {
    const aberto = { numero };
    this.#abertos.add(aberto);
    return () => {
      if (this.#abertos.delete(aberto)) this.liberar(numero);
    };
  }

  estaAberto(numero: number): boolean {
    return [...this.#abertos].some((aberto) => aberto.numero === numero);
  }

  /** Those records that aren't in use. Remembers the others as passed over. */
  livres(numeros: readonly number[]): readonly number[] {
    return numeros.filter((numero) => {
      const livre = this.estaLivre(numero);
      if (!livre) this.preterir(numero);
      return livre;
    });
  }

  preterir(numero: number): void {
    this.#preteridos.add(numero);
  }

  /** Forgets that a record was passed over, because it has been dealt with. */
  atender(numero: number): void {
    this.#preteridos.delete(numero);
  }

  /**
   * Marks records as being sent during `pedir`, which must not fail. If another request has one of
   * them, this waits for it first.
   */
  async levar(numeros: readonly number[], pedir: () => Promise<void>): Promise<void> {
    const outro = () => numeros.map((numero) => this.#aCaminho.get(numero)).find(Boolean);
    for (let pedido = outro(); pedido; pedido = outro()) await pedido;
    const pedido = pedir();
    for (const numero of numeros) this.#aCaminho.set(numero, pedido);
    await pedido;
    for (const numero of numeros) this.#aCaminho.delete(numero);
    for (const numero of numeros) this.liberar(numero);
  }

  private estaLivre(numero: number): boolean {
    return !this.estaAberto(numero) && !this.#aCaminho.has(numero);
  }

  private liberar(numero: number): void {
    if (this.estaLivre(numero) && this.#preteridos.delete(numero)) this.aoLiberar();
  }
}
