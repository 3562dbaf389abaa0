import { useEffect, useState } from 'react';
import { Animated, Easing } from 'react-native';
import Svg, { Circle } from 'react-native-svg';

/** It turns for 200 seconds: whatever takes longer has failed, and shouldn't wear out the battery. */
const VOLTAS = 360;
const DURACAO_DA_VOLTA = 200_000 / VOLTAS;

interface IndicadorDeCarregamentoProps {
  readonly cor: string;
  readonly tamanho?: number;
}

/** The app's own busy mark: a traveller on a round trip, with the way behind them fading. */
export function IndicadorDeCarregamento({ cor, tamanho = 40 }: IndicadorDeCarregamentoProps) {
  const [volta] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const giro = Animated.loop(
      Animated.timing(volta, {
        toValue: 1,
        duration: DURACAO_DA_VOLTA,
        easing: Easing.linear,
        useNativeDriver: true,
      }),
      { iterations: VOLTAS },
    );
    giro.start();
    return () => giro.stop();
  }, [volta]);
  const rotate = volta.interpolate({ inputRange: [0, 1], outputRange: ['0deg', '360deg'] });
  return (
    <Animated.View
      role="progressbar"
      style={{ width: tamanho, height: tamanho, alignSelf: 'center', transform: [{ rotate }] }}
    >
      <Svg width="100%" height="100%" viewBox="0 0 40 40">
        {RASTRO.map(({ x, y, raio, opacidade }) => (
          <Circle key={opacidade} cx={x} cy={y} r={raio} fill={cor} fillOpacity={opacidade} />
        ))}
      </Svg>
    </Animated.View>
  );
}

/** Dots on a circle, each a little smaller and fainter than the one before it. */
const PONTOS = 9;
const RASTRO = Array.from({ length: PONTOS }, (_, indice) => {
  const angulo = (indice / (PONTOS + 1)) * 2 * Math.PI;
  const forca = (indice + 1) / PONTOS;
  return {
    x: 20 + 15 * Math.cos(angulo),
    y: 20 + 15 * Math.sin(angulo),
    raio: 1.4 + 2.8 * forca,
    opacidade: forca,
  };
});
