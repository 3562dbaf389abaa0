import { Subject } from 'rxjs';

interface ListaRolavel {
  scrollToTop(opcoes: { readonly animated: boolean }): void;
}

/** Lets others than its owner scroll a grouped list, and know when its end comes into sight. */
export class ListaAgrupadaController {
  readonly fimAlcancado = new Subject<void>();
  #lista: ListaRolavel | undefined;

  /** For the list: takes the place of the one before, until the returned function is called. */
  readonly anexar = (lista: ListaRolavel): (() => void) => {
    this.#lista = lista;
    return () => {
      if (this.#lista === lista) this.#lista = undefined;
    };
  };

  rolarParaOTopo(): void {
    this.#lista?.scrollToTop({ animated: true });
  }
}
