import { useRef, useSyncExternalStore } from 'react';
import { TextInput } from 'react-native';
import type { EntradaProps } from './Entrada.tipos';
import { teclaNoTexto } from './teclaNoTexto';

/** Phones show each typed letter by themselves, before JavaScript hears of it. */
export function Entrada({ escrita: { ler, escrever, ouvir }, ...entrada }: EntradaProps) {
  const digitado = useRef('');
  return (
    <TextInput
      {...entrada}
      value={useSyncExternalStore(ouvir, ler)}
      onChangeText={(novo) => {
        const texto = teclaNoTexto(ler(), digitado.current, novo);
        digitado.current = novo;
        escrever(texto);
      }}
    />
  );
}
