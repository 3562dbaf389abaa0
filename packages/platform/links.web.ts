import { Emissor } from '#/base/Emissor';
import type { Links } from './links.tipos';

const recebidos = new Emissor<string>();

/** Removes a link from the app's address, where another page has put it, and gives it. */
function tirarDoEndereco(): string | undefined {
  const link = new URLSearchParams(location.hash.slice(1)).get('link');
  if (!link) return undefined;
  history.replaceState(history.state, '', location.pathname + location.search);
  return link;
}

// Read the link before the app's own navigation changes the address. Tests of logic run without a page.
const doLancamento = globalThis.location && tirarDoEndereco();
globalThis.addEventListener?.('hashchange', () => {
  const link = tirarDoEndereco();
  if (link) recebidos.emitir(link);
});

export const links: Links = {
  async abrirUrlExterna(endereco) {
    // Only web addresses: others would leave an empty tab behind, and "javascript:" would run code in the app's name.
    if (!ehDaWeb(endereco)) return false;
    const aba = window.open(endereco, '_blank');
    if (!aba) return false;
    // Pages from elsewhere get no access to the app's tab. The app's own pages need it, to bring links back.
    if (new URL(endereco).origin !== location.origin) aba.opener = null;
    return true;
  },

  async podeAbrirUrl(endereco) {
    return ehDaWeb(endereco);
  },

  async lerLinkInicial() {
    return doLancamento;
  },

  ouvir: recebidos.ouvir,
};

const ehDaWeb = (endereco: string): boolean =>
  URL.canParse(endereco) && /^https?:$/.test(new URL(endereco).protocol);
