import { iguais } from '#/base/igualdade';
import { valorQueVale } from '#/features/planos/cartoes/valorDoItem';
import type { Despesa, ItemDePlanejamento, ItemDePlano } from '#/models/despesas';
import type { Plano } from '#/models/planos';

/** The sum of the expenses in one category, in the plan's currency. */
export interface TotalDaCategoria {
  /** Identifies the category: different types may have the same name. */
  readonly chave: string;
  readonly nome: string;
  /** The type for `IconeTipoItem`. */
  readonly icone: string;
  readonly total: number;
}

/** A plan with the lists for its tabs. */
export interface ListasDoPlano {
  readonly plano: Plano;
  /** The expenses that don't belong to a travel service. The same holds for `planejamentos`. */
  readonly despesas: readonly Despesa[];
  readonly planejamentos: readonly ItemDePlanejamento[];
  /** The items that belong to travel services, each once. */
  readonly itensDeServico: readonly ItemDePlano[];
  /** The sums by category, the largest first. */
  readonly despesasPorCategoria: readonly TotalDaCategoria[];
}

const semServico = ({ servico }: ItemDePlano): boolean => !servico;

export const listasDoPlano = (plano: Plano): ListasDoPlano => ({
  plano,
  despesas: plano.despesas.filter(semServico),
  planejamentos: plano.planejamento.filter(semServico),
  itensDeServico: itensDeServico(plano),
  despesasPorCategoria: totaisPorCategoria(plano.despesas),
});

/** If a planned service was paid, there is an expense for it, and its planned item is left out. */
function itensDeServico({ despesas, planejamento }: Plano): readonly ItemDePlano[] {
  const itens: ItemDePlano[] = despesas.filter(({ servico }) => servico);
  for (const item of planejamento) {
    const { servico } = item;
    if (servico && !itens.some((outro) => outro.id === servico.id || iguais(outro.servico, servico))) {
      itens.push(item);
    }
  }
  return itens;
}

function totaisPorCategoria(despesas: readonly Despesa[]): readonly TotalDaCategoria[] {
  const totais = new Map<string, TotalDaCategoria>();
  for (const despesa of despesas) {
    const { servico, tipo, status } = despesa;
    if (status === 'Negado') continue;
    const nome = servico?.tipo ?? tipo?.nome ?? '';
    const chave = servico?.tipo === undefined && tipo ? `${tipo.id}` : `servico ${nome}`;
    const total = (totais.get(chave)?.total ?? 0) + (valorQueVale(despesa).totalConvertido ?? 0);
    totais.set(chave, { chave, nome, icone: servico?.tipo ?? tipo?.categoria ?? '', total });
  }
  return [...totais.values()].sort((a, b) => b.total - a.total);
}
