/** One operation after the other, whatever becomes of each. */
export class Fila {
  #ultima: Promise<unknown> = Promise.resolve();

  naVez<R>(operacao: () => R | Promise<R>): Promise<R> {
    const resultado = this.#ultima.then(operacao);
    this.#ultima = resultado.catch(() => {});
    return resultado;
  }
}
