/*
 * Draws one row that can be pressed as a whole: a leading element, two texts that take the width
 * left over, and the amount above its status. It keeps no state and decides nothing about the
 * plan: callers bring the texts, the colour and what a tap does.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Cartao } from '#/ui/componentes/Cartao';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { formatarValorComMoeda } from '#/ui/formatadores';
import { AppPalette } from '#/ui/paleta';
import { StatusChip } from '#/ui/status/StatusChip';

interface CartaoDoPlanoProps {
  readonly inicio: ReactNode;
  readonly titulo: string;
  readonly subtitulo: string;
  /**
   * A bare number, formatted together with moeda only when drawn.
   */
  readonly valor: number;
  readonly moeda: string;
  readonly status: string;
  readonly aoTocar: () => void;
  /**
   * Undefined counts as absent and gives white, so callers can pass a colour that depends on a
   * condition.
   */
  readonly cor?: string | undefined;
}

/** Something of a plan, with its amount and how far it has come. */
export const CartaoDoPlano = ({
  inicio,
  titulo,
  subtitulo,
  valor,
  moeda,
  status,
  aoTocar,
  cor = AppPalette.branco,
}: CartaoDoPlanoProps) => (
  <Cartao style={[estilos.cartao, { backgroundColor: cor }]}>
    <Pressable
      role="button"
      onPress={aoTocar}
      style={({ pressed }) => [estilos.linha, pressed && estilos.tocado]}
    >
      <View>{inicio}</View>
      <View style={estilos.textos}>
        <Text numberOfLines={2} style={estilos.titulo}>
          {titulo}
        </Text>
        <Text numberOfLines={1} style={estilos.subtitulo}>
          {subtitulo}
        </Text>
      </View>
      <View style={estilos.fim}>
        <Text style={estilos.valor}>{formatarValorComMoeda(valor, moeda)}</Text>
        <StatusChip status={status} estilo={estilos.status} />
      </View>
    </Pressable>
  </Cartao>
);

const { preto87, textoCinza } = AppPalette;
/**
 * Hidden overflow keeps the pressed tint inside the card. The row grows with its texts: a title of
 * two lines takes 38 points, which with 28 of padding and the gap of 3 makes 69 before the
 * subtitle, so such a card is higher than the minimum of 72.
 */
const estilos = StyleSheet.create({
  cartao: { borderColor: AppPalette.preto12, overflow: 'hidden' },
  linha: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 72, padding: 14 },
  tocado: { backgroundColor: AppPalette.preto12 },
  textos: { flex: 1, gap: 3 },
  titulo: { ...estilosDeTexto.titleMedium, ...fonte(500), lineHeight: 19, color: preto87 },
  subtitulo: { ...estilosDeTexto.bodyMedium, letterSpacing: 0, color: textoCinza },
  fim: { alignItems: 'flex-end', gap: 6 },
  valor: { ...estilosDeTexto.titleMedium, ...fonte(700), letterSpacing: 0, color: preto87 },
  status: { alignSelf: 'flex-end', paddingHorizontal: 8, paddingVertical: 4, borderRadius: 6 },
});
