interface ListaRolavel {
  readonly rolarParaOTopo: () => void;
  readonly rolarParaOInicio: () => void;
}

/** Lets others than its owner scroll a grouped list. */
export class ListaAgrupadaController {
  #lista: ListaRolavel | undefined;

  /** For the list: takes the place of the one before, until the returned function is called. */
  readonly anexar = (lista: ListaRolavel): (() => void) => {
    this.#lista = lista;
    return () => {
      if (this.#lista === lista) this.#lista = undefined;
    };
  };

  rolarParaOTopo(): void {
    this.#lista?.rolarParaOTopo();
  }

  /** To the group that the list opens with. */
  rolarParaOInicio(): void {
    this.#lista?.rolarParaOInicio();
  }
}
