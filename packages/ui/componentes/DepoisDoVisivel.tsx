import { type ReactNode, useDeferredValue } from 'react';

/** What lies below the screen is drawn once people see what is above it. */
export const DepoisDoVisivel = ({ children }: { readonly children: ReactNode }) =>
  useDeferredValue(true, false) && children;
