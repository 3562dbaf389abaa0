/*
 * Describes the app in a browser from the manifest that the build puts in. Without a manifest,
 * "{}" is parsed and the fields fall back to empty text.
 */
import type { InformacoesDoApp } from './infoDoApp.tipos';

/** The app's configuration. The browser build replaces `process.env.APP_MANIFEST` by it. */
interface Manifesto {
  readonly version?: string;
  readonly android?: { readonly package?: string; readonly versionCode?: number };
}
declare const process: { readonly env: { readonly APP_MANIFEST?: string } };
const { version = '', android }: Manifesto = JSON.parse(process.env.APP_MANIFEST ?? '{}');

export const infoDoApp: InformacoesDoApp = {
  pacote: android?.package ?? '',
  versao: version,
  numeroDaBuild: String(android?.versionCode ?? ''),
  sistema: 'web',
  versaoDoSistema: '',
  // Turns the browser's "pt-BR" into "pt_BR"; a plain "pt" stays as it is.
  get idioma() {
    const { language, region } = new Intl.Locale(navigator.language);
    return [language, region].filter(Boolean).join('_');
  },
};
