import { translate } from '#/core/i18n/traducoes';
import type { TotalDaCategoria } from '#/features/planos/plano/listasDoPlano';

export interface Fatia {
  readonly nome: string;
  readonly total: number;
}

const MAIORES = 4;
const LETRAS = 15;

/**
 * The slices of the pie chart: the four largest categories, and one for all others. Categories
 * without expenses have none.
 */
export function dadosDoGrafico(categorias: readonly TotalDaCategoria[]): readonly Fatia[] {
  const fatias: Fatia[] = categorias
    .slice(0, MAIORES)
    .map(({ nome, total }) => ({ nome: encurtar(nome), total }));
  const resto = categorias.slice(MAIORES).reduce((soma, { total }) => soma + total, 0);
  return [...fatias, { nome: translate('outros'), total: resto }].filter(({ total }) => total > 0);
}

const encurtar = (nome: string): string => (nome.length > LETRAS ? `${nome.slice(0, LETRAS)}…` : nome);

/**
 * Rounds shares to whole percentages that add up to 100. All are rounded down; those that lost most by it get one more.
 */
export function emPorcentagens(fracoes: readonly number[]): readonly string[] {
  const inteiras = fracoes.map((fracao) => Math.floor(fracao * 100));
  const sobra = 100 - inteiras.reduce((soma, inteira) => soma + inteira, 0);
  const perda = (indice: number) => (fracoes[indice] ?? 0) * 100 - (inteiras[indice] ?? 0);
  const premiadas = new Set([...fracoes.keys()].sort((a, b) => perda(b) - perda(a)).slice(0, sobra));
  return inteiras.map((inteira, indice) => {
    const porcentagem = premiadas.has(indice) ? inteira + 1 : inteira;
    return porcentagem === 0 ? '<1%' : `${porcentagem}%`;
  });
}
