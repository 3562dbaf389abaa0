import MaterialIcons from '@expo/vector-icons/MaterialIcons';
import type { ComponentProps, ReactElement } from 'react';

export type NomeDoIcone = ComponentProps<typeof MaterialIcons>['name'];

type Icone = (props: { readonly size: number; readonly color?: string }) => ReactElement;
const icones = new Map<NomeDoIcone, Icone>();

/**
 * A sign of the Material font, as Paper's buttons and fields take it: `<BotaoDeIcone icon={icone('close')} …/>`. Its
 * button has the words. The same function for the same name, since Paper turns a new one in.
 */
export function icone(nome: NomeDoIcone): Icone {
  const conhecido = icones.get(nome);
  if (conhecido) return conhecido;
  const novo: Icone = ({ size, color }) => (
    <MaterialIcons aria-hidden name={nome} size={size} color={color} />
  );
  icones.set(nome, novo);
  return novo;
}
