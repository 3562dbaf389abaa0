import { StyleSheet, View } from 'react-native';
import { Mapa } from '#/platform/Mapa';
import type { Marcador } from '#/platform/Mapa.tipos';

interface MapaDeRotaProps {
  readonly inicio: Marcador;
  /** Not shown unless both its coordinates are known. */
  readonly fim?: Partial<Marcador> | undefined;
}

/** Where a trip begins and, when it is known, where it ends: both in sight. Fills its place. */
export const MapaDeRota = ({ inicio, fim }: MapaDeRotaProps) => (
  <View style={estilos.mapa}>
    <Mapa marcadores={[inicio, ...marcadorDoFim(fim)]} />
  </View>
);

const marcadorDoFim = ({ latitude, longitude, titulo = '' }: Partial<Marcador> = {}): Marcador[] =>
  latitude === undefined || longitude === undefined ? [] : [{ latitude, longitude, titulo }];

const estilos = StyleSheet.create({ mapa: { flex: 1 } });
