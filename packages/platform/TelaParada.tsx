import type { PropsWithChildren } from 'react';

/** Nothing to do on phones: they don't draw covered screens. */
export const TelaParada = ({ children }: PropsWithChildren) => children;
