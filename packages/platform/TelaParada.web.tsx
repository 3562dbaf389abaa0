import { useIsFocused } from '@react-navigation/native';
import { type PropsWithChildren, Suspense, use } from 'react';

const NUNCA = new Promise<never>(() => {});
const Espera = () => use(NUNCA);

/**
 * A covered screen draws nothing until it is seen again. The browser gives it no size, and a long list would
 * take all of its rows for visible.
 */
export const TelaParada = ({ children }: PropsWithChildren) => (
  <Suspense>
    {!useIsFocused() && <Espera />}
    {children}
  </Suspense>
);
