import { translate } from '#/core/i18n/traducoes';
import type { TotalDaCategoria } from '#/features/planos/plano/listasDoPlano';

export interface Fatia {
  readonly nome: string;
  readonly total: number;
}

const MAIORES = 4;
const LETRAS = 15;

/** The four largest categories and the rest in one. What came to nothing has no slice. */
export function dadosDoGrafico(categorias: readonly TotalDaCategoria[]): readonly Fatia[] {
  const fatias: Fatia[] = categorias
    .slice(0, MAIORES)
    .map(({ nome, total }) => ({ nome: encurtar(nome), total }));
  const resto = categorias.slice(MAIORES).reduce((soma, { total }) => soma + total, 0);
  return [...fatias, { nome: translate('outros'), total: resto }].filter(({ total }) => total > 0);
}

const encurtar = (nome: string): string => (nome.length > LETRAS ? `${nome.slice(0, LETRAS)}…` : nome);
