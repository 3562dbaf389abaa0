import { Despesa, type ItemDePlano, ValorConvertido } from '#/models/despesas';
import { converterValor, textoDoValor, valorDeTextoEmReais } from '#/ui/valorMonetario';

/** The price per unit, if the item's type has one, such as for a kilometre. Then auditors check the number of units. */
export const precoUnitario = (item: ItemDePlano): number | undefined =>
  (item instanceof Despesa && item.tipo?.valorUnitario) || undefined;

/**
 * The text with which the auditor's field begins: the amount, or the number of units. Recorded drives are
 * rounded to what people can read.
 */
export function textoAConferir(item: ItemDePlano): string {
  const { valorBase, total = valorBase } = item.valor;
  return textoDoValor(Number((precoUnitario(item) ? valorBase : total).toFixed(3)));
}

/** The item with the amount, or the number of units, that the auditor has typed. */
export function comoConferido(item: ItemDePlano, texto: string): ItemDePlano {
  if (texto === '' || texto === textoAConferir(item)) return item;
  const { valorBase, total = valorBase, totalConvertido = total } = item.valor;
  const conferido = valorDeTextoEmReais(texto);
  const novoTotal = converterValor(conferido, precoUnitario(item) ?? 1);
  // The old amounts only give a rough rate: they are rounded to cents.
  const cambio = (item instanceof Despesa && item.cambio) || (total ? totalConvertido / total : 1);
  const valor = new ValorConvertido({
    valorBase: conferido,
    total: novoTotal,
    totalConvertido: converterValor(novoTotal, cambio),
  });
  return item instanceof Despesa ? item.copyWith({ valor }) : item.copyWith({ valor });
}
