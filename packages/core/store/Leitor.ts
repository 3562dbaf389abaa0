import { DataHora } from '#/base/DataHora';
import { AppException } from '#/base/falhas';
import { type ChaveDoCampo, Marca, type TabelaDeTipos, type TipoArmazenavel } from './TabelaDeTipos';

/** The bytes are whole, but what they say makes no sense. */
export class ConteudoInvalidoException extends AppException {
  override name = 'ConteudoInvalidoException';
}

/** Below this length a loop of our own is faster than the platform's decoder. */
const TEXTO_CURTO = 12;
const decodificador = new TextDecoder('utf-8', { fatal: true, ignoreBOM: true });

/** Reads values one behind the other. */
export class Leitor {
  private bytes: Uint8Array = new Uint8Array();
  private visao = new DataView(this.bytes.buffer);
  private onde = 0;

  constructor(private readonly tipos: TabelaDeTipos) {}

  /** The value that these bytes begin with. */
  valorDe(bytes: Uint8Array): unknown {
    this.bytes = bytes;
    this.visao = new DataView(bytes.buffer, bytes.byteOffset, bytes.length);
    this.onde = 0;
    return this.valor();
  }

  private valor(): unknown {
    const marca = this.byte();
    switch (marca) {
      case Marca.nada:
        return null;
      case Marca.inteiro:
        return Math.trunc(this.numero());
      case Marca.real:
        return this.numero();
      case Marca.logico:
        return this.byte() !== 0;
      case Marca.texto:
        return this.texto();
      case Marca.bytes: {
        const tamanho = this.inteiro32();
        const inicio = this.passar(tamanho);
        return this.bytes.slice(inicio, inicio + tamanho);
      }
      case Marca.inteiros:
        return this.lista(() => Math.trunc(this.numero()));
      case Marca.reais:
        return this.lista(() => this.numero());
      case Marca.logicos:
        return this.lista(() => this.byte() !== 0);
      case Marca.textos:
        return this.lista(() => this.texto());
      case Marca.lista:
        return this.lista(() => this.valor());
      case Marca.mapa:
        return Object.fromEntries(this.lista(() => [String(this.valor()), this.valor()]));
      case Marca.dataHoraLocal:
        return DataHora.deInstante(this.numero());
      case Marca.dataHora:
        return DataHora.deInstante(this.numero(), this.byte() !== 0);
      case Marca.inteiroGrande: {
        const tamanho = this.byte();
        return BigInt(this.letras(tamanho));
      }
      default:
        return this.registro(this.tipos.comMarca(marca) ?? semAdaptador(marca));
    }
  }

  private registro({ classe, campos }: TipoArmazenavel): unknown {
    const quantos = Math.trunc(this.numero());
    const mapa: Record<string, unknown> = {};
    for (let i = 0; i < quantos; i++) {
      // The fields nearly always come as they are written today.
      const esperado = campos[i];
      const nome = esperado && this.vem(esperado.chave) ? esperado.campo.nome : this.texto();
      mapa[nome] = this.valor();
    }
    return classe.fromMap(mapa);
  }

  /** Passes this name, if it is the next one. */
  private vem({ palavras, tamanho, mascara }: ChaveDoCampo): boolean {
    const { visao, onde } = this;
    const ultima = palavras.length - 1;
    if (onde + 4 * palavras.length > visao.byteLength) return false;
    for (let i = 0; i < ultima; i++) if (visao.getInt32(onde + 4 * i, true) !== palavras[i]) return false;
    const resto = visao.getInt32(onde + 4 * ultima, true) ^ (palavras[ultima] as number);
    if (resto & mascara) return false;
    this.passar(tamanho);
    return true;
  }

  private lista<T>(item: () => T): T[] {
    const quantos = this.inteiro32();
    const itens: T[] = [];
    for (let i = 0; i < quantos; i++) itens.push(item());
    return itens;
  }

  private byte(): number {
    return this.visao.getUint8(this.passar(1));
  }

  private inteiro32(): number {
    return this.visao.getUint32(this.passar(4), true);
  }

  private numero(): number {
    return this.visao.getFloat64(this.passar(8), true);
  }

  private texto(): string {
    return this.letras(this.inteiro32());
  }

  private letras(tamanho: number): string {
    const inicio = this.passar(tamanho);
    return lerTexto(this.bytes, inicio, inicio + tamanho);
  }

  /** Goes on behind the next bytes and tells where they begin. */
  private passar(quantos: number): number {
    const inicio = this.onde;
    this.onde += quantos;
    if (this.onde > this.bytes.length) throw new ConteudoInvalidoException('O valor acaba antes do fim');
    return inicio;
  }
}

export function lerTexto(bytes: Uint8Array, inicio: number, fim: number): string {
  if (fim - inicio <= TEXTO_CURTO) {
    let texto = '';
    let i = inicio;
    for (; i < fim; i++) {
      const codigo = bytes[i] as number;
      if (codigo >= 0x80) break;
      texto += String.fromCharCode(codigo);
    }
    if (i === fim) return texto;
  }
  try {
    return decodificador.decode(bytes.subarray(inicio, fim));
  } catch {
    throw new ConteudoInvalidoException('O texto não é UTF-8');
  }
}

function semAdaptador(marca: number): never {
  throw new TypeError(`Cannot read, unknown typeId: ${marca}. Did you forget to register an adapter?`);
}
