import type { ViewProps } from 'react-native';

export interface DoisLugaresProps extends ViewProps {
  readonly noOutro: boolean;
  /** Where and how large it is there. */
  readonly outro: readonly [{ translateY: number }, { scale: number }];
}
