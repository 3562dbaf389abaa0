import type { Ajustes } from './ajustes.tipos';
import { montarAjustes } from './montarAjustes';

export const ajustes: Ajustes = montarAjustes(
  // Tests of logic run without a page, so there may be no `location`.
  process.env['EXPO_PUBLIC_BACKEND'] || (globalThis.location?.origin ?? ''),
  process.env['EXPO_PUBLIC_MAPS_KEY'],
);
