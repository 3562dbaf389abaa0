import type { RefObject } from 'react';
import type { View } from 'react-native';

export interface IrParaAsAbasProps {
  readonly abas: RefObject<View | null>;
}

/** Nothing on phones, where nobody goes through a screen with the Tab key. */
export const IrParaAsAbas = (_props: IrParaAsAbasProps) => null;
