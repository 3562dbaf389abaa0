/*
 * Opens a dialog that gathers the words from all the violated items of a policy into one scrolling
 * list. The exported function returns at once and doesn't wait for people to close the dialog.
 */
import { ScrollView, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import type { PoliticaDoPlano } from '#/models/politicas';
import { TituloDoModal } from '#/ui/dialogos/ModalInformativo';
import { estilosDeTexto } from '#/ui/fontes';
import { AppPalette } from '#/ui/paleta';
import { mostrar } from '#/ui/sobreposicoes/sobreposicoes';

/** Shows the forbidden words that were found on the receipts. */
export const exibirPalavrasNaoPermitidas = (politica: PoliticaDoPlano): void =>
  void mostrar(<DialogoPalavrasNaoPermitidas politica={politica} />, {
    tipo: 'dialogo',
    rotulo: translate('palavras_nao_permitidas_encontradas'),
  });

function DialogoPalavrasNaoPermitidas({ politica }: { readonly politica: PoliticaDoPlano }) {
  // The hook follows the size of the window, so the limit adapts when the device is turned. A
  // height of 960 leaves 200 for the list; longer lists scroll.
  const { height } = useWindowDimensions();
  // Repeated words are kept: items with ['a'], no words and ['a', 'b'] give a, a, b. Without
  // violated items the result is undefined and the dialog has just its title.
  const termos = politica.itensPoliticaViolada?.flatMap(({ termosEncontrado = [] }) => termosEncontrado);
  return (
    <View style={estilos.dialogo}>
      <TituloDoModal texto={translate('palavras_nao_permitidas_encontradas')} />
      <ScrollView style={{ maxHeight: height / 4.8 }}>
        {termos?.map((termo, indice) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the same word may stand on several receipts.
          <Text key={indice} style={[estilos.termo, indice % 2 === 0 && estilos.par]}>
            {termo}
          </Text>
        ))}
      </ScrollView>
    </View>
  );
}

const { fundoClaro, preto12, preto87 } = AppPalette;
/**
 * `par` goes to even indexes, so the first, third and fifth words are shaded.
 */
const estilos = StyleSheet.create({
  dialogo: { gap: 16 },
  termo: {
    ...estilosDeTexto.bodyLarge,
    lineHeight: 20,
    padding: 12,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderColor: preto12,
    color: preto87,
  },
  par: { backgroundColor: fundoClaro },
});
