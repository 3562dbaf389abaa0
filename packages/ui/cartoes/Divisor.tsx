import { StyleSheet, View } from 'react-native';
import { AppPalette } from '#/ui/paleta';

/**
 * A line between the entries of a list. It lies on the end of the entry above, and takes no room of its own: long lists
 * don't notice that a row has grown by a pixel, and the next row would cover the line.
 */
export const Divisor = () => <View role="separator" style={estilos.linha} />;

const estilos = StyleSheet.create({
  linha: {
    height: StyleSheet.hairlineWidth,
    marginTop: -StyleSheet.hairlineWidth,
    marginHorizontal: 15,
    backgroundColor: AppPalette.cinza,
  },
});
