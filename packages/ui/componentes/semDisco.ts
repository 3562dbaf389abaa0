import { cloneElement, isValidElement, type ReactNode } from 'react';
import { Appbar, TextInput } from 'react-native-paper';

const BOTOES_DE_ICONE: readonly unknown[] = [TextInput.Icon, Appbar.Action];

interface PropsDoBotao {
  readonly containerColor?: string;
  readonly tabIndex?: number;
  readonly 'aria-hidden'?: boolean;
}

/**
 * Takes away the white disc that Paper's icon buttons get in the browser; and from those that only decorate, the stop
 * of the Tab key.
 */
export const semDisco = (elemento: ReactNode): ReactNode =>
  isValidElement<PropsDoBotao>(elemento) && BOTOES_DE_ICONE.includes(elemento.type)
    ? cloneElement(elemento, {
        containerColor: 'transparent',
        ...(elemento.props['aria-hidden'] && { tabIndex: -1 }),
      })
    : elemento;
