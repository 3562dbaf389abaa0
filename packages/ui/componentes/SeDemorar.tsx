import { type ReactNode, useEffect, useState } from 'react';

const DEMORA = 300;

export interface SeDemorarProps {
  /** Whether something is awaited: the moment begins then. */
  readonly espera?: boolean;
  /** What is shown until the moment has passed, and whenever nothing is awaited. */
  readonly antes?: ReactNode;
  readonly children: ReactNode;
}

/**
 * Shows its content only after a moment. Use it for "loading" texts: most things load before anybody could read them.
 */
export function SeDemorar({ espera = true, antes, children }: SeDemorarProps) {
  const [demorou, definir] = useState(false);
  useEffect(() => {
    if (!espera) return;
    const relogio = setTimeout(() => definir(true), DEMORA);
    return () => {
      clearTimeout(relogio);
      definir(false);
    };
  }, [espera]);
  return espera && demorou ? children : antes;
}
