import MaterialIcons from '@expo/vector-icons/MaterialIcons';
import type { ComponentProps } from 'react';

export type NomeDoIcone = ComponentProps<typeof MaterialIcons>['name'];

/** A sign of the Material font, as Paper's buttons and fields take it: `<BotaoDeIcone icon={icone('close')} …/>`. Its button has the words. */
export const icone =
  (nome: NomeDoIcone) =>
  ({ size, color }: { readonly size: number; readonly color?: string }) => (
    <MaterialIcons aria-hidden name={nome} size={size} color={color} />
  );
