import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import type { Glifo } from './glifos';

interface DesenhoDoGlifoProps {
  readonly glifo: Glifo;
  readonly tamanho: number;
  readonly cor: string;
  /** The style of the square around the icon. */
  readonly estilo?: StyleProp<ViewStyle>;
}

/** An icon in the middle of its square. Screen readers pass it over, since there is a text beside it. */
export const DesenhoDoGlifo = ({
  glifo: { Fonte, nome, escala },
  tamanho,
  cor,
  estilo,
}: DesenhoDoGlifoProps) => (
  <View aria-hidden style={[estilos.quadro, { width: tamanho, height: tamanho }, estilo]}>
    <Fonte name={nome} size={tamanho * escala} color={cor} />
  </View>
);

const estilos = StyleSheet.create({
  quadro: { alignItems: 'center', justifyContent: 'center' },
});
