import type { BotaoVoltar } from './botaoVoltar.tipos';

const ouvintes: (() => void)[] = [];

/** How many entries of the browser's history, up to the current one, stand for something that can be closed. */
const nivel = (): number => (history.state as { readonly nivel?: number } | null)?.nivel ?? 0;

/** Adds an entry to the history for something that can be closed. Without one, going back would leave the app. */
function marcar(): void {
  if (nivel() < ouvintes.length) history.pushState({ nivel: nivel() + 1 }, '');
}

globalThis.addEventListener?.('popstate', () => {
  // Not a step back: another page has handed over a link.
  if (location.hash) return;
  // What this entry stood for was closed without the button, so go back one more.
  if (nivel() >= ouvintes.length) return history.back();
  ouvintes.at(-1)?.();
  // What was in front may have stayed open, and then needs its entry again.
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
