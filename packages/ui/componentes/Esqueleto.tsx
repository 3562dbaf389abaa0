import { type DimensionValue, StyleSheet, View } from 'react-native';
import { Brilho } from '#/platform/Brilho';

interface EsqueletoProps {
  readonly largura: DimensionValue;
  readonly altura: number;
  readonly raio?: number;
}

/** A grey box in the place of a text or picture that is still loading. */
export const Esqueleto = ({ largura, altura, raio = 8 }: EsqueletoProps) => (
  <View aria-hidden style={[estilos.caixa, { width: largura, height: altura, borderRadius: raio }]}>
    <Brilho />
  </View>
);

const estilos = StyleSheet.create({
  caixa: { backgroundColor: '#9393934D', overflow: 'hidden' },
});
