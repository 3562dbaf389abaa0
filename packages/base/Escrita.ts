import { depoisDaLetra } from './depoisDaLetra';
import { Emissor } from './Emissor';

/** A text that people write, as a field knows it. */
export interface Escrita {
  readonly ler: () => string;
  /** Told at once of every key. What `ler` gives afterwards is what stands in the field. */
  readonly escrever: (novo: string) => void;
  /** Tells of changes, whoever makes them, until the returned function is called. */
  readonly ouvir: (aoMudar: () => void) => () => void;
  /** The same for what is drawn, and for searches. Where people type, it follows their letters. */
  readonly ouvirNaTela: (desenhar: () => void) => () => void;
}

/** One that belongs to no form: `const [texto] = useState(() => new EscritaLivre())`. */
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
