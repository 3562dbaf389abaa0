interface ListaRolavel {
  readonly rolarParaOTopo: () => void;
  readonly rolarParaOInicio: () => void;
}

/** Lets other components scroll a grouped list. */
export class ListaAgrupadaController {
  #lista: ListaRolavel | undefined;

  /** For the list itself: connects it, until the returned function is called. */
  readonly anexar = (lista: ListaRolavel): (() => void) => {
    this.#lista = lista;
    return () => {
      if (this.#lista === lista) this.#lista = undefined;
    };
  };

  rolarParaOTopo(): void {
    this.#lista?.rolarParaOTopo();
  }

  /** Scrolls to the group at which the list opens. */
  rolarParaOInicio(): void {
    this.#lista?.rolarParaOInicio();
  }
}
