import { useSyncExternalStore } from 'react';
import { TextInput } from 'react-native';
import type { EntradaProps } from './Entrada.tipos';

/** Phones show each typed letter by themselves, before JavaScript hears of it. */
export const Entrada = ({ escrita: { ler, escrever, ouvir }, ...entrada }: EntradaProps) => (
  <TextInput {...entrada} value={useSyncExternalStore(ouvir, ler)} onChangeText={escrever} />
);
