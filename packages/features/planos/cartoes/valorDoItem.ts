import type { ItemDePlano, ValorConvertido } from '#/models/despesas';
import { formatarKm, formatarValorComMoeda } from '#/ui/formatadores';
import { ehDespesaPorKm } from './ehDespesaPorKm';

/** The amount that counts: the one that was asked for, or the auditor's once the item was checked. */
export const valorQueVale = ({ status, valor, valorConferido = valor }: ItemDePlano): ValorConvertido =>
  status === 'Autorizado' || status === 'Pago' ? valorConferido : valor;

/** Writes the amount in the item's own currency. */
export function quantiaDoItem(item: ItemDePlano): string {
  const { valorBase, total = valorBase } = valorQueVale(item);
  return formatarValorComMoeda(total, item.moeda ?? '');
}

/** Writes the amount in the item's own currency; for mileage, the kilometres. */
export const valorDoItem = (item: ItemDePlano): string =>
  ehDespesaPorKm(item) ? formatarKm(valorQueVale(item).valorBase) : quantiaDoItem(item);
