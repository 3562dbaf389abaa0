/*
 * Shows the markers on the system's map where the build allows it, and otherwise on a drawn
 * sketch. The choice is made once, when the module loads. The region is worked out from the
 * markers at each drawing, so the map moves when they change.
 */
import { Platform, StyleSheet } from 'react-native';
import MapView, { Marker, type Region } from 'react-native-maps';
import { ajustes } from './ajustes';
import { quadroDe, rotuloDoMapa } from './conteudoDoMapa';
import { EsbocoDoMapa } from './EsbocoDoMapa';
import type { MapaProps } from './Mapa.tipos';
import type { Coordenadas } from './posicao.tipos';

/** Without a key in the build, Android's map would end the app. iPhones have a map of their own, which needs none. */
const temMapa = Platform.OS === 'ios' || ajustes.chaveApiMapas !== '';

export const Mapa = (props: MapaProps) =>
  temMapa ? <MapaDoSistema {...props} /> : <EsbocoDoMapa {...props} />;

function MapaDoSistema({ marcadores }: MapaProps) {
  return (
    <MapView
      style={StyleSheet.absoluteFill}
      accessibilityLabel={rotuloDoMapa(marcadores)}
      region={regiaoDeTodos(marcadores)}
    >
      {marcadores.map(({ latitude, longitude, titulo }) => (
        <Marker
          key={`${latitude} ${longitude} ${titulo}`}
          coordinate={{ latitude, longitude }}
          title={titulo}
        />
      ))}
    </MapView>
  );
}

function regiaoDeTodos(lugares: readonly Coordenadas[]): Region {
  const { sul, oeste, norte, leste } = quadroDe(lugares);
  // Adds 40% to the spread, which keeps the outermost markers off the edge: 0.06 degrees become
  // 0.084. If all places coincide the spread is 0, and the lower limit of 0.005 applies.
  const comMargem = (graus: number) => Math.max(0.005, graus * 1.4);
  return {
    latitude: (sul + norte) / 2,
    longitude: (oeste + leste) / 2,
    latitudeDelta: comMargem(norte - sul),
    longitudeDelta: comMargem(leste - oeste),
  };
}
