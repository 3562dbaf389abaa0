import { Despesa, type ItemDePlano } from '#/models/despesas';

/** Whether an item is mileage: an expense with a start and a destination. Its quantity is in kilometres. */
export const ehDespesaPorKm = (item: ItemDePlano): item is Despesa =>
  item instanceof Despesa && Boolean(item.origem?.endereco && item.destino?.endereco);
