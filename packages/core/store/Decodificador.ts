import { AppException } from '#/base/falhas';
import { lerQuandoOlhados } from './bytesNoDisco';
import type { Cifra } from './Cifra';
import { PARTE, type Trecho } from './Conteudo';
import { ConteudoInvalidoException, Leitor, type ParteLida } from './Leitor';
import { estaInteiro, type Quadro } from './quadros';
import type { TabelaDeTipos } from './TabelaDeTipos';

/** The bytes have changed since they were written. */
export class QuadroDanificadoException extends ConteudoInvalidoException {
  override name = 'QuadroDanificadoException';
}

/**
 * How much of a long record is decoded at first. For a plan, that is enough for its people, title, dates and totals.
 */
const COMECO = 4096;

/** How much is read around a photo: enough for the other fields of its record. */
const PAGINA = 4 * COMECO;

/** Decodes the values of a box from its frames, and checks them before. */
export class Decodificador {
  readonly #leitor: Leitor;

  constructor(
    tipos: TabelaDeTipos,
    private readonly cifra: Cifra | undefined,
    /** Called when a later part of a value turns out to be unreadable, long after its beginning was read. */
    private readonly aoFalhar: (quadro: Quadro, erro: AppException) => void,
  ) {
    this.#leitor = new Leitor(tipos);
  }

  /**
   * Decodes a value. Of a long record, only the beginning is read until somebody uses the
   * rest, unless `inteiro`. Photos stay on the disk.
   */
  ler(quadro: Quadro, inteiro = false): unknown {
    return this.semFotos(quadro) ?? (inteiro ? undefined : this.comeco(quadro)) ?? this.todo(quadro);
  }

  /** Checks a value before somebody uses all of it. */
  conferir(quadro: Quadro): void {
    if (quadro.conteudo && !estaInteiro(quadro, this.cifra?.conferencia)) {
      throw new QuadroDanificadoException('O registro está danificado no disco');
    }
  }

  /**
   * Releases the photos of a value that was just written from the memory. They are read from
   * the disk when they are used.
   */
  deixarNoDisco(valor: unknown, quadro: Quadro): void {
    this.semFotos(quadro, valor);
  }

  private semFotos(quadro: Quadro, escrito?: unknown): unknown {
    const { conteudo, desde, valor } = quadro;
    if (!conteudo || this.cifra || valor[1] <= PARTE) return undefined;
    const fim = desde + valor[1];
    try {
      const lido = this.#leitor.valorSemBytes((onde) => {
        const de = desde + valor[0] + onde;
        return conteudo.ler(de, Math.min(de + PAGINA, fim));
      });
      lerQuandoOlhados(escrito ?? lido, lido, (lugar) => this.lerFoto(quadro, lugar));
      return lido;
    } catch {
      // The value is long for another reason than photos, or is damaged.
      return undefined;
    }
  }

  private lerFoto(quadro: Quadro, [de, ate]: Trecho): Uint8Array {
    return this.lerDepois(quadro, () => {
      this.conferir(quadro);
      const inicio = quadro.desde + quadro.valor[0];
      return quadro.conteudo?.ler(inicio + de, inicio + ate) ?? new Uint8Array();
    });
  }

  /** The bytes of a value, after checking them. They are valid until something else is read. */
  private bytesDe(quadro: Quadro): Uint8Array {
    this.conferir(quadro);
    const { conteudo, desde, valor } = quadro;
    return conteudo?.ver(desde + valor[0], desde + valor[1]) ?? new Uint8Array();
  }

  /** The beginning of a record. Gives nothing if that is all of it, or the value is no record. */
  private comeco(quadro: Quadro): unknown {
    const bytes = this.bytesDe(quadro);
    for (let tamanho = COMECO; tamanho < bytes.length; tamanho *= 4) {
      try {
        const comeco = this.cifra?.decifrarComeco(bytes, tamanho) ?? bytes;
        return this.#leitor.parteDe(comeco, (parte) => this.resto(quadro, parte));
      } catch (erro) {
        if (!(erro instanceof ConteudoInvalidoException)) throw erro;
      }
    }
    return undefined;
  }

  private todo(quadro: Quadro): unknown {
    const bytes = this.bytesDe(quadro);
    const valor = this.#leitor.valorDe(this.cifra?.decifrar(bytes) ?? bytes);
    quadro.conteudo = undefined;
    return valor;
  }

  private resto(quadro: Quadro, parte: ParteLida): unknown {
    return this.lerDepois(quadro, () => {
      const bytes = this.bytesDe(quadro);
      const resto = this.cifra?.decifrar(bytes, parte.fim) ?? bytes.subarray(parte.fim);
      const valor = this.#leitor.restoDe(parte, resto);
      quadro.conteudo = undefined;
      return valor;
    });
  }

  private lerDepois<R>(quadro: Quadro, ler: () => R): R {
    try {
      return ler();
    } catch (erro) {
      if (erro instanceof AppException) this.aoFalhar(quadro, erro);
      throw erro;
    }
  }
}
