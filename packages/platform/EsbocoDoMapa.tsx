import { StyleSheet } from 'react-native';
import Svg, { Circle, Polyline } from 'react-native-svg';
import { COR_DA_ROTA, quadroDe, rotuloDoMapa } from './conteudoDoMapa';
import type { MapaProps } from './Mapa.tipos';
import type { Coordenadas } from './posicao.tipos';

/** A town, for a single place. */
const MENOR_LADO = 0.1;

/** The places and the route on plain ground, for builds without a key to a real map. */
export function EsbocoDoMapa({ marcadores, rota = [] }: MapaProps) {
  const { sul, oeste, norte, leste } = quadroDe([...marcadores, ...rota]);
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
      <Polyline
        points={rota.map((lugar) => `${x(lugar)},${y(lugar)}`).join(' ')}
        fill="none"
        stroke={COR_DA_ROTA}
        strokeWidth={2}
      />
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
