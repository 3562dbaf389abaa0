import { StyleSheet, View, type ViewProps } from 'react-native';
import { AppPalette } from '#/ui/paleta';

/** The ground of what belongs together. Lists have many of them, so it is one view and no more. */
export const Cartao = ({ style, ...props }: ViewProps) => <View {...props} style={[estilos.cartao, style]} />;

/** Of cards under each other: from the edge of the screen, and from one to the next. */
export const MARGEM_DOS_CARTOES = 12;
export const ESPACO_ENTRE_CARTOES = 10;

const estilos = StyleSheet.create({
  cartao: {
    borderRadius: 12,
    borderWidth: 1,
    borderColor: AppPalette.branco70,
    backgroundColor: AppPalette.branco,
    boxShadow: '0 2px 3px rgba(0, 0, 0, 0.24)',
  },
});
