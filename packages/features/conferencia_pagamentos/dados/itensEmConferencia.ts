import type { ItemDePlano } from '#/models/despesas';
import type { Plano } from '#/models/planos';

const espera = ({ status }: ItemDePlano): boolean => status === 'Conferencia';

/** The items of a plan that wait for the auditor. Expenses only come after all planned items are done. */
export function itensEmConferencia({ planejamento, despesas }: Plano): readonly ItemDePlano[] {
  const planejados = planejamento.filter(espera);
  return planejados.length > 0 ? planejados : despesas.filter(espera);
}

export function semItens(plano: Plano, ids: readonly number[]): Plano {
  const fica = ({ id }: ItemDePlano) => !ids.includes(id);
  return plano.copyWith({
    planejamento: plano.planejamento.filter(fica),
    despesas: plano.despesas.filter(fica),
  });
}
