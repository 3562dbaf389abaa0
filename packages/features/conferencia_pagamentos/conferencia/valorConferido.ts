import { Despesa, type ItemDePlano, ValorConvertido } from '#/models/despesas';
import { converterValor, textoDoValor, valorDeTextoEmReais } from '#/ui/valorMonetario';

/** Where an item's type has a price for each unit, such as a kilometre, people check how many there are. */
export const precoUnitario = (item: ItemDePlano): number | undefined =>
  (item instanceof Despesa && item.tipo?.valorUnitario) || undefined;

/** What the auditor finds in the field: the amount, or how many. Recorded drives have more decimals than people read. */
export function textoAConferir(item: ItemDePlano): string {
  const { valorBase, total = valorBase } = item.valor;
  return textoDoValor(Number((precoUnitario(item) ? valorBase : total).toFixed(3)));
}

/** The item with the amount, or the number of units, that an auditor has typed for it. */
export function comoConferido(item: ItemDePlano, texto: string): ItemDePlano {
  if (texto === '' || texto === textoAConferir(item)) return item;
  const { valorBase, total = valorBase, totalConvertido = total } = item.valor;
  const conferido = valorDeTextoEmReais(texto);
  const novoTotal = converterValor(conferido, precoUnitario(item) ?? 1);
  const valor = new ValorConvertido({
    valorBase: conferido,
    total: novoTotal,
    totalConvertido: converterValor(novoTotal, total ? totalConvertido / total : 1),
  });
  return item instanceof Despesa ? item.copyWith({ valor }) : item.copyWith({ valor });
}
