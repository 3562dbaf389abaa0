import type { CookiesDaVisaoWeb } from './VisaoWeb.tipos';

export const cookiesDaVisaoWeb: CookiesDaVisaoWeb = {
  soNoProprioSite: false,

  async apagar() {
    // Tests of logic run without a page, so there may be no `document`.
    for (const cookie of globalThis.document?.cookie.split('; ') ?? []) {
      // biome-ignore lint/suspicious/noDocumentCookie: not every browser has the newer way.
      document.cookie = `${cookie.split('=')[0]}=; max-age=0; path=/`;
    }
  },
};
