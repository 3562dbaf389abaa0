import { GeneralException } from './falhas';

/**
 * A closed set of named members. A member is its name; its place in the set is what the store keeps,
 * so members are only ever added at the end.
 */
export class Enumeracao<M extends string> {
  constructor(
    readonly nome: string,
    readonly membros: readonly M[],
  ) {}

  indice(membro: M): number {
    return this.membros.indexOf(membro);
  }

  porIndice(indice: number): M {
    const membro = this.membros[indice];
    if (membro === undefined) throw new GeneralException(`${this.nome} não tem o índice ${indice}`);
    return membro;
  }

  /** The member with exactly this name. */
  enumPorNome(texto: string): M {
    const membro = this.membros.find((nome) => nome === texto);
    if (membro === undefined) throw new GeneralException(`${texto} não é um ${this.nome}`);
    return membro;
  }

  /** "StatusAutenticacao.autenticado", for logs. */
  texto(membro: M): string {
    return `${this.nome}.${membro}`;
  }
}

export const enumeracao = <const M extends string>(nome: string, ...membros: readonly M[]): Enumeracao<M> =>
  new Enumeracao(nome, membros);

/** The members' names as a type: `type Status = MembroDe<typeof Status>`. */
export type MembroDe<E> = E extends Enumeracao<infer M> ? M : never;
