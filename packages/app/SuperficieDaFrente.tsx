import { type ReactNode, useLayoutEffect, useState, useSyncExternalStore } from 'react';
import { AindaSemTela } from '#/platform/AindaSemTela';

/** The newest last. */
let superficies: readonly symbol[] = [];
/** The one whose screens are there. */
let comTelas: symbol | undefined;
const ouvintes = new Set<() => void>();

function avisar(): void {
  for (const ouvinte of ouvintes) ouvinte();
}

function ouvir(ouvinte: () => void): () => void {
  ouvintes.add(ouvinte);
  return () => ouvintes.delete(ouvinte);
}

/**
 * Android may open another surface of the app before it ends the former. There is one navigator for both, so the
 * newest has the screens, once those of the other are gone.
 */
export function SuperficieDaFrente({ children }: { readonly children: ReactNode }) {
  const [esta] = useState(() => Symbol());
  const naVez = useSyncExternalStore(ouvir, () => superficies.at(-1) === esta && (comTelas ?? esta) === esta);
  useLayoutEffect(() => {
    superficies = [...superficies, esta];
    avisar();
    return () => {
      superficies = superficies.filter((outra) => outra !== esta);
      avisar();
    };
  }, [esta]);
  useLayoutEffect(() => {
    if (!naVez) return;
    comTelas = esta;
    return () => {
      comTelas = undefined;
      avisar();
    };
  }, [esta, naVez]);
  return naVez ? children : <AindaSemTela />;
}
