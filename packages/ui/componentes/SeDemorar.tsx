import { type ReactNode, useEffect, useState } from 'react';

const DEMORA = 300;

/**
 * Shows its content only after a moment. Use it for "loading" texts: most things load before anybody could read them.
 */
export function SeDemorar({ children }: { readonly children: ReactNode }) {
  const [demorou, definir] = useState(false);
  useEffect(() => {
    const relogio = setTimeout(() => definir(true), DEMORA);
    return () => clearTimeout(relogio);
  }, []);
  return demorou && children;
}
