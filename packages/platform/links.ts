/*
 * Opens addresses and receives links on phones through React Native's `Linking`. A failed opening
 * becomes false here, while the two queries run inside `naBorda`.
 */
import { Linking } from 'react-native';
import { naBorda } from './borda';
import type { Links } from './links.tipos';

export const links: Links = {
  async abrirUrlExterna(endereco) {
    try {
      await Linking.openURL(endereco);
      return true;
    } catch {
      return false;
    }
  },

  podeAbrirUrl: (endereco) => naBorda(() => Linking.canOpenURL(endereco)),

  // React Native gives null when no link launched the app.
  lerLinkInicial: () => naBorda(async () => (await Linking.getInitialURL()) ?? undefined),

  ouvir(ouvinte) {
    const inscricao = Linking.addEventListener('url', ({ url }) => ouvinte(url));
    return () => inscricao.remove();
  },
};
