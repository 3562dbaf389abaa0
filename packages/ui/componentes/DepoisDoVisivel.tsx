import { type ReactNode, useDeferredValue } from 'react';

/** Draws its content only after the rest of the screen. Put it around what lies below the visible part. */
export const DepoisDoVisivel = ({ children }: { readonly children: ReactNode }) =>
  useDeferredValue(true, false) && children;
