import { StyleSheet, View } from 'react-native';
import { AppPalette } from '#/ui/paleta';

/** A line between the entries of a list. */
export const Divisor = () => <View role="separator" style={estilos.linha} />;

const estilos = StyleSheet.create({
  linha: { height: StyleSheet.hairlineWidth, marginHorizontal: 15, backgroundColor: AppPalette.cinza },
});
