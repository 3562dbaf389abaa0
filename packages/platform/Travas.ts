import type { Soltar } from './arquivos.tipos';

/** Names that only one opener can hold at a time, within this run of the app. */
export class Travas {
  readonly #tomadas = new Map<string, Soltar>();

  tomar(nome: string): Soltar | undefined {
    if (this.#tomadas.has(nome)) return undefined;
    const soltar = async () => {
      // Only the current holder frees the name: a second call must not take it from the next one.
      if (this.#tomadas.get(nome) === soltar) this.#tomadas.delete(nome);
    };
    this.#tomadas.set(nome, soltar);
    return soltar;
  }
}
