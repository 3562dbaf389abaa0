/*
 * Lays out an icon, a text and, if wanted, a button to close as one row, and has the text
 * announced. Closing goes through the context of the surrounding overlay, not through the message
 * shared in `mensagens`.
 */
import MaterialIcons from '@expo/vector-icons/MaterialIcons';
import { type ReactElement, useEffect } from 'react';
import { AccessibilityInfo, StyleSheet, Text, View } from 'react-native';
import { BotaoFechar } from '#/ui/cartoes/BotaoFechar';
import type { NomeDoIcone } from '#/ui/componentes/icone';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { AppPalette } from '#/ui/paleta';
import { useFechar } from '#/ui/sobreposicoes/contexto';

interface MensagemProps {
  readonly texto: string;
  /**
   * A name is drawn as a white icon of size 24. An element is drawn as it is, so it brings its own
   * size and colour.
   */
  readonly icone: NomeDoIcone | ReactElement | undefined;
  readonly fechavel: boolean;
}

/** What a snackbar and a banner show, in white on the colour of their frame. */
export function Mensagem({ texto, icone, fechavel }: MensagemProps) {
  const fechar = useFechar();
  // Browsers read an alert out by themselves, phones don't.
  useEffect(() => AccessibilityInfo.announceForAccessibility(texto), [texto]);
  return (
    <View style={estilos.linha}>
      {typeof icone === 'string' ? (
        <MaterialIcons aria-hidden name={icone} size={24} color={BRANCO} />
      ) : (
        icone
      )}
      <Text style={estilos.texto}>{texto}</Text>
      {fechavel && (
        <View style={estilos.fechar}>
          <BotaoFechar tamanho={20} cor={BRANCO} aoTocar={() => fechar()} />
        </View>
      )}
    </View>
  );
}

const BRANCO = AppPalette.branco;
/**
 * `flex: 1` with `minWidth: 0` lets a long text shrink and wrap instead of pushing the button out
 * of the row.
 */
const estilos = StyleSheet.create({
  linha: { flexDirection: 'row', alignItems: 'center', gap: 16 },
  texto: { ...estilosDeTexto.bodyLarge, ...fonte(500), flex: 1, minWidth: 0, lineHeight: 20, color: BRANCO },
  // Without making the message higher.
  fechar: { margin: -8 },
});
