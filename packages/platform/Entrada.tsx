import { useState, useSyncExternalStore } from 'react';
import { TextInput } from 'react-native';
import type { EntradaProps } from './Entrada.tipos';
import { Teclas } from './Teclas';

/** Phones show each typed letter by themselves, before JavaScript hears of it. */
export function Entrada({ escrita, ...entrada }: EntradaProps) {
  const [teclas] = useState(() => new Teclas());
  const texto = useSyncExternalStore(escrita.ouvir, escrita.ler);
  // Screen readers read the name of an empty field and then its hint: the same words twice.
  const repete = texto === '' && entrada.placeholder === entrada['aria-label'];
  return (
    <TextInput
      {...entrada}
      {...(repete && { 'aria-label': undefined })}
      value={texto}
      onChange={({ nativeEvent, timeStamp }) => teclas.receber(nativeEvent.text, escrita, timeStamp)}
    />
  );
}
