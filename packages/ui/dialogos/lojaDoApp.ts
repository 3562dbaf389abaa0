import { infoDoApp } from '#/platform/infoDoApp';
import { links } from '#/platform/links';

/** The App Store knows an app by a number that it gives at the first release; its search knows the name. */
const APP_STORE = 'https://apps.apple.com/search?term=Quelvar';
const PLAY_STORE = `https://play.google.com/store/apps/details?id=${infoDoApp.pacote}`;

export const abrirLojaDoApp = (): Promise<boolean> =>
  links.abrirUrlExterna(infoDoApp.sistema === 'ios' ? APP_STORE : PLAY_STORE);
