import { useIsFocused } from '@react-navigation/native';
import { type PropsWithChildren, Suspense, use, useEffect, useLayoutEffect, useRef, useState } from 'react';

const NUNCA = new Promise<never>(() => {});
const Espera = () => use(NUNCA);

/** After a list has moved by itself, it ignores scroll events for this many milliseconds. */
const ATE_OUVIREM = 400;

/**
 * Doesn't draw a covered screen until it is seen again. In the browser such a screen has no size, so a long list would
 * take all of its rows for visible, and draw them.
 */
export function TelaParada({ children }: PropsWithChildren) {
  const focada = useIsFocused();
  // One step later, so that the screen itself still learns that it is covered: it may have to do something once it isn't.
  const [parada, parar] = useState(!focada);
  useLayoutEffect(() => parar(!focada), [focada]);
  const tela = useRef<HTMLDivElement>(null);
  // A list that was covered while it moved remembers another place than its real one, and would draw the rows of that.
  // A scroll event tells it where it is.
  useEffect(() => {
    if (!focada) return;
    const avisar = () => {
      for (const parte of tela.current?.querySelectorAll('*') ?? []) {
        if (parte.scrollTop > 0) parte.dispatchEvent(new Event('scroll'));
      }
    };
    const relogio = setTimeout(avisar, ATE_OUVIREM);
    return () => clearTimeout(relogio);
  }, [focada]);
  return (
    <div ref={tela} style={{ display: 'contents' }}>
      <Suspense>
        {parada && <Espera />}
        {children}
      </Suspense>
    </div>
  );
}
