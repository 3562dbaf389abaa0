import type { Soltar } from './arquivos.tipos';

/** Names that one opener holds alone, within this run of the app. */
export class Travas {
  readonly #tomadas = new Map<string, Soltar>();

  tomar(nome: string): Soltar | undefined {
    if (this.#tomadas.has(nome)) return undefined;
    const soltar = async () => {
      // Letting go twice must not free the name for its next holder's rivals.
      if (this.#tomadas.get(nome) === soltar) this.#tomadas.delete(nome);
    };
    this.#tomadas.set(nome, soltar);
    return soltar;
  }
}
