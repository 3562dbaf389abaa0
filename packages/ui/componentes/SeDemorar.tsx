import { type ReactNode, useEffect, useEffectEvent, useState } from 'react';

const DEMORA = 300;

export interface SeDemorarProps {
  /** Called when the content appears. */
  readonly aoAparecer?: (() => void) | undefined;
}

/**
 * Shows its content only after a moment. Use it for "loading" texts: most things load before anybody could read them.
 */
export function SeDemorar({
  aoAparecer,
  children,
}: SeDemorarProps & {
  readonly children: ReactNode;
}) {
  const [demorou, definir] = useState(false);
  const aparecer = useEffectEvent(() => {
    definir(true);
    aoAparecer?.();
  });
  useEffect(() => {
    const relogio = setTimeout(() => aparecer(), DEMORA);
    return () => clearTimeout(relogio);
  }, []);
  return demorou && children;
}
