import { buildRequestUri } from '#/core/http/buildRequestUri';
import type { InformacoesDoApp } from '#/platform/infoDoApp.tipos';

/** A place with all that map and ride apps need. */
export interface DestinoLocalizado {
  readonly endereco: string;
  readonly ponto: { readonly latitude: number; readonly longitude: number };
}

/** The name by which those apps know this one. */
const CLIENTE = 'QUELVAR';

export const linkAppleMaps = ({ endereco }: DestinoLocalizado): string =>
  buildRequestUri('maps://', undefined, { daddr: endereco });

export const linkGoogleMaps = (
  { endereco }: DestinoLocalizado,
  sistema: InformacoesDoApp['sistema'],
): string =>
  sistema === 'ios'
    ? buildRequestUri('comgooglemaps://', undefined, { daddr: endereco, travelmode: 'driving' })
    : buildRequestUri('https://www.google.com/maps/dir/', undefined, {
        api: 1,
        destination: endereco,
        travelmode: 'driving',
        language: 'pt_BR',
      });

export const linkWaze = ({ ponto: { latitude, longitude } }: DestinoLocalizado): string =>
  buildRequestUri('https://waze.com/ul', undefined, { ll: [latitude, longitude], navigate: 'yes' });

export const linkUber = ({ endereco, ponto }: DestinoLocalizado): string =>
  buildRequestUri('https://m.uber.com/ul/', undefined, {
    action: 'setPickup',
    client_id: CLIENTE,
    pickup: 'my_location',
    'dropoff%5Bformatted_address%5D': endereco,
    'dropoff%5Blatitude%5D': ponto.latitude,
    'dropoff%5Blongitude%5D': ponto.longitude,
  });

export const link99 = ({ endereco, ponto }: DestinoLocalizado): string =>
  buildRequestUri('taxis99://call', undefined, {
    dropoff_latitude: ponto.latitude,
    dropoff_longitude: ponto.longitude,
    dropoff_title: endereco,
    client_id: CLIENTE,
    deep_link_product_id: 316,
  });

/** The ride app's page in the store: it has no web page that would work without the app. */
export const paginaDo99NaLoja = 'https://play.google.com/store/apps/details?id=com.taxis99';
