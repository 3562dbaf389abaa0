import type { View } from 'react-native';

/** Phones move the focus by themselves when its element is gone. What has come is announced: `useAnuncioDoPasso`. */
export const focarTitulo = (_parte: View | null): void => undefined;
