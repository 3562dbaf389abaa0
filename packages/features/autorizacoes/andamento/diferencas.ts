import { iguais } from '#/base/igualdade';

/** One thing that people see before they approve, such as a flight or an expense. */
export interface Linha {
  /** Its name, and then what else people read of it, always in the same places. */
  readonly partes: readonly string[];
  /** Tells it apart from others with the same texts. */
  readonly id?: number;
}

export const saoAsMesmas = (linhas: readonly Linha[], outras: readonly Linha[]): boolean =>
  linhas.length === outras.length && menos(linhas, outras).length === 0;

/**
 * The lines that the others lack, in short: the name of each, and what differs. If the others have nothing like it, its
 * first two texts tell enough.
 */
export function diferencas(linhas: readonly Linha[], outras: readonly Linha[]): readonly string[] {
  const delas = menos(outras, linhas);
  const textos = menos(linhas, outras).map(({ partes, id }, i) => {
    const outra = delas[i]?.partes ?? [];
    if (iguais(partes, outra)) return `${partes[0]} · #${id}`;
    const mudou = (parte: string, j: number) =>
      j === 0 || (outra.length === partes.length ? parte !== outra[j] : j === 1);
    return partes.filter((parte, j) => parte && mudou(parte, j)).join(' · ');
  });
  return textos.filter(Boolean);
}

/** The order doesn't matter, but two equal lines aren't one. */
function menos(linhas: readonly Linha[], outras: readonly Linha[]): readonly Linha[] {
  const restam = [...outras];
  return linhas.filter((linha) => {
    const igual = restam.findIndex((outra) => iguais(outra, linha));
    if (igual >= 0) restam.splice(igual, 1);
    return igual < 0;
  });
}
