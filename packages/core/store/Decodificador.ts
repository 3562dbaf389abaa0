import type { Cifra } from './Cifra';
import { ConteudoInvalidoException, Leitor } from './Leitor';
import type { TabelaDeTipos } from './TabelaDeTipos';

/** A plan's people, title, dates and totals fit in here. */
const COMECO = 4096;

/** Reads the values of one box out of the bytes of its file. */
export class Decodificador {
  readonly #leitor: Leitor;

  constructor(
    tipos: TabelaDeTipos,
    private readonly cifra: Cifra | undefined,
  ) {
    this.#leitor = new Leitor(tipos);
  }

  valor(bytes: Uint8Array): unknown {
    return this.#leitor.valorDe(this.cifra?.decifrar(bytes) ?? bytes);
  }

  /**
   * Of a large record only the beginning is decrypted and read: lists show no more of the thousands that they
   * may have. `inteiro` is called when somebody asks for the rest.
   */
  comeco(bytes: Uint8Array, inteiro: () => unknown): unknown {
    for (let tamanho = COMECO; tamanho < bytes.length; tamanho *= 4) {
      try {
        return this.#leitor.parteDe(this.cifra?.decifrarComeco(bytes, tamanho) ?? bytes, inteiro);
      } catch (erro) {
        if (!(erro instanceof ConteudoInvalidoException)) throw erro;
      }
    }
    return this.valor(bytes);
  }
}
