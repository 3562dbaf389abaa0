export type Chave = number | string;

/** One open box. */
export class Caixa<T> {
  #valores = new Map<Chave, T>();
  #maior = -1;

  async gravar(pares: readonly (readonly [Chave | undefined, T])[]): Promise<void> {
    for (const [dada, valor] of pares) {
      const chave = dada ?? this.#maior + 1;
      if (typeof chave === 'number') this.#maior = Math.max(this.#maior, chave);
      this.#valores.set(chave, valor);
    }
  }
  async substituir(pares: readonly (readonly [Chave | undefined, T])[]): Promise<void> {
    this.#valores = new Map();
    await this.gravar(pares);
  }
  async ler(chave: Chave): Promise<T | undefined> {
    return this.#valores.get(chave);
  }
  async lerTudo(): Promise<T[]> {
    return [...this.#valores].sort(([a], [b]) => compararChaves(a, b)).map(([, valor]) => valor);
  }
  async excluir(chave: Chave): Promise<void> {
    this.#valores.delete(chave);
  }
}

const compararChaves = (a: Chave, b: Chave): number =>
  typeof a === typeof b ? (a < b ? -1 : a > b ? 1 : 0) : typeof a === 'number' ? -1 : 1;
