import { useSyncExternalStore } from 'react';

/** Whether people are typing: browsers only tell that they are in a text field. */
export const useDigitando = (): boolean =>
  useSyncExternalStore(ouvir, () => document.activeElement?.matches('input, textarea') ?? false);

function ouvir(aoMudar: () => void): () => void {
  const ouvintes = new AbortController();
  for (const evento of ['focusin', 'focusout']) {
    document.addEventListener(evento, aoMudar, { signal: ouvintes.signal });
  }
  return () => ouvintes.abort();
}
