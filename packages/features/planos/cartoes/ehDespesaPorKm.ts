import { Despesa, type ItemDePlano, type LocalDeDestino, type LocalDeOrigem } from '#/models/despesas';

/** Whether an item is mileage: an expense with a start and a destination. Its quantity is in kilometres. */
export const ehDespesaPorKm = (item: ItemDePlano): item is Despesa =>
  item instanceof Despesa &&
  (item.rotaSugerida !== undefined || (ehConhecido(item.origem) && ehConhecido(item.destino)));

/** Without a network, the phone knows where a drive begins or ends, but not the address. */
const ehConhecido = (lugar: LocalDeOrigem | LocalDeDestino | undefined): boolean =>
  Boolean(lugar?.endereco || lugar?.latitude || lugar?.longitude);
