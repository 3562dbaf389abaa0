import { DataHora } from './DataHora';
import type { Enumeracao } from './enumeracao';
import { AppException } from './falhas';
import { type Comparavel, iguais } from './igualdade';
import { ehObjeto, type Objeto, paraDouble, temEntradas } from './leitura';
import { type ComTextoParaLog, ehId } from './textoParaLog';

/**
 * Records. Each is described once, in a table of fields:
 *
 *   export class Moeda extends modelo('Moeda', { codigo: texto(), nome: texto() }, { tipo: 26 }) {}
 *
 * From the table follow its type, its constructor, the back-end's JSON in and out, the store's map in
 * and out, value equality, copies and the text for logs. Records never change; copy them with `copyWith`.
 */

/** What a value is in the box format; integers and reals differ there, though not in JavaScript. */
export type TipoDeValor =
  'texto' | 'inteiro' | 'real' | 'logico' | 'dataHora' | 'bytes' | 'mapa' | 'registro' | 'lista' | 'qualquer';

/** A record can't be read: a required value is missing or of another kind. Says where, never what. */
class LeituraException extends AppException {
  override name = 'LeituraException';
  constructor(
    private readonly motivo: string,
    private readonly caminho: readonly (string | number)[] = [],
  ) {
    super(caminho.length ? `${caminho.join('.')}: ${motivo}` : motivo);
  }
  em(lugar: string | number): LeituraException {
    return new LeituraException(this.motivo, [lugar, ...this.caminho]);
  }
}

const nomeDoValor = (valor: unknown): string =>
  valor === undefined ? 'nada' : valor === null ? 'null' : Array.isArray(valor) ? 'lista' : typeof valor;

const inesperado = (esperado: string, valor: unknown): never => {
  throw new LeituraException(`esperava ${esperado}, veio ${nomeDoValor(valor)}`);
};

/** Hears of items that are left out. If unset, an item that can't be read fails the whole reading. */
let aoOmitir: ((erro: unknown) => void) | undefined;

/** Reads as much as possible: an item that can't be read is left out of its list, and `omitir` hears why. */
export function lerOPossivel<T>(ler: () => T, omitir: (erro: unknown) => void): T {
  const deFora = aoOmitir;
  aoOmitir = omitir;
  try {
    return ler();
  } finally {
    aoOmitir = deFora;
  }
}

const OMITIDOS = new WeakMap<readonly unknown[], number>();

/** How many items came, including those that were left out: the length of a page. */
export const quantosVieram = (itens: readonly unknown[]): number => itens.length + (OMITIDOS.get(itens) ?? 0);

/** How one kind of value travels. `undefined` never reaches these functions: the field deals with it. */
interface Conversao<T> {
  readonly tipo: TipoDeValor;
  readonly item?: Conversao<unknown>;
  /** Also accepts a value that `lerDe` has converted already. */
  readonly deJson: (valor: unknown) => T;
  readonly paraJson: (valor: T) => unknown;
  readonly deMapa: (valor: unknown) => T;
  readonly paraMapa: (valor: T) => unknown;
}

export interface OpcoesDoCampo {
  /** The back-end's key; the field's own name when not given, `false` when the back-end doesn't know it. */
  readonly json?: string | false;
  /** The key to send, where it differs from the one received; `false` for a field that is never sent. */
  readonly jsonSaida?: string | false;
  /** `false` for a field that the store doesn't keep. */
  readonly store?: false;
  /** `false` for a field that takes no part in equality. */
  readonly comparado?: false;
  /** What the back-end also writes for none, such as 0 for an id or "null" for a text. Elsewhere these are values. */
  readonly nada?: 0 | string;
  /**
   * For what the back-end nests, spreads over several keys or leaves to the surrounding record: gives the
   * value to read, from the whole object and the fields read so far.
   */
  readonly lerDe?: (json: Objeto, lidos: Objeto) => unknown;
}

export interface Campo<T, Opcional extends boolean = false> extends OpcoesDoCampo, Conversao<T> {
  readonly opcional: Opcional;
  readonly padrao?: () => T;
}

const campo = <T>(conversao: Conversao<T>, opcoes: OpcoesDoCampo = {}): Campo<T> => ({
  ...opcoes,
  ...conversao,
  opcional: false,
});

const igual = <T>(valor: T): T => valor;

/** A kind of value that JSON and the store write alike. */
const simples = <T>(tipo: TipoDeValor, esperado: string, serve: (valor: unknown) => boolean) => {
  const ler = (valor: unknown): T => (serve(valor) ? (valor as T) : inesperado(esperado, valor));
  const conversao: Conversao<T> = { tipo, deJson: ler, paraJson: igual, deMapa: ler, paraMapa: igual };
  return (opcoes?: OpcoesDoCampo): Campo<T> => campo(conversao, opcoes);
};

export const texto = simples<string>('texto', 'um texto', (valor) => typeof valor === 'string');
export const logico = simples<boolean>('logico', 'sim ou não', (valor) => typeof valor === 'boolean');
export const inteiro = simples<number>('inteiro', 'um número inteiro', Number.isInteger);
/** A whole number is as good as any other: back-ends write 0 for 0.0. */
export const real = simples<number>('real', 'um número', (valor) => paraDouble(valor) !== undefined);
/** A JSON object kept as it came. */
export const mapa = simples<Objeto>('mapa', 'um objeto', ehObjeto);
/** Any JSON value, kept as it came. */
export const qualquer = simples<unknown>('qualquer', 'um valor', () => true);
export const bytes = simples<Uint8Array>('bytes', 'bytes', (valor) => valor instanceof Uint8Array);

export const dataHora = (opcoes?: OpcoesDoCampo): Campo<DataHora> =>
  campo(
    {
      tipo: 'dataHora',
      deJson: (valor) =>
        (typeof valor === 'string' ? DataHora.ler(valor) : valor instanceof DataHora ? valor : undefined) ??
        inesperado('uma data', valor),
      paraJson: (valor) => valor.toJSON(),
      deMapa: (valor) => (valor instanceof DataHora ? valor : inesperado('uma data', valor)),
      paraMapa: igual,
    },
    opcoes,
  );

/** Sent by name, stored by index. `deTexto` reads back-ends that are not exact about the name. */
export const enumerado = <M extends string>(
  enumeracao: Enumeracao<M>,
  {
    deTexto = (nome: string) => enumeracao.enumPorNome(nome),
    ...opcoes
  }: OpcoesDoCampo & {
    readonly deTexto?: (texto: string) => M;
  } = {},
): Campo<M> =>
  campo(
    {
      tipo: 'inteiro',
      deJson: (valor) => (typeof valor === 'string' ? deTexto(valor) : inesperado(enumeracao.nome, valor)),
      paraJson: igual,
      deMapa: (valor) =>
        typeof valor === 'number' ? enumeracao.porIndice(valor) : inesperado(enumeracao.nome, valor),
      paraMapa: (membro) => enumeracao.indice(membro),
    },
    opcoes,
  );

export type Classe<T> = new (dados: never) => T;
/** A record with a type id: boxes hold no others. */
export type ClasseComTipo<T> = Classe<T> & { readonly definicao: Definicao<number> };

/**
 * Gives a record's class. It is a function, since records refer to each other before all classes exist. Where two
 * records hold each other, one of them says the type itself: `registro((): Classe<Servico> => Servico)`.
 * Where the JSON tells which record it is, the function chooses by it.
 */
type ClasseDe<T> = (json: Objeto) => Classe<T>;

type Leitor<T> = { fromJson(json: unknown): T };

export const registro = <T>(classe: ClasseDe<T>, opcoes?: OpcoesDoCampo): Campo<T> =>
  campo(
    {
      tipo: 'registro',
      deJson: (valor) =>
        valor instanceof Modelo
          ? (valor as T)
          : (classe(lerObjeto(valor)) as unknown as Leitor<T>).fromJson(valor),
      paraJson: (valor) => (valor as Modelo).toJson(),
      deMapa: (valor) => (valor instanceof Modelo ? (valor as T) : inesperado('um registro', valor)),
      paraMapa: igual,
    },
    opcoes,
  );

interface OpcoesDaLista extends OpcoesDoCampo {
  /** For a list that is sent back: the back-end would delete what is missing from it. */
  readonly indivisivel?: true;
}

/** A list of records, or of values: `lista(() => Despesa)`, `lista(texto())`. */
export function lista<T>(classe: ClasseDe<T>, opcoes?: OpcoesDaLista): Campo<readonly T[]>;
export function lista<T>(item: Campo<T>, opcoes?: OpcoesDaLista): Campo<readonly T[]>;
export function lista(
  de: ClasseDe<unknown> | Campo<unknown>,
  { indivisivel, ...opcoes }: OpcoesDaLista = {},
): Campo<readonly unknown[]> {
  const item = (typeof de === 'function' ? registro(de) : de) as Campo<unknown>;
  const cada = (converter: (valor: unknown) => unknown) => (valor: unknown) => {
    if (!Array.isArray(valor)) return inesperado('uma lista', valor);
    const itens = new Array<unknown>(valor.length);
    let lidos = 0;
    for (let i = 0; i < valor.length; i++) {
      try {
        itens[lidos] = converter(valor[i]);
        lidos++;
      } catch (erro) {
        const falha = erro instanceof LeituraException ? erro.em(i) : erro;
        if (!aoOmitir || indivisivel) throw falha;
        aoOmitir(falha);
      }
    }
    if (lidos < valor.length) {
      itens.length = lidos;
      OMITIDOS.set(itens, valor.length - lidos);
    }
    return itens;
  };
  const deJson = cada(item.deJson);
  return campo<readonly unknown[]>(
    {
      tipo: 'lista',
      item,
      // Back-ends write null for an empty list.
      deJson: (valor) => (valor === null ? [] : deJson(valor)),
      paraJson: (valor) => valor.map(item.paraJson),
      deMapa: cada(item.deMapa),
      paraMapa: item.paraMapa === igual ? igual : (valor) => valor.map(item.paraMapa),
    },
    opcoes,
  );
}

/** For `lerDe`: the value under these keys, each inside the former. */
export const dentroDe =
  (...chaves: readonly string[]) =>
  (json: Objeto): unknown =>
    chaves.reduce<unknown>((valor, chave) => (ehObjeto(valor) ? valor[chave] : undefined), json);

/** May be missing. Back-ends also say so with null, and with the text "null" where no text belongs. */
export const opcional = <T>(de: Campo<T>): Campo<T | undefined, true> =>
  ({ ...de, opcional: true }) as Campo<unknown, true> as Campo<T | undefined, true>;

/** Takes this value where none is given: in JSON, in the store and in the constructor. */
export const comPadrao = <T>(de: Campo<T>, padrao: T | (() => T)): Campo<T, true> => ({
  ...de,
  opcional: true,
  padrao: typeof padrao === 'function' ? (padrao as () => T) : () => padrao,
});

/** Required of the back-end, but a stored record that lacks it must not cost its whole box. */
export const comPadraoNoStore = <T>(de: Campo<T>, padrao: T): Campo<T> => ({
  ...de,
  deMapa: (valor) => (valor === undefined || valor === null ? padrao : de.deMapa(valor)),
});

// biome-ignore lint/suspicious/noExplicitAny: a table holds fields of every type; `Valores` gives each back its own.
type Campos = Readonly<Record<string, Campo<any, boolean>>>;

type Valores<C extends Campos> = {
  readonly [K in keyof C]: C[K] extends Campo<infer T, boolean> ? T : never;
};
type Opcionais<C extends Campos> = {
  [K in keyof C]: C[K] extends Campo<infer _, true> ? K : never;
}[keyof C];
type Dados<C extends Campos> = Omit<Valores<C>, Opcionais<C>> & {
  readonly [K in Opcionais<C>]?: Valores<C>[K] | undefined;
};

/** A record's table, ready for those who read it: the store's writer, the log. */
export interface Definicao<Tipo = number | undefined> {
  readonly nome: string;
  /** The store's type id; records without one are never stored on their own. */
  readonly tipo: Tipo;
  readonly campos: readonly CampoDaDefinicao[];
}
export interface CampoDaDefinicao extends Campo<unknown, boolean> {
  readonly nome: string;
  /** The record can be read without this field. */
  readonly dispensavel: boolean;
}

/** The base of all records. */
export abstract class Modelo implements Comparavel, ComTextoParaLog {
  abstract get definicao(): Definicao;

  /** What the back-end is sent: every key, null where there is nothing. */
  toJson(): Record<string, unknown> {
    const json: Record<string, unknown> = {};
    for (const campo of this.definicao.campos) {
      const chave = campo.jsonSaida ?? campo.json ?? campo.nome;
      if (chave === false) continue;
      const valor = this.valorDe(campo);
      json[chave] = valor === undefined ? null : campo.paraJson(valor);
    }
    return json;
  }

  /** A record inside the body of a request is sent as the back-end knows it. */
  toJSON(): Record<string, unknown> {
    return this.toJson();
  }

  /** What the store keeps: every key, null where there is nothing; nested records stay records. */
  toMap(): Record<string, unknown> {
    const mapa: Record<string, unknown> = {};
    for (const campo of this.definicao.campos) {
      if (campo.store === false) continue;
      const valor = this.valorDe(campo);
      mapa[campo.nome] = valor === undefined ? null : campo.paraMapa(valor);
    }
    return mapa;
  }

  igualA(outro: unknown): boolean {
    if (!(outro instanceof Modelo) || outro.definicao !== this.definicao) return false;
    return this.definicao.campos.every(
      (campo) => campo.comparado === false || iguais(this.valorDe(campo), outro.valorDe(campo)),
    );
  }

  toString(): string {
    return this.textoParaLog();
  }

  /** Only the ids: logs and reports may say which record it is, but nothing of its contents. */
  textoParaLog(): string {
    const ids = this.definicao.campos.flatMap((campo) => {
      const valor = ehId(campo.nome) ? this.valorDe(campo) : undefined;
      return valor === undefined ? [] : `${campo.nome}: ${valor}`;
    });
    return `${this.definicao.nome}(${ids.join(', ')})`;
  }

  private valorDe(campo: CampoDaDefinicao): unknown {
    return (this as unknown as Objeto)[campo.nome];
  }
}

type RegistroDe<C extends Campos> = Modelo &
  Valores<C> & {
    readonly definicao: Definicao;
    /** The same record with changes; a field given as undefined becomes empty. */
    copyWith<R>(this: R, mudancas: Partial<Dados<C>>): R;
  };

/** Whether two values have the same content, including the fields that take no part in equality. */
export function mesmoConteudo(a: unknown, b: unknown): boolean {
  if (a === b) return true;
  if (Array.isArray(a)) {
    return Array.isArray(b) && a.length === b.length && a.every((item, i) => mesmoConteudo(item, b[i]));
  }
  if (!(a instanceof Modelo && b instanceof Modelo)) return iguais(a, b);
  const [deA, deB] = [a, b] as unknown as [Objeto, Objeto];
  return (
    a.definicao === b.definicao && a.definicao.campos.every(({ nome }) => mesmoConteudo(deA[nome], deB[nome]))
  );
}

interface ClasseDeModelo<C extends Campos, Tipo> {
  new (dados: Dados<C>): RegistroDe<C>;
  readonly definicao: Definicao<Tipo>;
  fromJson<R>(this: new (dados: Dados<C>) => R, json: unknown): R;
  fromMap<R>(this: new (dados: Dados<C>) => R, mapa: Objeto): R;
  /** Reads a stored record field by field, without building its map first. */
  fromValores<R>(this: new (dados: Dados<C>) => R, proximo: ProximoValor): R;
  /** From a part of the stored map. The other fields come from `inteiro`, called when one of them is first used. */
  fromParte<R>(this: new (dados: Dados<C>) => R, mapa: Objeto, inteiro: () => unknown): R;
}

const lerObjeto = (valor: unknown): Objeto => (ehObjeto(valor) ? valor : inesperado('um objeto', valor));

const ANO_DOIS = DataHora.de(2).relogio;
/** Back-ends write such a date where nobody has given one. Earlier versions of the app have stored it. */
const ehDoAnoUm = (valor: unknown): boolean =>
  valor instanceof DataHora
    ? valor.relogio < ANO_DOIS
    : typeof valor === 'string' && valor.startsWith('0001-');

/** Whether there is a value. One of the wrong kind counts, so that reading it fails instead of losing it in silence. */
function existe({ tipo, nada, padrao }: CampoDaDefinicao, valor: unknown): boolean {
  if (valor === undefined || valor === null || valor === nada) return false;
  // With a default it stays: an old message must not become one of today.
  if (tipo === 'dataHora' && !padrao && ehDoAnoUm(valor)) return false;
  // For nothing, back-ends also write "null", which may be what somebody typed, and objects without entries.
  if (valor === 'null') return tipo === 'texto' || tipo === 'qualquer';
  return tipo !== 'registro' || !ehObjeto(valor) || temEntradas(valor);
}

function valorDoJson(campo: CampoDaDefinicao, json: Objeto, lidos: Objeto): unknown {
  if (!campo.dispensavel || !aoOmitir) return lerDoJson(campo, json, lidos);
  try {
    return lerDoJson(campo, json, lidos);
  } catch (erro) {
    aoOmitir(erro instanceof LeituraException ? erro.em(campo.nome) : erro);
    return undefined;
  }
}

function lerDoJson(campo: CampoDaDefinicao, json: Objeto, lidos: Objeto): unknown {
  const { lerDe, json: chave } = campo;
  if (chave === false && !lerDe) return undefined;
  const valor = lerDe ? lerDe(json, lidos) : json[chave || campo.nome];
  return campo.opcional && !existe(campo, valor) ? undefined : campo.deJson(valor);
}

/** Gives the stored values of a record's fields, which are asked for in the order of its table. */
export type ProximoValor = (campo: CampoDaDefinicao) => unknown;

/** Takes a field's value out of what a record is made from: JSON, a stored map, its own values. */
type LeitorDoCampo = (campo: CampoDaDefinicao, origem: Objeto, lidos: Objeto) => unknown;

const doStore = (campo: CampoDaDefinicao, valor: unknown): unknown =>
  campo.opcional && !existe(campo, valor) ? undefined : campo.deMapa(valor);

const valorDoMapa = (campo: CampoDaDefinicao, mapa: Objeto): unknown =>
  campo.store === false ? undefined : doStore(campo, mapa[campo.nome]);

const valorDaVez = (campo: CampoDaDefinicao, proximo: Objeto): unknown =>
  campo.store === false ? undefined : doStore(campo, (proximo as unknown as ProximoValor)(campo));

/** Stands in for the value of a field that is read later. */
const ADIADO = Symbol();

const valorDaParte = (campo: CampoDaDefinicao, mapa: Objeto): unknown =>
  campo.nome in mapa ? valorDoMapa(campo, mapa) : ADIADO;

/** For each record that was read in part, the function that reads the rest. */
const INTEIROS = new WeakMap<object, () => Objeto>();

/** All stored values of a record that was read in part; any other value stays as it is. */
export const inteiroDe = (valor: unknown): unknown => INTEIROS.get(valor as object)?.() ?? valor;

/** One for all records, so that engines see them as alike. */
const ADIADOS: Record<string, PropertyDescriptor> = {};
const adiado = (nome: string): PropertyDescriptor => {
  ADIADOS[nome] ??= {
    get(this: object) {
      return INTEIROS.get(this)?.()[nome];
    },
    enumerable: true,
    configurable: true,
  };
  return ADIADOS[nome];
};

/** What the constructor is given: the record's own values. */
const valorDado = (campo: CampoDaDefinicao, dados: Objeto): unknown => dados[campo.nome];

/**
 * All fields get the same keys in the same order, one by one: engines read uniform objects much faster, and phones copy
 * whole objects slowly.
 */
const comNome = (campo: Campo<unknown, boolean>, nome: string, dispensavel: boolean) =>
  ({
    nome,
    dispensavel,
    opcional: campo.opcional,
    tipo: campo.tipo,
    item: campo.item,
    padrao: campo.padrao,
    deJson: campo.deJson,
    paraJson: campo.paraJson,
    deMapa: campo.deMapa,
    paraMapa: campo.paraMapa,
    json: campo.json,
    jsonSaida: campo.jsonSaida,
    lerDe: campo.lerDe,
    store: campo.store,
    comparado: campo.comparado,
    nada: campo.nada,
  }) satisfies Record<keyof CampoDaDefinicao, unknown> as CampoDaDefinicao;

interface OpcoesDoModelo<Tipo> {
  /** The store's type id. */
  readonly tipo?: Tipo;
  /**
   * For a record that people can't do without: an optional part that can't be read is left out, as lists leave out
   * items. Not where the record is sent back whole: there that part would be deleted.
   */
  readonly lidoEmParte?: boolean;
}

export function modelo<const C extends Campos, Tipo extends number | undefined = undefined>(
  nome: string,
  tabela: C,
  { tipo, lidoEmParte = false }: OpcoesDoModelo<Tipo> = {},
): ClasseDeModelo<C, Tipo> {
  let campos: readonly CampoDaDefinicao[] | undefined;
  const definicao: Definicao = {
    nome,
    tipo,
    // Made when first used: the start loads many kinds of records, and reads only few.
    get campos() {
      campos ??= Object.entries(tabela).map(([nomeDoCampo, campo]) =>
        comNome(campo, nomeDoCampo, lidoEmParte && campo.opcional),
      );
      return campos;
    },
  };
  class Registro extends Modelo {
    static readonly definicao = definicao;

    get definicao(): Definicao {
      return definicao;
    }

    static fromJson(json: unknown): Registro {
      return new this(lerObjeto(json), valorDoJson);
    }

    static fromMap(mapa: Objeto): Registro {
      return new this(mapa, valorDoMapa);
    }

    static fromValores(proximo: ProximoValor): Registro {
      return new this(proximo as unknown as Objeto, valorDaVez);
    }

    static fromParte(mapa: Objeto, inteiro: () => unknown): Registro {
      const registro = new this(mapa, valorDaParte);
      let lido: Objeto | undefined;
      INTEIROS.set(registro, () => {
        lido ??= inteiro() as Objeto;
        return lido;
      });
      return registro;
    }

    // Reads straight into the new record: lists of thousands come through here.
    constructor(origem: Objeto, ler: LeitorDoCampo = valorDado) {
      super();
      const valores = this as unknown as Record<string, unknown>;
      let nome = '';
      try {
        for (const campo of definicao.campos) {
          nome = campo.nome;
          const valor = ler(campo, origem, valores);
          if (valor === ADIADO) Object.defineProperty(this, nome, adiado(nome));
          else valores[nome] = valor === undefined && campo.padrao ? campo.padrao() : valor;
        }
      } catch (erro) {
        throw erro instanceof LeituraException ? erro.em(nome) : erro;
      }
    }

    copyWith(mudancas: Objeto): Registro {
      return new (this.constructor as typeof Registro)({ ...this, ...mudancas });
    }
  }
  return Registro as unknown as ClasseDeModelo<C, Tipo>;
}
