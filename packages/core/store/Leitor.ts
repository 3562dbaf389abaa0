import { DataHora } from '#/base/DataHora';
import { AppException } from '#/base/falhas';
import type { Objeto } from '#/base/leitura';
import { deixadosEm, LONGOS } from './bytesNoDisco';
import { dataHoraDe } from './momento';
import {
  type ChaveDoCampo,
  chaveDasLetras,
  Marca,
  type TabelaDeTipos,
  type TipoArmazenavel,
} from './TabelaDeTipos';

/** The bytes are undamaged, but can't be understood. */
export class ConteudoInvalidoException extends AppException {
  override name = 'ConteudoInvalidoException';
}

/**
 * Up to this length, ASCII texts are decoded without the platform's decoder. Phones only have one in
 * JavaScript, which is slower.
 */
const TEXTO_CURTO = 64;
/**
 * Texts up to this length often repeat: currencies, types, names. Those that were read twice are stored by a hash of
 * their bytes, and needn't be decoded again.
 */
const TEXTO_REPETIVEL = 40;
const VISTOS = new Int32Array(4096);
const REPETIDOS: ({ readonly chave: ChaveDoCampo; readonly texto: string } | undefined)[] = Array(4096);

/** Shorter values aren't remembered: decoding them again is as fast as comparing them. The length is in bytes. */
const CURTO = 512;
interface Lido<T> {
  readonly inicio: number;
  readonly fim: number;
  readonly valor: T;
}

/** A record of which only the beginning was decoded. */
export interface ParteLida {
  readonly tipo: TipoArmazenavel;
  readonly mapa: Objeto;
  /** How many fields are left, and the position of the first of them. */
  readonly faltam: number;
  readonly fim: number;
}

const decodificador = new TextDecoder('utf-8', { fatal: true, ignoreBOM: true });

/** Decodes values, one after the other. */
export class Leitor {
  #bytes: Uint8Array = new Uint8Array();
  #visao = new DataView(this.#bytes.buffer);
  /** Their length: phones take long to ask them for it. */
  #fim = 0;
  #onde = 0;
  /** The long lists that were decoded in the present value. */
  readonly #listas: Lido<readonly unknown[]>[] = [];
  /** The last long record of each kind that was decoded in the present value, by its mark. */
  readonly #ultimos: (Lido<unknown> | undefined)[] = [];
  /** For a value that stays on the disk: the position of `bytes` in it, and the function that reads more. */
  #pagina = 0;
  #virar: ((desde: number) => Uint8Array) | undefined;

  constructor(private readonly tipos: TabelaDeTipos) {}

  /** Decodes the value at the beginning of these bytes. */
  valorDe(bytes: Uint8Array): unknown {
    this.comecar(bytes);
    return this.valor();
  }

  /** Decodes a value that `ler` reads part by part. Long byte fields, such as photos, stay on the disk. */
  valorSemBytes(ler: (desde: number) => Uint8Array): unknown {
    this.#virar = ler;
    try {
      this.irPara(0);
      return this.valor();
    } finally {
      this.#virar = undefined;
      this.#pagina = 0;
    }
  }

  /**
   * Decodes a record up to its first list of other records. Gives nothing if it isn't a record. `inteiro` is called
   * when somebody uses the rest, and decodes that with `restoDe`.
   */
  parteDe(bytes: Uint8Array, inteiro: (parte: ParteLida) => unknown): unknown {
    this.comecar(bytes);
    const tipo = this.tipos.comMarca(this.byte());
    if (!tipo) return undefined;
    const quantos = Math.trunc(this.numero());
    const mapa = this.campos(tipo.campos, Math.min(quantos, tipo.leves));
    if (tipo.leves >= tipo.campos.length) return tipo.classe.fromMap(mapa);
    const parte = { tipo, mapa, faltam: quantos - tipo.leves, fim: this.#onde };
    return tipo.classe.fromParte(mapa, () => inteiro(parte));
  }

  /** Decodes the rest of a record, from the bytes after its first part, and gives the whole record. */
  restoDe({ tipo, mapa, faltam }: ParteLida, bytes: Uint8Array): unknown {
    this.comecar(bytes);
    return tipo.classe.fromMap({ ...mapa, ...this.campos(tipo.campos.slice(tipo.leves), faltam) });
  }

  valor(): unknown {
    const marca = this.byte();
    const ler = LEITURAS[marca];
    if (ler) return ler(this);
    return this.registro(marca);
  }

  private comecar(bytes: Uint8Array): void {
    this.#bytes = bytes;
    this.#visao = new DataView(bytes.buffer, bytes.byteOffset, bytes.length);
    this.#fim = bytes.length;
    this.#onde = 0;
    this.#listas.length = 0;
    this.#ultimos.length = 0;
  }

  private irPara(onde: number): void {
    this.comecar(this.#virar?.(onde) ?? this.#bytes);
    this.#pagina = onde;
  }

  /** Decodes a record, or gives the last one if it comes again: each extra field of a plan contains its company. */
  private registro(marca: number): unknown {
    const inicio = this.#onde;
    const pagina = this.#pagina;
    const ultimo = this.#ultimos[marca];
    if (ultimo && this.vemDeNovo(ultimo)) {
      this.passar(ultimo.fim - ultimo.inicio);
      return ultimo.valor;
    }
    const valor = this.novoRegistro(this.tipos.comMarca(marca) ?? semAdaptador(marca));
    if (this.#onde - inicio > CURTO && pagina === this.#pagina)
      this.#ultimos[marca] = { inicio, fim: this.#onde, valor };
    return valor;
  }

  /**
   * Decodes a record. Its fields nearly always have the order of the present version; only for others is a map made.
   */
  private novoRegistro({ classe, campos }: TipoArmazenavel): unknown {
    const quantos = Math.trunc(this.numero());
    let lidos = 0;
    let outros: Objeto | undefined;
    const registro = classe.fromValores(({ nome }) => {
      const esperado = campos[lidos];
      if (!outros && esperado && lidos < quantos && this.vem(esperado.chave)) {
        lidos++;
        return this.valor();
      }
      outros ??= this.campos(campos.slice(lidos), quantos - lidos);
      return outros[nome];
    });
    // Skips fields that the present version doesn't have.
    if (!outros && lidos < quantos) this.campos([], quantos - lidos);
    return registro;
  }

  private campos(esperados: TipoArmazenavel['campos'], quantos: number): Objeto {
    const mapa: Record<string, unknown> = {};
    for (let i = 0; i < quantos; i++) {
      const esperado = esperados[i];
      const nome = esperado && this.vem(esperado.chave) ? esperado.campo.nome : this.texto();
      mapa[nome] = this.valor();
    }
    return mapa;
  }

  /** If the next bytes are this field's name, moves on behind it and gives true. */
  private vem({ palavras, tamanho, ultima, mascara }: ChaveDoCampo): boolean {
    const visao = this.#visao;
    const onde = this.#onde;
    if (onde + 4 * ultima + 4 > this.#fim) return false;
    for (let i = 0; i < ultima; i++) if (visao.getInt32(onde + 4 * i, true) !== palavras[i]) return false;
    const resto = visao.getInt32(onde + 4 * ultima, true) ^ (palavras[ultima] as number);
    if (resto & mascara) return false;
    this.#onde = onde + tamanho;
    return true;
  }

  /** A copy of the next bytes: a view would keep the whole file in the memory. */
  copia(tamanho: number): Uint8Array {
    if (this.#virar && tamanho >= LONGOS) {
      const inicio = this.#pagina + this.#onde;
      this.irPara(inicio + tamanho);
      return deixadosEm([inicio, inicio + tamanho]);
    }
    const inicio = this.passar(tamanho);
    return this.#bytes.slice(inicio, inicio + tamanho);
  }

  logico(): boolean {
    return this.byte() !== 0;
  }

  lista<T>(item: () => T): T[] {
    const quantos = this.inteiro32();
    const itens: T[] = [];
    for (let i = 0; i < quantos; i++) itens.push(item());
    return itens;
  }

  /**
   * Decodes a list. If the same bytes were decoded before, gives the same records: payments contain the
   * expenses of their plan once more.
   */
  valores(): readonly unknown[] {
    const inicio = this.#onde;
    const pagina = this.#pagina;
    const mesma = this.#listas.find((lista) => this.vemDeNovo(lista));
    if (mesma) {
      this.passar(mesma.fim - mesma.inicio);
      return mesma.valor;
    }
    const valor = this.lista(() => this.valor());
    if (this.#onde - inicio > CURTO && pagina === this.#pagina)
      this.#listas.push({ inicio, fim: this.#onde, valor });
    return valor;
  }

  private vemDeNovo({ inicio, fim }: Lido<unknown>): boolean {
    const visao = this.#visao;
    const onde = this.#onde;
    if (onde + fim - inicio > this.#fim) return false;
    let i = inicio;
    for (; i + 4 <= fim; i += 4) {
      if (visao.getInt32(i, true) !== visao.getInt32(onde + i - inicio, true)) return false;
    }
    for (; i < fim; i++) if (visao.getUint8(i) !== visao.getUint8(onde + i - inicio)) return false;
    return true;
  }

  byte(): number {
    return this.#visao.getUint8(this.passar(1));
  }

  inteiro32(): number {
    return this.#visao.getUint32(this.passar(4), true);
  }

  numero(): number {
    return this.#visao.getFloat64(this.passar(8), true);
  }

  texto(): string {
    const visao = this.#visao;
    const onde = this.#onde;
    const tamanho = this.inteiro32();
    const letras = onde + 4;
    const fim = letras + tamanho;
    if (tamanho > TEXTO_REPETIVEL || fim + 4 > this.#fim) return this.letras(tamanho);

    let resumo = tamanho;
    let i = letras;
    for (; i + 4 <= fim; i += 4) resumo = Math.imul(resumo ^ visao.getInt32(i, true), 0x9e3779b1);
    if (i < fim) resumo = Math.imul(resumo ^ (visao.getInt32(i, true) << (8 * (i + 4 - fim))), 0x9e3779b1);
    const lugar = resumo >>> 20;
    const repetido = REPETIDOS[lugar];
    this.#onde = onde;
    if (repetido && this.vem(repetido.chave)) return repetido.texto;
    this.#onde = letras;
    const texto = this.letras(tamanho);
    if (VISTOS[lugar] === resumo) {
      REPETIDOS[lugar] = { chave: chaveDasLetras(this.#bytes.subarray(letras, fim)), texto };
    }
    VISTOS[lugar] = resumo;
    return texto;
  }

  letras(tamanho: number): string {
    const inicio = this.passar(tamanho);
    return lerTexto(this.#bytes, inicio, inicio + tamanho);
  }

  /** Moves on by so many bytes, and gives the position before. */
  private passar(quantos: number): number {
    const inicio = this.#onde;
    this.#onde += quantos;
    if (this.#onde > this.#fim) throw new ConteudoInvalidoException('O valor acaba antes do fim');
    return inicio;
  }
}

export function lerTexto(bytes: Uint8Array, inicio: number, fim: number): string {
  if (fim - inicio <= TEXTO_CURTO) {
    let i = inicio;
    while (i < fim && (bytes[i] as number) < 0x80) i++;
    if (i === fim) return String.fromCharCode.apply(null, bytes.subarray(inicio, fim) as unknown as number[]);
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

/** The functions that decode the values, by their marks. The marks of records are in the table of types. */
const LEITURAS: ((leitor: Leitor) => unknown)[] = [];
LEITURAS[Marca.nada] = () => null;
LEITURAS[Marca.inteiro] = (leitor) => Math.trunc(leitor.numero());
LEITURAS[Marca.real] = (leitor) => leitor.numero();
LEITURAS[Marca.logico] = (leitor) => leitor.logico();
LEITURAS[Marca.texto] = (leitor) => leitor.texto();
LEITURAS[Marca.bytes] = (leitor) => leitor.copia(leitor.inteiro32());
LEITURAS[Marca.inteiros] = (leitor) => leitor.lista(() => Math.trunc(leitor.numero()));
LEITURAS[Marca.reais] = (leitor) => leitor.lista(() => leitor.numero());
LEITURAS[Marca.logicos] = (leitor) => leitor.lista(() => leitor.logico());
LEITURAS[Marca.textos] = (leitor) => leitor.lista(() => leitor.texto());
LEITURAS[Marca.lista] = (leitor) => leitor.valores();
LEITURAS[Marca.mapa] = (leitor) =>
  Object.fromEntries(leitor.lista(() => [String(leitor.valor()), leitor.valor()]));
LEITURAS[Marca.dataHoraLocal] = (leitor) => DataHora.deInstante(leitor.numero());
LEITURAS[Marca.inteiroGrande] = (leitor) => BigInt(leitor.letras(leitor.byte()));
LEITURAS[Marca.dataHora] = (leitor) => dataHoraDe(leitor.numero(), leitor.logico());
