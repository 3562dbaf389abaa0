/** Lets operations take turns, in the order they came; one that fails holds up no other. */
export class Fila {
  #ultima: Promise<unknown> = Promise.resolve();

  /** Runs this after all that came before it, and gives what it gives. */
  readonly naVez = <T>(operacao: () => T | Promise<T>): Promise<T> => {
    const vez = this.#ultima.then(operacao);
    this.#ultima = vez.catch(() => undefined);
    return vez;
  };
}
