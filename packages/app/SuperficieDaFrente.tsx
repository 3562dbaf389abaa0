import { type ReactNode, useLayoutEffect, useState, useSyncExternalStore } from 'react';
import { Emissor } from '#/base/Emissor';
import { AindaSemTela } from '#/platform/AindaSemTela';

/** All surfaces of the app, the newest last. */
let superficies: readonly symbol[] = [];
/** The surface that has the screens now. */
let comTelas: symbol | undefined;
const mudancas = new Emissor();

/**
 * Shows its children only on the newest surface. Android sometimes opens another surface of the app before
 * it ends the old one, but there is only one navigator for both. So the newest one gets the screens once the
 * old one has removed its own.
 */
export function SuperficieDaFrente({ children }: { readonly children: ReactNode }) {
  const [esta] = useState(() => Symbol());
  const naVez = useSyncExternalStore(
    mudancas.ouvir,
    () => superficies.at(-1) === esta && (comTelas ?? esta) === esta,
  );
  useLayoutEffect(() => {
    superficies = [...superficies, esta];
    mudancas.emitir();
    return () => {
      superficies = superficies.filter((outra) => outra !== esta);
      mudancas.emitir();
    };
  }, [esta]);
  useLayoutEffect(() => {
    if (!naVez) return;
    comTelas = esta;
    return () => {
      comTelas = undefined;
      mudancas.emitir();
    };
  }, [esta, naVez]);
  return naVez ? children : <AindaSemTela />;
}
