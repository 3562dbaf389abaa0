import { Despesa, type ItemDePlano } from '#/models/despesas';

/** Mileage: an expense that leads from one address to another. Its quantity is the kilometres. */
export const ehDespesaPorKm = (item: ItemDePlano): item is Despesa =>
  item instanceof Despesa && Boolean(item.origem?.endereco && item.destino?.endereco);
