/*
 * Draws placeholders for a heading and six cards while the agenda has nothing to show; it needs no
 * data and keeps no state.
 */
import { StyleSheet, View } from 'react-native';
import { Esqueleto } from '#/ui/componentes/Esqueleto';
import { AppPalette } from '#/ui/paleta';

/**
 * The letters serve just as React keys; the length of the array sets how many cards appear.
 */
const CARTOES = ['a', 'b', 'c', 'd', 'e', 'f'];

/** The shape of the agenda, until its first events are there. */
export const AgendaEmEspera = () => (
  <View role="progressbar" style={estilos.agenda}>
    <Esqueleto largura={110} altura={20} />
    {CARTOES.map((cartao) => (
      <View key={cartao} style={estilos.cartao}>
        <Esqueleto largura={40} altura={40} raio={20} />
        <View style={estilos.textos}>
          <Esqueleto largura="70%" altura={14} />
          <Esqueleto largura="40%" altura={12} />
        </View>
        <Esqueleto largura={64} altura={16} />
      </View>
    ))}
  </View>
);

/**
 * `overflow: 'hidden'` cuts off the cards that don't fit on a low screen, as this view doesn't
 * scroll.
 */
const estilos = StyleSheet.create({
  agenda: { flex: 1, gap: 10, padding: 12, overflow: 'hidden' },
  cartao: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 16,
    borderRadius: 12,
    backgroundColor: AppPalette.branco,
  },
  textos: { flex: 1, gap: 8 },
});
