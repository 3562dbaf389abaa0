import { DataHora } from '#/base/DataHora';
import { nomeDoTipo } from '#/base/falhas';
import type { Objeto } from '#/base/leitura';
import { type CampoDaDefinicao, Modelo, type TipoDeValor } from '#/base/modelo';
import { Marca, type TabelaDeTipos } from './TabelaDeTipos';

/** What a field's table says of its values; what lies inside a JSON object has none. */
type Declarado = Pick<CampoDaDefinicao, 'tipo' | 'item'>;

const QUALQUER: Declarado = { tipo: 'qualquer' };
/** Lists of these kinds say it once, not for each item. */
const MARCA_DA_LISTA: Partial<Record<TipoDeValor, number>> = {
  inteiro: Marca.inteiros,
  real: Marca.reais,
  logico: Marca.logicos,
  texto: Marca.textos,
};
/** Below this length a loop of our own is faster than the platform's encoder. */
const TEXTO_CURTO = 40;
const codificador = new TextEncoder();

/** Writes values one behind the other into a buffer that grows. */
export class Escritor {
  #bytes: Uint8Array<ArrayBuffer>;
  #visao: DataView;
  #fim = 0;

  constructor(
    private readonly tipos: TabelaDeTipos,
    tamanho = 1024,
  ) {
    this.#bytes = new Uint8Array(tamanho);
    this.#visao = new DataView(this.#bytes.buffer);
  }

  get fim(): number {
    return this.#fim;
  }

  /** What was written so far; changes to it count. */
  get bytes(): Uint8Array<ArrayBuffer> {
    return this.#bytes.subarray(0, this.#fim);
  }

  byte(valor: number): void {
    const onde = this.reservar(1);
    this.#bytes[onde] = valor;
  }

  inteiro32(valor: number): void {
    const onde = this.reservar(4);
    this.#visao.setUint32(onde, valor, true);
  }

  /** Writes where room was reserved. */
  inteiro32Em(onde: number, valor: number): void {
    this.#visao.setUint32(onde, valor, true);
  }

  byteEm(onde: number, valor: number): void {
    this.#bytes[onde] = valor;
  }

  numero(valor: number): void {
    const onde = this.reservar(8);
    this.#visao.setFloat64(onde, valor, true);
  }

  copiar(bytes: Uint8Array): void {
    const onde = this.reservar(bytes.length);
    this.#bytes.set(bytes, onde);
  }

  /** In UTF-8, without its length. */
  letras(texto: string): void {
    const inicio = this.reservar(3 * texto.length);
    this.#fim = inicio + this.#codificar(texto, inicio);
  }

  texto(texto: string): void {
    const inicio = this.reservar(4);
    this.letras(texto);
    this.inteiro32Em(inicio, this.#fim - inicio - 4);
  }

  /** A value behind the byte that tells its kind. */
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
        this.#inteiroGrande(valor);
        break;
      default:
        if (valor == null) this.byte(Marca.nada);
        else this.#objeto(valor, declarado);
    }
  }

  /** Makes room and gives its start. */
  reservar(quantos: number): number {
    const inicio = this.#fim;
    this.#fim += quantos;
    if (this.#fim > this.#bytes.length) {
      const maior = new Uint8Array(Math.max(2 * this.#bytes.length, this.#fim));
      maior.set(this.#bytes.subarray(0, inicio));
      this.#bytes = maior;
      this.#visao = new DataView(maior.buffer);
    }
    return inicio;
  }

  #objeto(valor: object, declarado: Declarado): void {
    if (valor instanceof Modelo) this.#registro(valor);
    else if (Array.isArray(valor)) this.#lista(valor, declarado.item);
    else if (valor instanceof DataHora) {
      this.byte(Marca.dataHora);
      this.numero(valor.instante);
      this.byte(valor.utc ? 1 : 0);
    } else if (valor instanceof Uint8Array) {
      this.byte(Marca.bytes);
      this.inteiro32(valor.length);
      this.copiar(valor);
    } else this.#mapa(valor);
  }

  #registro(registro: Modelo): void {
    const { marca, campos } = this.tipos.de(registro);
    const valores = registro as unknown as Objeto;
    this.byte(marca);
    this.numero(campos.length);
    for (const { campo, chave } of campos) {
      this.copiar(chave);
      const valor = valores[campo.nome];
      this.valor(valor === undefined ? null : campo.paraMapa(valor), campo);
    }
  }

  #mapa(mapa: object): void {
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

  #lista(itens: readonly unknown[], declarado: Declarado = QUALQUER): void {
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

  #inteiroGrande(valor: bigint): void {
    const digitos = String(valor);
    this.byte(Marca.inteiroGrande);
    this.byte(digitos.length);
    this.letras(digitos);
  }

  #codificar(texto: string, inicio: number): number {
    if (texto.length > TEXTO_CURTO) return this.#codificarLongo(texto, inicio);
    const bytes = this.#bytes;
    let onde = inicio;
    for (let i = 0; i < texto.length; i++) {
      const codigo = texto.charCodeAt(i);
      if (codigo < 0x80) bytes[onde++] = codigo;
      else if (codigo < 0x800) {
        bytes[onde++] = 0xc0 | (codigo >> 6);
        bytes[onde++] = 0x80 | (codigo & 0x3f);
      } else return this.#codificarLongo(texto, inicio);
    }
    return onde - inicio;
  }

  #codificarLongo(texto: string, inicio: number): number {
    return codificador.encodeInto(texto, this.#bytes.subarray(inicio)).written;
  }
}

/** The declared type decides: 3 in a real field is a real number. In JSON kept as it came, 3 is an integer. */
function ehInteiro(valor: number, { tipo }: Declarado): boolean {
  if (tipo === 'inteiro' && !Number.isInteger(valor))
    throw new RangeError(`${valor} não é um número inteiro`);
  return tipo !== 'real' && Number.isInteger(valor);
}
