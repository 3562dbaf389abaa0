import type { PropsWithChildren } from 'react';

/** Phones leave a covered screen as it is. */
export const TelaParada = ({ children }: PropsWithChildren) => children;
