import { StyleSheet, View, type ViewProps } from 'react-native';
import { AppPalette } from '#/ui/paleta';

/** The white ground of a card. It is a single view because lists have many cards. */
export const Cartao = ({ style, ...props }: ViewProps) => <View {...props} style={[estilos.cartao, style]} />;

/** Space in lists of cards: to the edge of the screen, and between two cards. */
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
