import { Animated, Easing } from 'react-native';
import Svg, { Circle } from 'react-native-svg';
import { translate } from '#/core/i18n/traducoes';
import { useCiclo } from './useCiclo';

/** It turns for 200 seconds: whatever takes longer has failed, and shouldn't wear out the battery. */
const GIRO = { duracao: 20_000, ritmo: Easing.linear, vezes: 10 };
const VOLTAS = 36;

interface IndicadorDeCarregamentoProps {
  readonly cor: string;
  readonly tamanho?: number;
}

/** The app's own busy mark: a traveller on a round trip, with the way behind them fading. */
export function IndicadorDeCarregamento({ cor, tamanho = 40 }: IndicadorDeCarregamentoProps) {
  const rotate = useCiclo(GIRO).interpolate({
    inputRange: [0, 1],
    outputRange: ['0deg', `${VOLTAS * 360}deg`],
  });
  return (
    <Animated.View
      role="progressbar"
      aria-label={translate('carregando')}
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
