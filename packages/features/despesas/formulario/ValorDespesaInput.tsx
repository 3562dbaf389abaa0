/*
 * Asks for the amount of an expense, its currency and, if that isn't the plan's, the exchange
 * rate. The form holds the values, and useCampo draws the step again when the currency, plan or
 * type changes. A choice of currency goes through trocarMoeda, which empties the old rate and
 * decides whether the new rate field takes the focus. The button and the last of the two text
 * fields both send AvancarEvent.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, Text } from 'react-native';
import { useDoEscopo } from '#/base/react';
import { preencherParametros, translate } from '#/core/i18n/traducoes';
import { textoDoPreco } from '#/features/despesas/tipos/escolherTipoDeDespesa';
import { escolherMoeda } from '#/features/planos/criacao/escolherMoeda';
import { MoedaRepository } from '#/features/planos/dados/MoedaRepository';
import { Etapa } from '#/ui/dialogos/Etapas';
import { estilosDeTexto } from '#/ui/fontes';
import { CampoDoFormulario } from '#/ui/formularios/CampoDoFormulario';
import { CampoQueAbre } from '#/ui/formularios/CampoQueAbre';
import { useCampo } from '#/ui/formularios/useCampo';
import { AppPalette } from '#/ui/paleta';
import type { FormularioDespesaBloc } from './FormularioDespesaBloc';
import { ValorNoPlano } from './ValorNoPlano';

export function ValorDespesaInput({ bloc }: { readonly bloc: FormularioDespesaBloc }) {
  const moedas = useDoEscopo(MoedaRepository);
  const { formulario } = bloc;
  const [moeda] = useCampo(formulario, 'moeda');
  const [plano] = useCampo(formulario, 'plano');
  const [tipo] = useCampo(formulario, 'tipo');
  // With a price text, the result is shown below even if nothing is converted, since the typed
  // number may then be a quantity and not the amount.
  const preco = tipo && textoDoPreco(tipo);
  // Starts as false, so that a step opened with a foreign currency leaves the focus on the amount.
  const [pedeCambio, definirPedeCambio] = useState(false);
  const avancar = () => bloc.enviar({ caso: 'AvancarEvent' });
  // Doesn't write the currency to the form itself, but returns its code to CampoQueAbre, or
  // undefined if nothing was chosen. Choosing the same currency again keeps the rate.
  const trocarMoeda = async (atual: string) => {
    const nova = await escolherMoeda(moedas, atual);
    // Another currency needs another exchange rate.
    if (nova && nova.codigo !== atual) {
      // From USD at '5,4321' to EUR, the rate becomes empty. If the amount is '40,00' by then, the
      // rate field asks for the focus; if it is empty, it doesn't.
      formulario.alterar('cambio', '');
      // Who has chosen the currency first types the amount next, and wouldn't look where it goes.
      definirPedeCambio(formulario.valores.valor !== '');
    }
    return nova?.codigo;
  };
  // The same rule as temCambio: BRL in a BRL plan needs no rate, and submitting the amount moves
  // on. With a rate field, submitting is left to that one.
  const comCambio = moeda !== plano?.moeda;
  return (
    <Etapa
      titulo={preencherParametros(translate('pergunta_valor_despesa'), [formulario.valores.nome.trim()])}
      acao={{ rotulo: translate('continuar'), aoTocar: avancar }}
    >
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={estilos.campos}>
        <CampoDoFormulario
          formulario={formulario}
          nome="valor"
          dica={translate('pedido_digitacao_valor')}
          autoFocus
          {...(!comCambio && { aoEnviar: avancar })}
        />
        {preco && <Text style={estilos.preco}>{preco}</Text>}
        <CampoQueAbre
          formulario={formulario}
          nome="moeda"
          textoDe={(codigo) => codigo}
          pedido={translate('pedido_selecao_moeda')}
          escolher={trocarMoeda}
        />
        {comCambio && (
          <CampoDoFormulario
            // Each other currency asks for its rate.
            key={moeda}
            formulario={formulario}
            nome="cambio"
            dica={translate('exemplo_de_cambio')}
            autoFocus={pedeCambio}
            aoEnviar={avancar}
          />
        )}
        {(comCambio || preco) && <ValorNoPlano formulario={formulario} />}
      </ScrollView>
    </Etapa>
  );
}

const estilos = StyleSheet.create({
  campos: { gap: 12, padding: 16 },
  preco: { ...estilosDeTexto.bodyMedium, paddingHorizontal: 16, color: AppPalette.textoCinza },
});
