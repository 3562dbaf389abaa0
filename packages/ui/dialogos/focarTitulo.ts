import type { View } from 'react-native';

/** Nothing to do on phones: when an element is gone, their screen readers go on with what has taken its place. */
export const focarTitulo = (_parte: View | null): void => undefined;
