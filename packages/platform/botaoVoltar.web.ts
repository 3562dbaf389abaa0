import type { BotaoVoltar } from './botaoVoltar.tipos';

const ouvintes: (() => void)[] = [];

/** How many entries of the browser's history stand for something that can be closed. */
const nivel = (): number => (history.state as { readonly nivel?: number } | null)?.nivel ?? 0;

/** Without an entry to go back from, the browser would leave the app. */
function marcar(): void {
  if (nivel() < ouvintes.length) history.pushState({ nivel: nivel() + 1 }, '');
}

globalThis.addEventListener?.('popstate', () => {
  // Another page has handed a link over.
  if (location.hash) return;
  // What this entry stood for was closed without the button.
  if (nivel() >= ouvintes.length) return history.back();
  ouvintes.at(-1)?.();
  // It may have chosen to stay.
  setTimeout(marcar);
});

export const botaoVoltar: BotaoVoltar = {
  ouvir(aoVoltar) {
    const ouvinte = () => aoVoltar();
    ouvintes.push(ouvinte);
    marcar();
    return () => void ouvintes.splice(ouvintes.indexOf(ouvinte), 1);
  },
};
