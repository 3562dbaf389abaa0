import type { ItemDePlano } from '#/models/despesas';
import { formatarKm, formatarValorComMoeda } from '#/ui/formatadores';
import { ehDespesaPorKm } from './ehDespesaPorKm';

/** In the item's own currency. */
export function quantiaDoItem({ valor, moeda = '' }: ItemDePlano): string {
  const { valorBase, total = valorBase } = valor;
  return formatarValorComMoeda(total, moeda);
}

/** In the item's own currency, or the kilometres. */
export const valorDoItem = (item: ItemDePlano): string =>
  ehDespesaPorKm(item) ? formatarKm(item.valor.valorBase) : quantiaDoItem(item);
