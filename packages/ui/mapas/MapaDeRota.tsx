import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Mapa } from '#/platform/Mapa';
import type { Marcador } from '#/platform/Mapa.tipos';

interface MapaDeRotaProps {
  readonly inicio: Marcador;
  /** Not shown unless both its coordinates are known. */
  readonly fim?: Partial<Marcador> | undefined;
  readonly zoom?: number | undefined;
}

/** Where a trip begins and, when it is known, where it ends. Fills its place. */
export function MapaDeRota({ inicio, fim, zoom = 12 }: MapaDeRotaProps) {
  // Once people have moved the map, it stays where they left it.
  const [vista] = useState({ centro: { latitude: inicio.latitude, longitude: inicio.longitude }, zoom });
  return (
    <View style={estilos.mapa}>
      <Mapa marcadores={[inicio, ...marcadorDoFim(fim)]} vista={vista} />
    </View>
  );
}

const marcadorDoFim = ({ latitude, longitude, titulo = '' }: Partial<Marcador> = {}): Marcador[] =>
  latitude === undefined || longitude === undefined ? [] : [{ latitude, longitude, titulo }];

const estilos = StyleSheet.create({ mapa: { flex: 1 } });
