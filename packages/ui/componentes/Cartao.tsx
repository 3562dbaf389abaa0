import { StyleSheet, View, type ViewProps } from 'react-native';
import { AppPalette } from '#/ui/paleta';
import { sombra } from '#/ui/sombra';

/** The white ground of a card. It is a single view because lists have many cards. */
export const Cartao = ({ style, ...props }: ViewProps) => <View {...props} style={[estilos.cartao, style]} />;

/** Space in lists of cards: to the edge of the screen, and between two cards. */
export const MARGEM_DOS_CARTOES = 12;
export const ESPACO_ENTRE_CARTOES = 10;

/** The same ground for views of other kinds, such as buttons. */
export const estiloDoCartao = {
  borderRadius: 12,
  borderWidth: 1,
  borderColor: AppPalette.branco70,
  backgroundColor: AppPalette.branco,
  boxShadow: sombra(2, 3, 0.24),
};

const estilos = StyleSheet.create({ cartao: estiloDoCartao });
