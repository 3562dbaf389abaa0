import type { Ajustes } from './ajustes.tipos';

// The build replaces `process.env['EXPO_PUBLIC_…']` by its value, but only where it is written out like this.

const GOOGLE_MAPS_PLATFORM = 'https://maps.googleapis.com';
const NESTA_MAQUINA = /^https?:\/\/localhost(?=:|$)/;

const semBarraFinal = (endereco: string): string => endereco.replace(/\/+$/, '');

/** Puts together the settings of a build, for phones and browsers alike. */
export function montarAjustes(backend: string, chaveApiMapas = ''): Ajustes {
  const enderecoDoBackend = semBarraFinal(backend);
  // The local back-end also answers for the maps. The app calls it by its machine's other name then: as for a foreign
  // host, requests carry no token of the session.
  const mapas = NESTA_MAQUINA.test(enderecoDoBackend)
    ? enderecoDoBackend.replace('localhost', '127.0.0.1')
    : GOOGLE_MAPS_PLATFORM;
  return {
    enderecoDoBackend,
    enderecoDosMapas: semBarraFinal(process.env['EXPO_PUBLIC_MAPS'] || mapas),
    chaveApiMapas,
    esquemaDeReservas: process.env['EXPO_PUBLIC_BOOKING_SCHEMA'] || 'urn:quelvar:reservas',
  };
}
