import type { ItemDePlano } from '#/models/despesas';
import { formatarKm, formatarValorComMoeda } from '#/ui/formatadores';
import { ehDespesaPorKm } from './ehDespesaPorKm';

/** In the item's own currency, or the kilometres. */
export function valorDoItem(item: ItemDePlano): string {
  const { valorBase, total = valorBase } = item.valor;
  return ehDespesaPorKm(item) ? formatarKm(valorBase) : formatarValorComMoeda(total, item.moeda ?? '');
}
