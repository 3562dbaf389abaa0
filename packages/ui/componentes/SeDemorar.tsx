import { type ReactNode, useEffect, useState } from 'react';

const DEMORA = 300;

/** Around what says that something is on its way: most of it is there before anybody could read that. */
export function SeDemorar({ children }: { readonly children: ReactNode }) {
  const [demorou, definir] = useState(false);
  useEffect(() => {
    const relogio = setTimeout(() => definir(true), DEMORA);
    return () => clearTimeout(relogio);
  }, []);
  return demorou && children;
}
