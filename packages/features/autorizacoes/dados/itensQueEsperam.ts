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
