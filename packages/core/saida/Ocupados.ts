/**
 * The records that somebody is busy with: people, as long as they have one open, or a request, until it has ended. Who
 * had to pass one over is told once it is free.
 */
export class Ocupados {
  readonly #abertos = new Set<{ readonly numero: number }>();
  readonly #aCaminho = new Map<number, Promise<void>>();
  readonly #preteridos = new Set<number>();

  constructor(private readonly aoLiberar: () => void) {}

  /** For people, until they call what this gives. */
  segurar(numero: number): () => void {
    const aberto = { numero };
    this.#abertos.add(aberto);
    return () => {
      if (this.#abertos.delete(aberto)) this.#liberar(numero);
    };
  }

  estaAberto(numero: number): boolean {
    return [...this.#abertos].some((aberto) => aberto.numero === numero);
  }

  /** Those that nobody is busy with. The others are passed over. */
  livres(numeros: readonly number[]): readonly number[] {
    return numeros.filter((numero) => {
      const livre = this.#estaLivre(numero);
      if (!livre) this.preterir(numero);
      return livre;
    });
  }

  preterir(numero: number): void {
    this.#preteridos.add(numero);
  }

  /** Whoever wanted it has had their answer. */
  atender(numero: number): void {
    this.#preteridos.delete(numero);
  }

  /** For a request, which never fails. It waits for another one with the same record. */
  async levar(numeros: readonly number[], pedir: () => Promise<void>): Promise<void> {
    const outro = () => numeros.map((numero) => this.#aCaminho.get(numero)).find(Boolean);
    for (let pedido = outro(); pedido; pedido = outro()) await pedido;
    const pedido = pedir();
    for (const numero of numeros) this.#aCaminho.set(numero, pedido);
    await pedido;
    for (const numero of numeros) this.#aCaminho.delete(numero);
    for (const numero of numeros) this.#liberar(numero);
  }

  #estaLivre(numero: number): boolean {
    return !this.estaAberto(numero) && !this.#aCaminho.has(numero);
  }

  #liberar(numero: number): void {
    if (this.#estaLivre(numero) && this.#preteridos.delete(numero)) this.aoLiberar();
  }
}
