import { Platform } from 'react-native';
import type { Ajustes } from './ajustes.tipos';
import { montarAjustes } from './montarAjustes';

export const ajustes: Ajustes = montarAjustes(
  // On phones, localhost leads to the developer's machine after `adb reverse tcp:8080 tcp:8080`.
  process.env['EXPO_PUBLIC_BACKEND'] || 'http://localhost:8080',
  Platform.OS === 'ios' ? process.env['EXPO_PUBLIC_MAPS_KEY_IOS'] : process.env['EXPO_PUBLIC_MAPS_KEY'],
);
