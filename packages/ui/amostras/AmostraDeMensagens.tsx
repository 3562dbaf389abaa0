/*
 * Offers a button for each kind of snack bar, and below them shows loading indicators, a copy
 * button and skeleton bars. The messages sit in a table of functions, so none appears before its
 * button is tapped.
 */
import { StyleSheet, View } from 'react-native';
import { BotaoCopiar } from '#/ui/componentes/BotaoCopiar';
import { Esqueleto } from '#/ui/componentes/Esqueleto';
import { IndicadorDeCarregamento } from '#/ui/componentes/IndicadorDeCarregamento';
import {
  exibirSnackBar,
  exibirSnackBarAviso,
  exibirSnackBarFalha,
  exibirSnackBarSemInternet,
  exibirSnackBarSucesso,
} from '#/ui/mensagens/mensagens';
import { usePaleta } from '#/ui/paleta';
import { BotoesDeAmostra } from './BotoesDeAmostra';

/**
 * Two sentences, to show how a message looks when it doesn't fit on one line.
 */
const LONGA = 'Não conseguimos enviar o comprovante do jantar em São José dos Campos. Tente novamente.';

const MENSAGENS = {
  Simples: () => exibirSnackBar('Plano 4821 aberto'),
  Sucesso: () => exibirSnackBarSucesso('Despesa salva'),
  Falha: () => exibirSnackBarFalha(LONGA),
  Aviso: () => exibirSnackBarAviso('O prazo termina hoje'),
  'Sem internet': exibirSnackBarSemInternet,
};

/**
 * Holds no state; the palette only supplies the colour of the indicators.
 */
export function AmostraDeMensagens() {
  const { primaria } = usePaleta();
  return (
    <>
      <BotoesDeAmostra acoes={MENSAGENS} />
      <View style={estilos.linha}>
        <IndicadorDeCarregamento cor={primaria} />
        <IndicadorDeCarregamento cor={primaria} tamanho={24} />
        <BotaoCopiar texto="QX7T4K" />
        <View style={estilos.esqueletos}>
          <Esqueleto largura="100%" altura={16} />
          <Esqueleto largura="60%" altura={16} />
        </View>
      </View>
    </>
  );
}

/**
 * `flex: 1` gives the skeletons the width left over in the row, and their 100% and 60% are
 * measured against it.
 */
const estilos = StyleSheet.create({
  linha: { flexDirection: 'row', alignItems: 'center', gap: 20 },
  esqueletos: { flex: 1, gap: 8 },
});
