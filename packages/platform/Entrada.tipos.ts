import type { Ref } from 'react';
import type { TextInput, TextInputProps } from 'react-native';
import type { Escrita } from '#/base/Escrita';

/** A text field. `escrita` holds its text. */
export interface EntradaProps extends Omit<TextInputProps, 'value' | 'defaultValue' | 'onChangeText'> {
  readonly ref?: Ref<TextInput>;
  readonly escrita: Escrita;
}
