import { cloneElement, isValidElement, type ReactNode } from 'react';
import { Appbar, TextInput } from 'react-native-paper';

const BOTOES_DE_ICONE: readonly unknown[] = [TextInput.Icon, Appbar.Action];

/** Takes away the white disc that Paper's icon buttons get in the browser. */
export const semDisco = (elemento: ReactNode): ReactNode =>
  isValidElement<{ containerColor?: string }>(elemento) && BOTOES_DE_ICONE.includes(elemento.type)
    ? cloneElement(elemento, { containerColor: 'transparent' })
    : elemento;
