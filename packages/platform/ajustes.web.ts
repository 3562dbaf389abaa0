import type { Ajustes } from './ajustes.tipos';

// The build replaces `process.env['EXPO_PUBLIC_…']` by its value, but only where it is written out like this.

// Tests of logic run without a page.
const backend = process.env['EXPO_PUBLIC_BACKEND'] || (globalThis.location?.origin ?? '');

export const ajustes: Ajustes = {
  enderecoDoBackend: backend.replace(/\/+$/, ''),
  chaveApiMapas: process.env['EXPO_PUBLIC_MAPS_KEY'] ?? '',
};
