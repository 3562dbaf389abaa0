/*
 * Clears the native cookie stores at once, and turns a failure into an exception of the app.
 */
import CookieManager from '@preeternal/react-native-cookie-manager';
import { naBorda } from './borda';
import type { CookiesDaVisaoWeb } from './VisaoWeb.tipos';

export const cookiesDaVisaoWeb: CookiesDaVisaoWeb = {
  soNoProprioSite: true,

  apagar: () =>
    naBorda(async () => {
      await CookieManager.clearAllStores();
    }),
};
