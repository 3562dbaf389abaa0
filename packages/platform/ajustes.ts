import { Platform } from 'react-native';
import type { Ajustes } from './ajustes.tipos';
import { enderecoDosMapas } from './ajustesDosMapas';

// The build replaces `process.env['EXPO_PUBLIC_…']` by its value, but only where it is written out like this.

// `adb reverse tcp:8080 tcp:8080` leads localhost from the phone to the developer's machine.
const enderecoDoBackend = (process.env['EXPO_PUBLIC_BACKEND'] || 'http://localhost:8080').replace(/\/+$/, '');
const chaveApiMapas =
  Platform.OS === 'ios' ? process.env['EXPO_PUBLIC_MAPS_KEY_IOS'] : process.env['EXPO_PUBLIC_MAPS_KEY'];

export const ajustes: Ajustes = {
  enderecoDoBackend,
  enderecoDosMapas: enderecoDosMapas(enderecoDoBackend),
  chaveApiMapas: chaveApiMapas ?? '',
};
