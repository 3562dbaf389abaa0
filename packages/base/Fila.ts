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

/** A queue for each of many things, by its id: what concerns one holds up no other. */
export class Filas {
  readonly #filas = new Map<number, Fila>();

  readonly de = (id: number): Fila => {
    const fila = this.#filas.get(id) ?? new Fila();
    this.#filas.set(id, fila);
    return fila;
  };
}
