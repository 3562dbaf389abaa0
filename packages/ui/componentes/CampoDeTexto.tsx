import type { ComponentProps } from 'react';
import { TextInput as Entrada, StyleSheet } from 'react-native';
import { TextInput } from 'react-native-paper';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { semDisco } from './semDisco';

/** Paper's text field in the app's look: a soft filled pill with its label on the rim. */
export function CampoDeTexto({
  style,
  outlineStyle,
  left,
  right,
  value,
  render = (entrada) => <Entrada {...entrada} {...(value !== undefined && { value })} />,
  ...props
}: ComponentProps<typeof TextInput>) {
  const { primaria } = usePaleta();
  return (
    <TextInput
      // Paper's own label is out of the field's reach for screen readers.
      {...(typeof props.label === 'string' && { 'aria-label': props.label })}
      activeOutlineColor={primaria}
      {...props}
      // Paper would move its label at every change, for many frames. It needs to know only whether there is a text.
      {...(value !== undefined && { value: value && ' ' })}
      render={render}
      mode="outlined"
      style={[estilos.campo, style]}
      outlineStyle={[estilos.contorno, !props.error && estilos.semFalha, outlineStyle]}
      left={semDisco(left)}
      right={semDisco(right)}
    />
  );
}

const { quaseBranco } = AppPalette.neutras;
const estilos = StyleSheet.create({
  campo: { backgroundColor: quaseBranco },
  contorno: { borderRadius: 20, borderWidth: 1 },
  semFalha: { borderColor: quaseBranco },
});
