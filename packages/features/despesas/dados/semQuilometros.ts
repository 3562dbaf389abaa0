import type { Despesa } from '#/models/despesas';

/** What kilometres leave behind in an expense. If people give an amount instead, it must not read as a distance. */
export const SEM_QUILOMETROS = {
  unidade: undefined,
  origem: undefined,
  destino: undefined,
} satisfies Partial<Despesa>;
