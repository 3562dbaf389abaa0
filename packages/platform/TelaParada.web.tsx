import { useIsFocused } from '@react-navigation/native';
import { type PropsWithChildren, Suspense, use, useEffect, useRef } from 'react';

const NUNCA = new Promise<never>(() => {});
const Espera = () => use(NUNCA);

/** Lists pay no attention to where they are scrolled for so long after they have moved by themselves. */
const ATE_OUVIREM = 400;

/**
 * A covered screen draws nothing until it is seen again. The browser gives it no size, and a long list would
 * take all of its rows for visible.
 */
export function TelaParada({ children }: PropsWithChildren) {
  const focada = useIsFocused();
  const tela = useRef<HTMLDivElement>(null);
  // A list that was covered while it moved knows another place than the one it is at, and would draw rows for that.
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
        {!focada && <Espera />}
        {children}
      </Suspense>
    </div>
  );
}
