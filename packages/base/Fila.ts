/** Lets operations take turns, in the order they came; one that fails holds up no other. */
export class Fila {
  #ultima: Promise<unknown> = Promise.resolve();

  /** Runs the operation once all earlier ones have ended, and gives its result. */
  readonly naVez = <T>(operacao: () => T | Promise<T>): Promise<T> => {
    const vez = this.#ultima.then(operacao);
    this.#ultima = vez.catch(() => undefined);
    return vez;
  };
}

/** A queue for each of many things, by its id: operations on one thing hold up no other. */
export class Filas {
  readonly #filas = new Map<number, Fila>();

  readonly de = (id: number): Fila => {
    const fila = this.#filas.get(id) ?? new Fila();
    this.#filas.set(id, fila);
    return fila;
  };

  /**
   * Runs an operation on several things once all earlier ones on them have ended. It takes its place in all queues at
   * once, so that no later one goes first, and no two operations wait for each other.
   */
  readonly naVezDeTodos = <T>(ids: readonly number[], operacao: () => Promise<T>): Promise<T> => {
    const filas = [...new Set(ids)].map(this.de);
    const resultado = Promise.all(filas.map(({ naVez }) => naVez(() => undefined))).then(operacao);
    for (const { naVez } of filas) naVez(() => resultado).catch(() => undefined);
    return resultado;
  };
}
