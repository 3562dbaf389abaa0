/*
 * Builds a short text from the values of the form and keeps it current while they change. The
 * component subscribes to the form, and escrever takes the numbers from valorDe and the need to
 * convert from temCambio.
 */
import { useSyncExternalStore } from 'react';
import { StyleSheet, Text } from 'react-native';
import type { Formulario } from '#/core/formularios/Formulario';
import { preencherParametros, translate } from '#/core/i18n/traducoes';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { formatarNumero } from '#/ui/formatadores';
import { AppPalette } from '#/ui/paleta';
import { type DadosDaDespesa, temCambio, valorDe } from './dadosDaDespesa';

/**
 * The amount in the plan's currency: "USD 100,00 -> BRL 500,00" once the rate is known. If nothing has to be
 * converted, only the amount.
 */
export function ValorNoPlano({ formulario }: { readonly formulario: Formulario<DadosDaDespesa> }) {
  // The snapshot is a string, which React compares by value: a change that leaves the text alone
  // draws nothing again. A new object here would count as a change each time.
  const texto = useSyncExternalStore(formulario.ouvirNaTela, () => escrever(formulario.valores));
  return <Text style={estilos.valor}>{texto}</Text>;
}

function escrever(dados: DadosDaDespesa): string {
  const { total = 0, totalConvertido } = valorDe(dados);
  const { moeda, plano } = dados;
  const valor = moeda + formatarNumero(total);
  if (!plano || !temCambio(dados)) return valor;
  // Compared with undefined, because a converted total of 0 is still an amount to show. Without a
  // rate, the line below names the plan's currency instead.
  if (totalConvertido !== undefined) return `${valor} -> ${plano.moeda}${formatarNumero(totalConvertido)}`;
  return `${valor}\n${preencherParametros(translate('total_a_converter'), [plano.moeda])}`;
}

const estilos = StyleSheet.create({
  valor: {
    ...estilosDeTexto.titleMedium,
    ...fonte(700),
    lineHeight: 22,
    paddingHorizontal: 16,
    color: AppPalette.preto87,
  },
});
