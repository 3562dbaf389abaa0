/*
 * Builds the entries of the "go to" menu for one user and one phone. Each entry turns a located
 * destination into a link and hands it to `links`, whose answer goes back to the menu.
 * `montarOpcoesIrPara` puts ride apps before map apps and lets `comparando` redirect the former
 * for users with the matching permission.
 */
import type { ReactElement } from 'react';
import { abrirEstimativasNoApp } from '#/features/assistente_de_viagem/quelvar_go/abrirEstimativasNoApp';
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
  paginaDo99NaLoja,
} from './linksParaIr';

export interface OpcaoIrPara {
  readonly nome: string;
  readonly logo: ReactElement;
  /**
   * Resolves to `false` if nothing could be opened, which the menu reports to the user.
   */
  readonly abrir: (destino: DestinoLocalizado) => Promise<unknown>;
}

const { sistema } = infoDoApp;
const logo = (nome: 'logo_waze' | 'logo_google_maps' | 'logo_apple_maps') => (
  <ImagemAsset nome={nome} largura={40} />
);

const OpcaoWaze: OpcaoIrPara = {
  nome: 'Waze',
  logo: logo('logo_waze'),
  abrir: (destino) => links.abrirUrlExterna(linkWaze(destino)),
};
const OpcaoGoogleMaps: OpcaoIrPara = {
  nome: 'Google Maps',
  logo: logo('logo_google_maps'),
  abrir: (destino) => links.abrirUrlExterna(linkGoogleMaps(destino, sistema)),
};
const OpcaoAppleMaps: OpcaoIrPara = {
  nome: 'Apple Maps',
  logo: logo('logo_apple_maps'),
  abrir: (destino) => links.abrirUrlExterna(linkAppleMaps(destino)),
};
const OpcaoUber: OpcaoIrPara = {
  nome: 'Uber',
  logo: <LogoDoProvedor provedor="uber" />,
  abrir: (destino) => links.abrirUrlExterna(linkUber(destino)),
};
const Opcao99: OpcaoIrPara = {
  nome: '99',
  logo: <LogoDoProvedor provedor="99" />,
  // The store page is tried only if the app's own link didn't open. The result is then that of the
  // store page, so the user sees a failure only if both attempts fail.
  abrir: async (destino) =>
    (await links.abrirUrlExterna(link99(destino))) || links.abrirUrlExterna(paginaDo99NaLoja),
};

/** For people who may compare prices, the ride app's entry opens the comparison in this app first. */
function comparando(app: OpcaoIrPara, { perfilAcesso }: Usuario, recurso: string): OpcaoIrPara {
  const compara = perfilAcesso !== undefined && possuiPermissaoEscrita(perfilAcesso, recurso);
  // Replaces the whole opening function, so for these users the 99 entry no longer falls back to
  // the store. Name and logo stay.
  return compara ? { ...app, abrir: abrirEstimativasNoApp } : app;
}

/** The map and ride apps that people can use on this phone. */
export async function montarOpcoesIrPara(usuario: Usuario): Promise<readonly OpcaoIrPara[]> {
  // Each ride app has its own permission, so a user may get the comparison from one entry and the
  // app itself from the other.
  const corridas = [comparando(OpcaoUber, usuario, 'UsaBotaoIrUberNosCardsDoApp')];
  if (sistema !== 'ios') {
    return [
      ...corridas,
      comparando(Opcao99, usuario, 'UsaBotaoIr99NosCardsDoApp'),
      OpcaoWaze,
      OpcaoGoogleMaps,
    ];
  }
  // Waze and Uber have web links, which need no check. The schemes of the two map apps work only
  // where an app handles them, hence the questions to the phone.
  return [
    ...corridas,
    OpcaoWaze,
    ...((await links.podeAbrirUrl('comgooglemaps://')) ? [OpcaoGoogleMaps] : []),
    ...((await links.podeAbrirUrl('maps://')) ? [OpcaoAppleMaps] : []),
  ];
}
