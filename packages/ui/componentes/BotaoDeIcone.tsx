import type { ComponentProps } from 'react';
import { StyleSheet } from 'react-native';
import { IconButton } from 'react-native-paper';

/** Paper's icon button without the white disc that it gets in the browser, and large enough for a thumb. */
export const BotaoDeIcone = ({ style, ...props }: ComponentProps<typeof IconButton>) => (
  <IconButton containerColor="transparent" {...props} style={[estilos.botao, style]} />
);

const estilos = StyleSheet.create({
  botao: { width: 44, height: 44, borderRadius: 22, margin: 2 },
});
