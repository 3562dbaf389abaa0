import type { ViewProps } from 'react-native';

export interface DoisLugaresProps extends ViewProps {
  readonly noOutro: boolean;
  /** Offset and size at the other place. */
  readonly outro: readonly [{ translateY: number }, { scale: number }];
}
