import { depoisDaLetra } from './depoisDaLetra';
import { Emissor } from './Emissor';

/** A text that people write: what a field on the screen needs of it. */
export interface Escrita {
  readonly ler: () => string;
  /** For the field to call at every key. It then shows what `ler` gives: a mask may have changed the text. */
  readonly escrever: (novo: string) => void;
  /** Tells of changes, whoever makes them, until the returned function is called. */
  readonly ouvir: (aoMudar: () => void) => () => void;
  /** The same, but only once the typed letter is on the screen: for what is drawn, and for searches. */
  readonly ouvirNaTela: (desenhar: () => void) => () => void;
}

/** A text that belongs to no form, such as a search: `const [texto] = useState(() => new EscritaLivre())`. */
export class EscritaLivre implements Escrita {
  readonly #mudancas = new Emissor();
  #texto: string;

  constructor(
    inicial = '',
    /** What a text becomes as people type. */
    private readonly mascara = (novo: string) => novo,
  ) {
    this.#texto = inicial;
  }

  readonly ler = (): string => this.#texto;

  readonly escrever = (novo: string): void => {
    const texto = this.mascara(novo);
    if (texto === this.#texto) return;
    this.#texto = texto;
    this.#mudancas.emitir();
  };

  readonly ouvir = this.#mudancas.ouvir;

  readonly ouvirNaTela = (desenhar: () => void): (() => void) => this.ouvir(depoisDaLetra(desenhar));
}
