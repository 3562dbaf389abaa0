import { StyleSheet, View } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import { Giro } from '#/platform/Giro';

interface IndicadorDeCarregamentoProps {
  readonly cor: string;
  readonly tamanho?: number;
}

/**
 * The app's own spinner: dots that follow each other in a circle, ever smaller and paler. The first screen shows it, so
 * it is made of plain views: a drawing would have to load its library first.
 */
export const IndicadorDeCarregamento = ({ cor, tamanho = 40 }: IndicadorDeCarregamentoProps) => (
  <Giro
    role="progressbar"
    aria-label={translate('carregando')}
    style={{ width: tamanho, height: tamanho, alignSelf: 'center' }}
  >
    {RASTRO.map(({ x, y, escala, opacidade }) => (
      <View
        key={opacidade}
        style={[
          StyleSheet.absoluteFill,
          {
            borderRadius: tamanho / 2,
            backgroundColor: cor,
            opacity: opacidade,
            transform: [{ translateX: x * tamanho }, { translateY: y * tamanho }, { scale: escala }],
          },
        ]}
      />
    ))}
  </Giro>
);

/**
 * The dots, from the first to the last. Each is a circle of the spinner's size, made smaller and moved out of the
 * centre: with a size of their own, browsers would round it to whole pixels.
 */
const PONTOS = 9;
const RASTRO = Array.from({ length: PONTOS }, (_, indice) => {
  const angulo = (indice / (PONTOS + 1)) * 2 * Math.PI;
  const forca = (indice + 1) / PONTOS;
  return {
    x: 0.375 * Math.cos(angulo),
    y: 0.375 * Math.sin(angulo),
    escala: 0.07 + 0.14 * forca,
    opacidade: forca,
  };
});
