import type { Cifra } from './Cifra';
import { ConteudoInvalidoException, Leitor, type ParteLida } from './Leitor';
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
   * may have. `inteiro` is called when somebody asks for the rest, with what reads it.
   */
  comeco(bytes: Uint8Array, inteiro: (ler: () => unknown) => unknown): unknown {
    for (let tamanho = COMECO; tamanho < bytes.length; tamanho *= 4) {
      try {
        const comeco = this.cifra?.decifrarComeco(bytes, tamanho) ?? bytes;
        const parte = this.#leitor.parteDe(comeco, (parte) => inteiro(() => this.#resto(bytes, parte)));
        if (parte) return parte;
        break;
      } catch (erro) {
        if (!(erro instanceof ConteudoInvalidoException)) throw erro;
      }
    }
    return this.valor(bytes);
  }

  #resto(bytes: Uint8Array, parte: ParteLida): unknown {
    const resto = this.cifra?.decifrar(bytes, parte.fim) ?? bytes.subarray(parte.fim);
    return this.#leitor.restoDe(parte, resto);
  }
}
