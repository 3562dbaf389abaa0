import { useSyncExternalStore } from 'react';
import { TextInput } from 'react-native';
import type { EntradaProps } from './Entrada.tipos';

/** The phone shows each letter by itself, before it tells us. */
export const Entrada = ({ escrita: { ler, escrever, ouvir }, ...entrada }: EntradaProps) => (
  <TextInput {...entrada} value={useSyncExternalStore(ouvir, ler)} onChangeText={escrever} />
);
