import { AppException } from '#/base/falhas';
import type { Objeto } from '#/base/leitura';
import type { CampoDaDefinicao, Definicao, Modelo } from '#/base/modelo';

/** The byte in front of each value. These are in people's files: they stay for ever. */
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
  /** Records add their type id to it. */
  registro: 32,
} as const;

/** A record's class, as far as the store needs it. */
export interface ClasseArmazenavel {
  readonly definicao: Definicao;
  fromMap(mapa: Objeto): Modelo;
}

export interface TipoArmazenavel {
  readonly classe: ClasseArmazenavel;
  readonly marca: number;
  readonly campos: readonly CampoArmazenavel[];
}
interface CampoArmazenavel {
  readonly campo: CampoDaDefinicao;
  readonly chave: ChaveDoCampo;
}

/** A field's name as the file has it, with its length in front. Most of a file is names: they go four bytes at a time. */
export interface ChaveDoCampo {
  readonly tamanho: number;
  readonly palavras: Int32Array;
  /** The bits of the last word that belong to it. */
  readonly mascara: number;
}

export class TipoNaoArmazenavelException extends AppException {
  override name = 'TipoNaoArmazenavelException';
}

/** The records that boxes can hold, by themselves or inside others. */
export class TabelaDeTipos {
  readonly #porDefinicao = new Map<Definicao, TipoArmazenavel>();
  readonly #porMarca: (TipoArmazenavel | undefined)[] = [];

  constructor(classes: Iterable<ClasseArmazenavel>) {
    for (const classe of classes) {
      const { nome, tipo = -1, campos } = classe.definicao;
      const marca = Marca.registro + tipo;
      if (tipo < 0 || marca > 255 || this.#porMarca[marca]) throw new RangeError(`${nome}: tipo ${tipo}`);
      const guardados = campos.filter(({ store }) => store !== false);
      const armazenavel = {
        classe,
        marca,
        campos: guardados.map((campo) => ({ campo, chave: chaveDoCampo(campo.nome) })),
      };
      this.#porMarca[marca] = armazenavel;
      this.#porDefinicao.set(classe.definicao, armazenavel);
    }
  }

  de({ definicao }: Modelo): TipoArmazenavel {
    const tipo = this.#porDefinicao.get(definicao);
    if (tipo) return tipo;
    throw new TipoNaoArmazenavelException(
      `${definicao.nome} não está registrado como uma entidade armazenavel`,
    );
  }

  comMarca(marca: number): TipoArmazenavel | undefined {
    return this.#porMarca[marca];
  }
}

function chaveDoCampo(nome: string): ChaveDoCampo {
  const letras = new TextEncoder().encode(nome);
  const tamanho = 4 + letras.length;
  const bytes = new Uint8Array(4 * Math.ceil(tamanho / 4));
  bytes[0] = letras.length;
  bytes.set(letras, 4);
  const visao = new DataView(bytes.buffer);
  const palavras = Int32Array.from({ length: bytes.length / 4 }, (_, i) => visao.getInt32(4 * i, true));
  return { tamanho, palavras, mascara: -1 >>> (8 * (bytes.length - tamanho)) };
}
