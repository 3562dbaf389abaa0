import { DataHora } from '#/base/DataHora';
import { nomeDoTipo } from '#/base/falhas';
import type { Objeto } from '#/base/leitura';
import { type CampoDaDefinicao, Modelo, type TipoDeValor } from '#/base/modelo';
import { momentoDe } from './momento';
import { type ChaveDoCampo, Marca, type TabelaDeTipos } from './TabelaDeTipos';

/** The kind of a field's values, from its table. Values within JSON objects have none. */
type Declarado = Pick<CampoDaDefinicao, 'tipo' | 'item'>;

const QUALQUER: Declarado = { tipo: 'qualquer' };
/** Lists of these kinds have one mark for all items. */
const MARCA_DA_LISTA: Partial<Record<TipoDeValor, number>> = {
  inteiro: Marca.inteiros,
  real: Marca.reais,
  logico: Marca.logicos,
  texto: Marca.textos,
};
/** For shorter texts, our own loop is faster than the platform's encoder. */
const TEXTO_CURTO = 40;
const codificador = new TextEncoder();

/** Shorter lists aren't remembered: writing them again is as fast as finding them. The length is in bytes. */
const LISTA_CURTA = 512;

/** If the buffer has grown beyond this, such as for a picture, it isn't kept. */
const MAXIMO_GUARDADO = 1 << 20;

/** Writes values one after the other into a buffer, which grows and is used again. */
export class Escritor {
  #buffer = new Uint8Array(1024);
  #visao = new DataView(this.#buffer.buffer);
  /** The length of the buffer: phones take long to ask it for that. */
  #cabem = this.#buffer.length;
  fim = 0;
  /** The positions of the lists that were written for the present value. */
  readonly #escritas = new Map<unknown, readonly [inicio: number, fim: number]>();

  constructor(private readonly tipos: TabelaDeTipos) {}

  /** Everything that was written so far. Valid until the next `recomecar`. */
  get bytes(): Uint8Array {
    return this.#buffer.subarray(0, this.fim);
  }

  recomecar(): void {
    this.fim = 0;
    if (this.#cabem > MAXIMO_GUARDADO) this.trocarBuffer(new Uint8Array(1024));
  }

  byte(valor: number): void {
    const onde = this.reservar(1);
    this.#buffer[onde] = valor;
  }

  inteiro32(valor: number): void {
    const onde = this.reservar(4);
    this.#visao.setUint32(onde, valor, true);
  }

  /** Writes into a place that was reserved before. */
  inteiro32Em(onde: number, valor: number): void {
    this.#visao.setUint32(onde, valor, true);
  }

  byteEm(onde: number, valor: number): void {
    this.#buffer[onde] = valor;
  }

  numero(valor: number): void {
    const onde = this.reservar(8);
    this.#visao.setFloat64(onde, valor, true);
  }

  copiar(bytes: Uint8Array): void {
    const onde = this.reservar(bytes.length);
    this.#buffer.set(bytes, onde);
  }

  /** Writes a field's name in whole words. What is too much of the last one is overwritten by what follows. */
  private chave({ palavras, ultima, tamanho }: ChaveDoCampo): void {
    const onde = this.reservar(4 * ultima + 4);
    const visao = this.#visao;
    for (let i = 0; i <= ultima; i++) visao.setInt32(onde + 4 * i, palavras[i] as number, true);
    this.fim = onde + tamanho;
  }

  /** Writes a text in UTF-8, without its length. */
  letras(texto: string): void {
    const inicio = this.reservar(3 * texto.length);
    this.fim = inicio + this.codificar(texto, inicio);
  }

  texto(texto: string): void {
    const inicio = this.reservar(4);
    this.letras(texto);
    this.inteiro32Em(inicio, this.fim - inicio - 4);
  }

  /** Writes a value. It may contain the same list several times: payments contain the expenses of their plan. */
  valorInteiro(valor: unknown): void {
    this.#escritas.clear();
    this.valor(valor);
  }

  /** Writes a value with its mark. */
  valor(valor: unknown, declarado = QUALQUER): void {
    switch (typeof valor) {
      case 'string':
        this.byte(Marca.texto);
        this.texto(valor);
        break;
      case 'number':
        this.byte(ehInteiro(valor, declarado) ? Marca.inteiro : Marca.real);
        this.numero(valor);
        break;
      case 'boolean':
        this.byte(Marca.logico);
        this.byte(valor ? 1 : 0);
        break;
      case 'bigint':
        this.inteiroGrande(valor);
        break;
      default:
        if (valor == null) this.byte(Marca.nada);
        else this.objeto(valor, declarado);
    }
  }

  /** Makes room for so many bytes, and gives their position. */
  reservar(quantos: number): number {
    const inicio = this.fim;
    this.fim += quantos;
    if (this.fim > this.#cabem) {
      const maior = new Uint8Array(Math.max(2 * this.#cabem, this.fim));
      maior.set(this.#buffer.subarray(0, inicio));
      this.trocarBuffer(maior);
    }
    return inicio;
  }

  private trocarBuffer(buffer: Uint8Array<ArrayBuffer>): void {
    this.#buffer = buffer;
    this.#visao = new DataView(buffer.buffer);
    this.#cabem = buffer.length;
  }

  /** Writes an object. It first checks for the type that the field declares, since that is nearly always right. */
  private objeto(valor: object, { tipo, item }: Declarado): void {
    if (tipo === 'registro' || valor instanceof Modelo) this.registro(valor as Modelo);
    else if (Array.isArray(valor)) this.lista(valor, item);
    else if (valor instanceof DataHora) {
      this.byte(Marca.dataHora);
      this.numero(momentoDe(valor));
      this.byte(valor.utc ? 1 : 0);
    } else if (valor instanceof Uint8Array) {
      this.byte(Marca.bytes);
      this.inteiro32(valor.length);
      this.copiar(valor);
    } else this.mapa(valor);
  }

  private registro(registro: Modelo): void {
    const { marca, campos } = this.tipos.de(registro);
    const valores = registro as unknown as Objeto;
    this.byte(marca);
    this.numero(campos.length);
    for (const { campo, chave } of campos) {
      this.chave(chave);
      const valor = valores[campo.nome];
      if (valor === undefined) this.byte(Marca.nada);
      else if (campo.item) this.umaVez(valor, campo);
      else this.valor(campo.paraMapa(valor), campo);
    }
  }

  /** Writes a list. If the same list was written before, copies its bytes. */
  private umaVez(lista: unknown, campo: CampoDaDefinicao): void {
    const escrita = this.#escritas.get(lista);
    const inicio = this.fim;
    if (escrita) {
      const [de, ate] = escrita;
      const onde = this.reservar(ate - de);
      this.#buffer.copyWithin(onde, de, ate);
    } else {
      this.valor(campo.paraMapa(lista), campo);
      if (this.fim - inicio > LISTA_CURTA) this.#escritas.set(lista, [inicio, this.fim]);
    }
  }

  private mapa(mapa: object): void {
    const prototipo = Object.getPrototypeOf(mapa);
    if (prototipo !== Object.prototype && prototipo !== null) {
      throw new TypeError(
        `Cannot write, unknown type: ${nomeDoTipo(mapa)}. Did you forget to register an adapter?`,
      );
    }
    const entradas = Object.entries(mapa);
    this.byte(Marca.mapa);
    this.inteiro32(entradas.length);
    for (const [chave, valor] of entradas) {
      this.valor(chave);
      this.valor(valor);
    }
  }

  private lista(itens: readonly unknown[], declarado: Declarado = QUALQUER): void {
    const marca = itens.includes(null) ? undefined : MARCA_DA_LISTA[declarado.tipo];
    this.byte(marca ?? Marca.lista);
    this.inteiro32(itens.length);
    for (const item of itens) {
      if (marca === undefined) this.valor(item, declarado);
      else if (marca === Marca.textos) this.texto(item as string);
      else if (marca === Marca.logicos) this.byte(item ? 1 : 0);
      else if (marca === Marca.reais || ehInteiro(item as number, declarado)) this.numero(item as number);
    }
  }

  private inteiroGrande(valor: bigint): void {
    const digitos = String(valor);
    this.byte(Marca.inteiroGrande);
    this.byte(digitos.length);
    this.letras(digitos);
  }

  private codificar(texto: string, inicio: number): number {
    if (texto.length > TEXTO_CURTO) return this.codificarLongo(texto, inicio);
    const bytes = this.#buffer;
    let onde = inicio;
    for (let i = 0; i < texto.length; i++) {
      const codigo = texto.charCodeAt(i);
      if (codigo < 0x80) bytes[onde++] = codigo;
      else if (codigo < 0x800) {
        bytes[onde++] = 0xc0 | (codigo >> 6);
        bytes[onde++] = 0x80 | (codigo & 0x3f);
      } else return this.codificarLongo(texto, inicio);
    }
    return onde - inicio;
  }

  private codificarLongo(texto: string, inicio: number): number {
    return codificador.encodeInto(texto, this.#buffer.subarray(inicio)).written;
  }
}

/**
 * Whether to write a number as an integer. The field's declared type decides that; in JSON without a type,
 * whole numbers are integers.
 */
function ehInteiro(valor: number, { tipo }: Declarado): boolean {
  if (tipo === 'inteiro' && !Number.isInteger(valor))
    throw new RangeError(`${valor} não é um número inteiro`);
  return tipo !== 'real' && Number.isInteger(valor);
}
