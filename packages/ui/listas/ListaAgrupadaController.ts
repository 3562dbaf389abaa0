import type { DataHora } from '#/base/DataHora';

interface ListaRolavel {
  readonly rolarParaOTopo: () => void;
  readonly rolarParaGrupo: (grupo: DataHora) => void;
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

  /** In lists that are grouped by day. */
  rolarParaData(dia: DataHora): void {
    this.#lista?.rolarParaGrupo(dia);
  }
}
