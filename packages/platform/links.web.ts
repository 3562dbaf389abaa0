import { Emissor } from '#/base/Emissor';
import type { Links } from './links.tipos';

const recebidos = new Emissor<string>();

/** Takes a link that another page left in the address. */
function tirarDoEndereco(): string | undefined {
  const link = new URLSearchParams(location.hash.slice(1)).get('link');
  if (!link) return undefined;
  history.replaceState(history.state, '', location.pathname + location.search);
  return link;
}

// At once, before the app's own navigation writes to the address. Tests of logic run without a page.
const doLancamento = globalThis.location && tirarDoEndereco();
globalThis.addEventListener?.('hashchange', () => {
  const link = tirarDoEndereco();
  if (link) recebidos.emitir(link);
});

export const links: Links = {
  async abrirUrlExterna(endereco) {
    // Others would leave an empty tab behind, and a "javascript:" address would run in the app's name.
    if (!ehDaWeb(endereco)) return false;
    const aba = window.open(endereco, '_blank');
    if (!aba) return false;
    // Strangers must not lead the app's tab elsewhere; the app's own pages bring links back to it.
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
