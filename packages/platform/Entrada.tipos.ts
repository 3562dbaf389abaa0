import type { Ref } from 'react';
import type { TextInput, TextInputProps } from 'react-native';

/** Where a text lives that people write. */
export interface EntradaProps extends Omit<TextInputProps, 'value' | 'defaultValue' | 'onChangeText'> {
  readonly ref?: Ref<TextInput>;
  readonly ler: () => string;
  /** Told at once of every key. What `ler` gives afterwards is what stands in the field. */
  readonly escrever: (novo: string) => void;
  /** Tells of changes, whoever makes them. */
  readonly ouvir: (aoMudar: () => void) => () => void;
}
