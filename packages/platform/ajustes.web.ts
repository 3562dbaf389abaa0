import type { Ajustes } from './ajustes.tipos';
import { enderecoDosMapas } from './ajustesDosMapas';

// The build replaces `process.env['EXPO_PUBLIC_…']` by its value, but only where it is written out like this.

// Tests of logic run without a page.
const enderecoDoBackend = (process.env['EXPO_PUBLIC_BACKEND'] || (globalThis.location?.origin ?? '')).replace(
  /\/+$/,
  '',
);

export const ajustes: Ajustes = {
  enderecoDoBackend,
  enderecoDosMapas: enderecoDosMapas(enderecoDoBackend),
  chaveApiMapas: process.env['EXPO_PUBLIC_MAPS_KEY'] ?? '',
};
