import type { Leitura } from '#/platform/arquivos.tipos';
import { leituraDe } from '#/platform/leituraDe';
import { crc32 } from './crc32';

/** A part of a file, from its start to its end. */
export type Trecho = readonly [inicio: number, fim: number];

/** Files are read and rewritten in parts of this size: a phone has several copies of each part in its memory. */
export const PARTE = 1 << 18;

const SALTO = 1 << 12;

export function* emPartes(bytes: Uint8Array): Generator<Uint8Array, void> {
  for (let de = 0; de < bytes.length; de += PARTE) yield bytes.subarray(de, de + PARTE);
}

/** The content of a file. Only the parts that are used are read. */
export class Conteudo {
  /** The part that was read last. `inicio` is its position in the file. */
  bytes: Uint8Array = new Uint8Array();
  visao = new DataView(this.bytes.buffer);
  inicio = 0;

  constructor(private readonly leitura: Leitura) {
    if (leitura.bytes) this.mostrar(leitura.bytes, 0);
  }

  /** The content of a file that is in the memory as a whole. */
  static de(bytes: Uint8Array): Conteudo {
    return new Conteudo(leituraDe(bytes));
  }

  get tamanho(): number {
    return this.leitura.tamanho;
  }

  /**
   * Makes sure that `bytes` contains so many bytes from this position on, as far as the file has them.
   * Gives the position in `bytes`.
   */
  irPara(onde: number, quantos: number): number {
    const fim = Math.min(onde + quantos, this.tamanho);
    if (!this.temAqui(onde, fim)) {
      // When reading on, load a large part at once. When jumping from photo to photo, load only a little.
      const seguido = onde >= this.inicio && onde <= this.inicio + this.bytes.length + PARTE;
      const ate = Math.max(fim, Math.min(onde + (seguido ? PARTE : SALTO), this.tamanho));
      this.mostrar(this.leitura.ler(onde, ate, this.bytes), onde);
    }
    return onde - this.inicio;
  }

  /** A copy of the bytes between these positions. */
  ler(inicio: number, fim: number): Uint8Array {
    if (this.temAqui(inicio, fim)) return this.bytes.slice(inicio - this.inicio, fim - this.inicio);
    return this.leitura.ler(inicio, fim);
  }

  /** The bytes between these positions, until something else is read. */
  ver(inicio: number, fim: number): Uint8Array {
    if (fim - inicio > PARTE) return this.ler(inicio, fim);
    const aqui = this.irPara(inicio, fim - inicio);
    return this.bytes.subarray(aqui, aqui + fim - inicio);
  }

  /** The bytes between these positions, part by part. Each is only valid until the next one is asked for. */
  *partes(inicio: number, fim: number): Generator<Uint8Array, void> {
    for (let de = inicio; de < fim; de += PARTE) yield this.ver(de, Math.min(de + PARTE, fim));
  }

  /**
   * These parts of the file, joined to pieces of at least `PARTE` bytes. A piece is only valid until the next one is
   * asked for.
   */
  *copiar(trechos: readonly Trecho[]): Generator<Uint8Array, void> {
    const total = trechos.reduce((total, [inicio, fim]) => total + fim - inicio, 0);
    const juntos = new Uint8Array(Math.min(2 * PARTE, total));
    let tamanho = 0;
    for (const [inicio, fim] of trechos) {
      for (const parte of this.partes(inicio, fim)) {
        juntos.set(parte, tamanho);
        tamanho += parte.length;
        if (tamanho < PARTE) continue;
        yield juntos.subarray(0, tamanho);
        tamanho = 0;
      }
    }
    if (tamanho) yield juntos.subarray(0, tamanho);
  }

  /** The checksum of these bytes, continued from `semente`. */
  soma(inicio: number, fim: number, semente: number): number {
    let soma = semente;
    for (let de = inicio; de < fim; ) {
      const aqui = this.irPara(de, 1);
      const ate = Math.min(this.bytes.length, aqui + fim - de);
      soma = crc32(this.bytes, aqui, ate, soma);
      de += ate - aqui;
    }
    return soma;
  }

  inteiro32(onde: number): number {
    const aqui = this.irPara(onde, 4);
    return this.visao.getUint32(aqui, true);
  }

  /** Releases the part that was read last from the memory. */
  soltar(): void {
    if (!this.leitura.bytes) this.mostrar(new Uint8Array(), 0);
  }

  private temAqui(inicio: number, fim: number): boolean {
    return inicio >= this.inicio && fim <= this.inicio + this.bytes.length;
  }

  private mostrar(bytes: Uint8Array, inicio: number): void {
    this.bytes = bytes;
    this.visao = new DataView(bytes.buffer, bytes.byteOffset, bytes.length);
    this.inicio = inicio;
  }
}
