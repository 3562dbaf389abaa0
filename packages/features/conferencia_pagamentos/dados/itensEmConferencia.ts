import type { ItemDePlano } from '#/models/despesas';
import type { Plano } from '#/models/planos';

const espera = ({ status }: ItemDePlano): boolean => status === 'Conferencia';

/** What of a plan waits for its auditor: expenses have their turn once nothing planned waits any more. */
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
