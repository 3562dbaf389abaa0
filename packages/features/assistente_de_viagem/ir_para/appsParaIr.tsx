/*
 * Lists the apps that can take a user to a place, each with a name, a logo and a function that
 * opens it. `appsParaIr` picks them by operating system and, on iOS, by what the phone can open.
 * Ride apps pass through `comparando` first, which may swap their opening function for the price
 * comparison.
 */
import type { ReactElement } from 'react';
import { compararCorridas } from '#/features/assistente_de_viagem/quelvar_go/compararCorridas';
import { LogoDoProvedor } from '#/features/assistente_de_viagem/quelvar_go/LogoDoProvedor';
import { possuiPermissaoEscrita } from '#/models/empresas';
import type { Usuario } from '#/models/usuarios';
import { infoDoApp } from '#/platform/infoDoApp';
import { links } from '#/platform/links';
import { ImagemAsset } from '#/ui/avatares/ImagemAsset';
import {
  type DestinoLocalizado,
  link99,
  linkAppleMaps,
  linkGoogleMaps,
  linkUber,
  linkWaze,
  PAGINA_DO_99_NA_LOJA,
} from './linksParaIr';

export interface AppParaIr {
  readonly nome: string;
  readonly logo: ReactElement;
  readonly abrir: (destino: DestinoLocalizado) => Promise<unknown>;
}

const { sistema } = infoDoApp;
const logo = (nome: 'logo_waze' | 'logo_google_maps' | 'logo_apple_maps') => (
  <ImagemAsset nome={nome} largura={40} />
);

const waze: AppParaIr = {
  nome: 'Waze',
  logo: logo('logo_waze'),
  abrir: (destino) => links.abrir(linkWaze(destino)),
};
const googleMaps: AppParaIr = {
  nome: 'Google Maps',
  logo: logo('logo_google_maps'),
  // The system decides the form of the link: an app scheme on iOS, a web address elsewhere.
  abrir: (destino) => links.abrir(linkGoogleMaps(destino, sistema)),
};
const appleMaps: AppParaIr = {
  nome: 'Apple Maps',
  logo: logo('logo_apple_maps'),
  abrir: (destino) => links.abrir(linkAppleMaps(destino)),
};
const uber: AppParaIr = {
  nome: 'Uber',
  logo: <LogoDoProvedor provedor="uber" />,
  abrir: (destino) => links.abrir(linkUber(destino)),
};
const noventaENove: AppParaIr = {
  nome: '99',
  logo: <LogoDoProvedor provedor="99" />,
  abrir: async (destino) => (await links.abrir(link99(destino))) || links.abrir(PAGINA_DO_99_NA_LOJA),
};

/** Those who may compare prices in this app do that first. */
function comparando(app: AppParaIr, { perfilAcesso }: Usuario, recurso: string): AppParaIr {
  // A user without an access profile doesn't get the comparison and goes straight to the ride app.
  const compara = perfilAcesso !== undefined && possuiPermissaoEscrita(perfilAcesso, recurso);
  // Changes a copy, since the app objects are shared by all calls and the next user may lack the
  // permission.
  return compara ? { ...app, abrir: compararCorridas } : app;
}

/** What can take people somewhere from this phone. */
export async function appsParaIr(usuario: Usuario): Promise<readonly AppParaIr[]> {
  const corridas = [comparando(uber, usuario, 'UsaBotaoIrUberNosCardsDoApp')];
  // Outside iOS nothing is checked beforehand. On iOS, both Google Maps and Apple Maps use schemes
  // of their own, so they are offered only if something can open them.
  if (sistema !== 'ios') {
    return [...corridas, comparando(noventaENove, usuario, 'UsaBotaoIr99NosCardsDoApp'), waze, googleMaps];
  }
  return [
    ...corridas,
    waze,
    ...((await links.podeAbrir('comgooglemaps://')) ? [googleMaps] : []),
    ...((await links.podeAbrir('maps://')) ? [appleMaps] : []),
  ];
}
