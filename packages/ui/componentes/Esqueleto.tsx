import { useState } from 'react';
import { Animated, type DimensionValue, Easing, StyleSheet, View } from 'react-native';
import Svg, { Defs, LinearGradient, Rect, Stop } from 'react-native-svg';
import { useCiclo } from './useCiclo';

const VARREDURA = { duracao: 1000, ritmo: Easing.bezier(0.4, 0, 0.2, 1) };

interface EsqueletoProps {
  readonly largura: DimensionValue;
  readonly altura: number;
  readonly raio?: number;
}

/** Stands where a text or a picture will be, while a light sweeps over it once a second. */
export function Esqueleto({ largura, altura, raio = 8 }: EsqueletoProps) {
  const [tamanho, definirTamanho] = useState(0);
  const translateX = useCiclo(VARREDURA).interpolate({
    inputRange: [0, 1],
    outputRange: [-tamanho, tamanho],
  });
  return (
    <View
      aria-hidden
      onLayout={({ nativeEvent }) => definirTamanho(nativeEvent.layout.width)}
      style={[estilos.caixa, { width: largura, height: altura, borderRadius: raio }]}
    >
      <Animated.View style={[StyleSheet.absoluteFill, { transform: [{ translateX }] }]}>
        <Svg width="100%" height="100%">
          <Defs>
            <LinearGradient id="luz">
              <Stop offset="0" stopColor="#F4F4F4" stopOpacity="0" />
              <Stop offset="0.5" stopColor="#FFFFFF" stopOpacity="0.54" />
              <Stop offset="1" stopColor="#F4F4F4" stopOpacity="0" />
            </LinearGradient>
          </Defs>
          <Rect width="100%" height="100%" fill="url(#luz)" />
        </Svg>
      </Animated.View>
    </View>
  );
}

const estilos = StyleSheet.create({
  caixa: { backgroundColor: '#9393934D', overflow: 'hidden' },
});
