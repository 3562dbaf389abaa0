import type { ItemDePlano, ValorConvertido } from '#/models/despesas';
import { formatarKm, formatarValorComMoeda } from '#/ui/formatadores';
import { ehDespesaPorKm } from './ehDespesaPorKm';

/** What was asked for; once its auditor has checked it, what is left of that. */
export const valorQueVale = ({ status, valor, valorConferido = valor }: ItemDePlano): ValorConvertido =>
  status === 'Autorizado' || status === 'Pago' ? valorConferido : valor;

/** In the item's own currency. */
export function quantiaDoItem(item: ItemDePlano): string {
  const { valorBase, total = valorBase } = valorQueVale(item);
  return formatarValorComMoeda(total, item.moeda ?? '');
}

/** In the item's own currency, or the kilometres. */
export const valorDoItem = (item: ItemDePlano): string =>
  ehDespesaPorKm(item) ? formatarKm(valorQueVale(item).valorBase) : quantiaDoItem(item);
