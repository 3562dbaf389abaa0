import { iguais } from '#/base/igualdade';
import { Despesa, type ItemDePlano } from '#/models/despesas';

/**
 * What counts of an item when people approve it, audit it or ask for its approval. If any of this has changed since they
 * saw it, nothing is sent before they have seen it again.
 */
export const oQueSeVe = (item: ItemDePlano) => ({
  nome: item.nome,
  tipo: item.tipo?.nome,
  data: item.data,
  moeda: item.moeda,
  valor: item.valor,
  formaDePagamento: item instanceof Despesa ? item.formaDePagamento : undefined,
});

export const estaComoVisto = (atual: ItemDePlano | undefined, visto: ItemDePlano | undefined): boolean =>
  atual !== undefined && visto !== undefined && iguais(oQueSeVe(atual), oQueSeVe(visto));
