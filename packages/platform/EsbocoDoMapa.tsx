import { StyleSheet } from 'react-native';
import Svg, { Circle } from 'react-native-svg';
import { quadroDe, rotuloDoMapa } from './conteudoDoMapa';
import type { MapaProps } from './Mapa.tipos';
import type { Coordenadas } from './posicao.tipos';

/** Degrees that the sketch shows at least: around a single place, about a town. */
const MENOR_LADO = 0.1;

/** Draws the places on plain ground, for builds without a key for the real map. */
export function EsbocoDoMapa({ marcadores }: MapaProps) {
  const { sul, oeste, norte, leste } = quadroDe(marcadores);
  const escala = 100 / Math.max(norte - sul, leste - oeste, MENOR_LADO);
  const x = ({ longitude }: Coordenadas) => (longitude - (oeste + leste) / 2) * escala;
  const y = ({ latitude }: Coordenadas) => ((sul + norte) / 2 - latitude) * escala;
  return (
    <Svg
      viewBox="-60 -60 120 120"
      accessible
      accessibilityLabel={rotuloDoMapa(marcadores)}
      style={[StyleSheet.absoluteFill, estilos.chao]}
    >
      {marcadores.map((lugar) => (
        <Circle
          key={`${lugar.latitude} ${lugar.longitude} ${lugar.titulo}`}
          cx={x(lugar)}
          cy={y(lugar)}
          r={3}
          fill="#E28D47"
        />
      ))}
    </Svg>
  );
}

const estilos = StyleSheet.create({ chao: { backgroundColor: '#E9EFEC' } });
