import { useState, useSyncExternalStore } from 'react';
import { TextInput } from 'react-native';
import type { EntradaProps } from './Entrada.tipos';
import { Teclas } from './Teclas';

/** Phones show each typed letter by themselves, before JavaScript hears of it. */
export function Entrada({ escrita, ...entrada }: EntradaProps) {
  const [teclas] = useState(() => new Teclas());
  return (
    <TextInput
      {...entrada}
      value={useSyncExternalStore(escrita.ouvir, escrita.ler)}
      onChangeText={(novo) => teclas.receber(novo, escrita)}
    />
  );
}
