import type { ItemDePlano } from '#/models/despesas';
import type { Plano } from '#/models/planos';

/** Those of a plan's expenses and planned items that wait for a decision. */
export const itensQueEsperam = (
  { despesas, planejamento }: Plano,
  decisao: 'Autorizacao' | 'Conferencia' = 'Autorizacao',
): readonly ItemDePlano[] => [...despesas, ...planejamento].filter(({ status }) => status === decisao);

/** In the plan's currency. */
export const totalDosItens = (itens: readonly ItemDePlano[]): number =>
  itens.reduce((soma, { valor }) => soma + (valor.totalConvertido ?? valor.total ?? 0), 0);

/**
 * The plan without what waits for somebody else: each item may have approvers of its own, and all that this person sees
 * is what they approve. Where nothing says which items are theirs, all are.
 */
export function comoEsperaPor(plano: Plano, idUsuario: number): Plano {
  const seus = new Set(
    plano.autorizacoes
      .filter(({ autorizadorNotificado }) => autorizadorNotificado?.id === idUsuario)
      .map(({ idItem }) => idItem),
  );
  const fica = ({ id, status }: ItemDePlano) => status !== 'Autorizacao' || seus.has(id);
  if (![...plano.despesas, ...plano.planejamento].some(({ id }) => seus.has(id))) return plano;
  return plano.copyWith({
    despesas: plano.despesas.filter(fica),
    planejamento: plano.planejamento.filter(fica),
  });
}
