import { juntar } from '#/base/juntar';
import type { Leitura } from '#/platform/arquivos.tipos';
import { crc32 } from './crc32';
import type { Trecho } from './quadros';

/** Files are read, and written anew, by so many bytes: a phone holds each part several times. */
export const PARTE = 1 << 18;

const SALTO = 1 << 12;

/** What a file holds, read where somebody looks. */
export class Conteudo {
  /** The part that was read last, and where it begins. */
  bytes: Uint8Array = new Uint8Array();
  visao = new DataView(this.bytes.buffer);
  inicio = 0;

  constructor(
    private readonly leitura: Leitura,
    /** What was put right: the bits that had changed, by the place of their byte. */
    private readonly trocados = new Map<number, number>(),
  ) {}

  /** Of a file that is in memory as a whole. */
  static de(bytes: Uint8Array): Conteudo {
    const conteudo = new Conteudo({ tamanho: bytes.length, ler: () => bytes });
    conteudo.mostrar(bytes, 0);
    return conteudo;
  }

  get tamanho(): number {
    return this.leitura.tamanho;
  }

  /** Sees to it that `bytes` has so many from there, as far as the file goes. Tells where they begin in it. */
  irPara(onde: number, quantos: number): number {
    const fim = Math.min(onde + quantos, this.tamanho);
    if (!this.temAqui(onde, fim)) {
      // Who goes on from there gets much at once, who jumps from photo to photo does not.
      const seguido = onde >= this.inicio && onde <= this.inicio + this.bytes.length;
      const porVez = seguido ? PARTE : SALTO;
      this.mostrar(this.ler(onde, Math.max(fim, Math.min(onde + porVez, this.tamanho))), onde);
    }
    return onde - this.inicio;
  }

  ler(inicio: number, fim: number): Uint8Array {
    if (this.temAqui(inicio, fim)) return this.bytes.subarray(inicio - this.inicio, fim - this.inicio);
    const bytes = this.leitura.ler(inicio, fim);
    for (const [onde, bits] of this.trocados)
      if (onde >= inicio && onde < fim) trocar(bytes, onde - inicio, bits);
    return bytes;
  }

  /** These parts of it, one behind the other, by `PARTE` bytes or a little more. */
  *copiar(trechos: Iterable<Trecho>): Generator<Uint8Array, void> {
    let partes: Uint8Array[] = [];
    let tamanho = 0;
    for (const [inicio, fim] of trechos) {
      for (let de = inicio; de < fim; de += PARTE) {
        const aqui = this.irPara(de, Math.min(PARTE, fim - de));
        const parte = this.bytes.subarray(aqui, aqui + Math.min(PARTE, fim - de));
        partes.push(parte);
        tamanho += parte.length;
        if (tamanho < PARTE) continue;
        yield juntar(partes);
        partes = [];
        tamanho = 0;
      }
    }
    if (tamanho) yield juntar(partes);
  }

  /** The checksum of these bytes, going on from another one. */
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

  /** Changes bits of a byte, for all who read it from now on. */
  trocar(onde: number, bits: number): void {
    this.trocados.set(onde, (this.trocados.get(onde) ?? 0) ^ bits);
    if (this.temAqui(onde, onde + 1)) trocar(this.bytes, onde - this.inicio, bits);
  }

  /** What was read last takes no memory any more. */
  soltar(): void {
    this.mostrar(new Uint8Array(), 0);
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

function trocar(bytes: Uint8Array, onde: number, bits: number): void {
  bytes[onde] = (bytes[onde] ?? 0) ^ bits;
}
