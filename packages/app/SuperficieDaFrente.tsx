import { type ReactNode, useLayoutEffect, useState, useSyncExternalStore } from 'react';
import { AindaSemTela } from '#/platform/AindaSemTela';

/** All surfaces of the app, the newest last. */
let superficies: readonly symbol[] = [];
/** The surface that has the screens now. */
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
 * Shows its children only on the newest surface. Android sometimes opens another surface of the app before
 * it ends the old one, but there is only one navigator for both. So the newest one gets the screens once the
 * old one has removed its own.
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
