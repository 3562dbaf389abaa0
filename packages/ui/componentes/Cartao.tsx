import type { ComponentProps } from 'react';
import { StyleSheet } from 'react-native';
import { Card } from 'react-native-paper';
import { AppPalette } from '#/ui/paleta';

/** Paper's card in the app's look. */
export const Cartao = ({ style, ...props }: Omit<ComponentProps<typeof Card>, 'mode' | 'elevation'>) => (
  <Card {...props} elevation={3} style={[estilos.cartao, style]} />
);

const estilos = StyleSheet.create({
  cartao: { borderRadius: 12, borderWidth: 1, borderColor: AppPalette.branco70 },
});
