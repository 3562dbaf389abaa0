import { StyleSheet, View } from 'react-native';
import { Mapa } from '#/platform/Mapa';
import type { Marcador } from '#/platform/Mapa.tipos';

interface MapaDeRotaProps {
  readonly inicio: Marcador;
  /** Shown only if both coordinates are known. */
  readonly fim?: Partial<Marcador> | undefined;
}

/** A map with the start of a trip and, if known, its end. It fills the space around it. */
export const MapaDeRota = ({ inicio, fim }: MapaDeRotaProps) => (
  <View style={estilos.mapa}>
    <Mapa marcadores={[inicio, ...marcadorDoFim(fim)]} />
  </View>
);

const marcadorDoFim = ({ latitude, longitude, titulo = '' }: Partial<Marcador> = {}): Marcador[] =>
  latitude === undefined || longitude === undefined ? [] : [{ latitude, longitude, titulo }];

const estilos = StyleSheet.create({ mapa: { flex: 1 } });
