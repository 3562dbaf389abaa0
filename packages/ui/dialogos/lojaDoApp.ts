import { infoDoApp } from '#/platform/infoDoApp';
import { links } from '#/platform/links';

/** A search: the address of an app's own page needs a number that the App Store gives at the first release. */
const APP_STORE = 'https://apps.apple.com/search?term=Quelvar';
const PLAY_STORE = `https://play.google.com/store/apps/details?id=${infoDoApp.pacote}`;

export const abrirLojaDoApp = (): Promise<boolean> =>
  links.abrirUrlExterna(infoDoApp.sistema === 'ios' ? APP_STORE : PLAY_STORE);
