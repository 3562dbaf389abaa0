import { AppException } from '#/base/falhas';
import type { Objeto } from '#/base/leitura';
import type { CampoDaDefinicao, Definicao, Modelo, ProximoValor } from '#/base/modelo';

/**
 * The byte before each value, which tells its kind. People's files contain these numbers, so they must never change.
 */
export const Marca = {
  nada: 0,
  inteiro: 1,
  real: 2,
  logico: 3,
  texto: 4,
  bytes: 5,
  inteiros: 6,
  reais: 7,
  logicos: 8,
  textos: 9,
  lista: 10,
  mapa: 11,
  dataHoraLocal: 16,
  inteiroGrande: 17,
  dataHora: 18,
  /** Add the type id of the record. */
  registro: 32,
} as const;

/** What the store needs of a record's class. */
export interface ClasseArmazenavel {
  readonly definicao: Definicao;
  fromMap(mapa: Objeto): Modelo;
  fromValores(proximo: ProximoValor): Modelo;
  fromParte(mapa: Objeto, inteiro: () => unknown): Modelo;
}

export interface TipoArmazenavel {
  readonly classe: ClasseArmazenavel;
  readonly marca: number;
  readonly campos: readonly CampoArmazenavel[];
  /** How many fields come before the first list of records. */
  readonly leves: number;
}
interface CampoArmazenavel {
  readonly campo: CampoDaDefinicao;
  readonly chave: ChaveDoCampo;
}

/**
 * A field's name with its length, as it stands in the file. Names are most of a file, so they are compared and
 * written four bytes at a time.
 */
export interface ChaveDoCampo {
  readonly tamanho: number;
  readonly palavras: Int32Array;
  /** The index of the last word. */
  readonly ultima: number;
  /** Masks the bits of the last word that belong to the name. */
  readonly mascara: number;
}

class TipoNaoArmazenavelException extends AppException {
  override name = 'TipoNaoArmazenavelException';
}

const codificador = new TextEncoder();

/** The types of records that boxes can contain, directly or within other records. */
export class TabelaDeTipos {
  /** By their marks. */
  readonly #classes: (ClasseArmazenavel | undefined)[] = [];
  /** Made when first used: the start reads only few kinds of records. */
  readonly #tipos: (TipoArmazenavel | undefined)[] = [];

  /** Those that were written before. A record's definition leads to them with fewer steps than its mark. */
  readonly #conhecidos = new Map<Definicao, TipoArmazenavel>();

  constructor(classes: Iterable<ClasseArmazenavel>) {
    for (const classe of classes) this.registrar(classe);
  }

  registrar(classe: ClasseArmazenavel): void {
    const { nome, tipo = -1 } = classe.definicao;
    const marca = Marca.registro + tipo;
    const dona = this.#classes[marca]?.definicao;
    if (dona === classe.definicao) return;
    if (tipo < 0 || marca > 255 || dona) {
      throw new RangeError(`${nome}: o tipo ${tipo} ${dona ? `já é de ${dona.nome}` : 'não existe'}`);
    }
    this.#classes[marca] = classe;
  }

  de({ definicao }: Modelo): TipoArmazenavel {
    const conhecido = this.#conhecidos.get(definicao);
    if (conhecido) return conhecido;
    const tipo = this.comMarca(Marca.registro + (definicao.tipo ?? -1));
    if (tipo?.classe.definicao !== definicao) {
      throw new TipoNaoArmazenavelException(
        `${definicao.nome} não está registrado como uma entidade armazenavel: veja tabelaDeTiposArmazenaveis.ts`,
      );
    }
    this.#conhecidos.set(definicao, tipo);
    return tipo;
  }

  comMarca(marca: number): TipoArmazenavel | undefined {
    const classe = this.#classes[marca];
    if (classe) this.#tipos[marca] ??= criarTipo(classe, marca);
    return this.#tipos[marca];
  }
}

function criarTipo(classe: ClasseArmazenavel, marca: number): TipoArmazenavel {
  const guardados = classe.definicao.campos.filter(({ store }) => store !== false);
  const pesado = guardados.findIndex(({ item }) => item?.tipo === 'registro');
  return {
    classe,
    marca,
    campos: guardados.map((campo) => ({ campo, chave: chaveDasLetras(codificador.encode(campo.nome)) })),
    leves: pesado < 0 ? guardados.length : pesado,
  };
}

export function chaveDasLetras(letras: Uint8Array): ChaveDoCampo {
  const tamanho = 4 + letras.length;
  const bytes = new Uint8Array(4 * Math.ceil(tamanho / 4));
  bytes[0] = letras.length;
  bytes.set(letras, 4);
  const palavras = new Int32Array(bytes.buffer);
  return { tamanho, palavras, ultima: palavras.length - 1, mascara: -1 >>> (8 * (bytes.length - tamanho)) };
}
