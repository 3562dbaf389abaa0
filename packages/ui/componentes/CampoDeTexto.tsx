import type { ComponentProps } from 'react';
import { StyleSheet } from 'react-native';
import { TextInput } from 'react-native-paper';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { semDisco } from './semDisco';

/** Paper's text field in the app's look: a soft filled pill with its label on the rim. */
export function CampoDeTexto({
  style,
  outlineStyle,
  left,
  right,
  ...props
}: ComponentProps<typeof TextInput>) {
  const { textoPrimaria } = usePaleta();
  return (
    <TextInput
      // Paper's own label is out of the field's reach for screen readers.
      {...(typeof props.label === 'string' && { 'aria-label': props.label })}
      activeOutlineColor={textoPrimaria}
      {...props}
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
