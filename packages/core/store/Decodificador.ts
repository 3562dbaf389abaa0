import { aosPoucos } from '#/base/aosPoucos';
import { AppException } from '#/base/falhas';
import { lerQuandoOlhados } from './bytesNoDisco';
import type { Cifra } from './Cifra';
import { PARTE } from './Conteudo';
import { ConteudoInvalidoException, Leitor, type ParteLida } from './Leitor';
import { consertar, estaInteiro, type Quadro } from './lerQuadros';
import type { Trecho } from './quadros';
import type { TabelaDeTipos } from './TabelaDeTipos';

/** The bytes are no longer those that were written. */
export class QuadroDanificadoException extends ConteudoInvalidoException {
  override name = 'QuadroDanificadoException';
}

/** A plan's people, title, dates and totals fit in here. */
const COMECO = 4096;

/** What surrounds a photo fits in here. */
const PAGINA = 4 * COMECO;
const DANIFICADO = 'O registro está danificado no disco';

/** Reads the values of one box out of its frames, which are checked before. */
export class Decodificador {
  readonly #leitor: Leitor;

  constructor(
    tipos: TabelaDeTipos,
    private readonly cifra: Cifra | undefined,
    /** Is told when somebody has looked at a part of a value that can't be read, long after the rest. */
    private readonly aoFalhar: (quadro: Quadro, erro: AppException) => void,
  ) {
    this.#leitor = new Leitor(tipos);
  }

  /** Of a large record only the beginning, as long as nobody asks for more; of photos nothing. */
  ler(quadro: Quadro): unknown {
    return this.#semFotos(quadro) ?? this.#comeco(quadro, this.#bytesDe(quadro));
  }

  /** Checks what is still on the disk of a value, before somebody looks at it. With a photo the screen has time in between. */
  async conferir(quadro: Quadro): Promise<void> {
    const { conteudo, inicio, valor, conferido } = quadro;
    if (!conteudo || conferido) return;
    const respirar = aosPoucos();
    const fim = inicio + valor[1];
    let soma = this.cifra?.conferencia ?? 0;
    for (let de = inicio; de < fim; de += PARTE) {
      soma = conteudo.soma(de, Math.min(de + PARTE, fim), soma);
      await respirar();
    }
    quadro.conferido = soma === conteudo.inteiro32(fim);
    if (!quadro.conferido) throw new QuadroDanificadoException(DANIFICADO);
  }

  /** Has the photos of a value that was just written read from there: they leave the memory. */
  deixarNoDisco(valor: unknown, quadro: Quadro): void {
    this.#semFotos(quadro, valor);
  }

  #semFotos(quadro: Quadro, escrito?: unknown): unknown {
    const { conteudo, inicio, valor } = quadro;
    if (!conteudo || this.cifra) return undefined;
    const fim = inicio + valor[1];
    try {
      const lido = this.#leitor.valorSemBytes((desde) => {
        const de = inicio + valor[0] + desde;
        return conteudo.ler(de, Math.min(de + PAGINA, fim));
      });
      lerQuandoOlhados(escrito ?? lido, lido, (lugar) => this.#lerFoto(quadro, lugar));
      return lido;
    } catch {
      // Not photos make it long, or it is damaged.
      return undefined;
    }
  }

  #lerFoto(quadro: Quadro, [de, ate]: Trecho): Uint8Array {
    const { conteudo, inicio, valor, conferido } = quadro;
    if (conteudo && conferido) return conteudo.ler(inicio + valor[0] + de, inicio + valor[0] + ate);
    try {
      return this.#bytesDe(quadro).subarray(de, ate);
    } catch (erro) {
      if (erro instanceof AppException) this.aoFalhar(quadro, erro);
      if (!conteudo || !consertar(conteudo, inicio, 0)) throw erro;
      return this.#bytesDe(quadro).subarray(de, ate);
    }
  }

  /** The value's bytes, checked. */
  #bytesDe(quadro: Quadro): Uint8Array {
    const { conteudo, inicio, valor } = quadro;
    const lido = conteudo
      ? { ...quadro, bytes: conteudo.ler(inicio, inicio + valor[1] + 4), desde: 0 }
      : quadro;
    quadro.conferido = estaInteiro(lido, this.cifra?.conferencia);
    if (!quadro.conferido) throw new QuadroDanificadoException(DANIFICADO);
    return lido.bytes?.subarray(lido.desde + valor[0], lido.desde + valor[1]) ?? new Uint8Array();
  }

  #comeco(quadro: Quadro, bytes: Uint8Array): unknown {
    for (let tamanho = COMECO; tamanho < bytes.length; tamanho *= 4) {
      try {
        const comeco = this.cifra?.decifrarComeco(bytes, tamanho) ?? bytes;
        const parte = this.#leitor.parteDe(comeco, (parte) => this.#resto(quadro, bytes, parte));
        if (parte) return parte;
        break;
      } catch (erro) {
        if (!(erro instanceof ConteudoInvalidoException)) throw erro;
      }
    }
    return this.#leitor.valorDe(this.cifra?.decifrar(bytes) ?? bytes);
  }

  #resto(quadro: Quadro, bytes: Uint8Array, parte: ParteLida): unknown {
    try {
      const resto = this.cifra?.decifrar(bytes, parte.fim) ?? bytes.subarray(parte.fim);
      return this.#leitor.restoDe(parte, resto);
    } catch (erro) {
      if (erro instanceof AppException) this.aoFalhar(quadro, erro);
      throw erro;
    }
  }
}
