import type { ItemDePlano } from '#/models/despesas';
import type { Plano } from '#/models/planos';
import { faltaAlgo } from './FonteDeAutorizacoes';

/** The items of a plan, planned ones and expenses, that wait for approval. */
export const itensQueEsperam = ({ despesas, planejamento }: Plano): readonly ItemDePlano[] =>
  [...despesas, ...planejamento].filter(({ status }) => status === 'Autorizacao');

/** Whether a part of the plan can't be read. Then more may wait than the app shows. */
export const temIlegiveis = ({ despesas, planejamento, autorizacoes }: Plano): boolean =>
  faltaAlgo(despesas, planejamento, autorizacoes);

/** The sum of these items in the plan's currency. */
export const totalDosItens = (itens: readonly ItemDePlano[]): number =>
  itens.reduce((soma, { valor }) => soma + (valor.totalConvertido ?? valor.total ?? 0), 0);

/**
 * The plan without the items that wait for other approvers: people must only see what they approve. If the plan doesn't
 * say which items are theirs, it stays as it is.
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
