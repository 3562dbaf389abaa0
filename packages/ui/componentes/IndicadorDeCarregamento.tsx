import Svg, { Circle } from 'react-native-svg';
import { translate } from '#/core/i18n/traducoes';
import { Giro } from '#/platform/Giro';

interface IndicadorDeCarregamentoProps {
  readonly cor: string;
  readonly tamanho?: number;
}

/** The app's own spinner: dots that follow each other in a circle, ever smaller and paler. */
export const IndicadorDeCarregamento = ({ cor, tamanho = 40 }: IndicadorDeCarregamentoProps) => (
  <Giro
    role="progressbar"
    aria-label={translate('carregando')}
    style={{ width: tamanho, height: tamanho, alignSelf: 'center' }}
  >
    <Svg width="100%" height="100%" viewBox="0 0 40 40">
      {RASTRO.map(({ x, y, raio, opacidade }) => (
        <Circle key={opacidade} cx={x} cy={y} r={raio} fill={cor} fillOpacity={opacidade} />
      ))}
    </Svg>
  </Giro>
);

/** The dots, from the first to the last. */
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
