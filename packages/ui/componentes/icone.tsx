/*
 * Turns an icon's name into a function that draws it in the size and colour its caller passes,
 * hidden from screen readers.
 */
import type { ComponentProps, ReactElement } from 'react';
import { MaterialIcons } from '#/ui/icones/MaterialIcons';

export type NomeDoIcone = ComponentProps<typeof MaterialIcons>['name'];

type Icone = (props: { readonly size: number; readonly color?: string }) => ReactElement;

/** An icon as buttons take it: `<BotaoDeIcone icon={icone('close')} …/>`. */
export const icone =
  (nome: NomeDoIcone): Icone =>
  ({ size, color }) => <MaterialIcons aria-hidden name={nome} size={size} color={color} />;
