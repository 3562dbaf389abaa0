import { StyleSheet, View } from 'react-native';
import type { Glifo } from './glifos';

interface DesenhoDoGlifoProps {
  readonly glifo: Glifo;
  readonly tamanho: number;
  readonly cor: string;
}

/** An icon in the middle of its square. Screen readers pass it over, since there is a text beside it. */
export const DesenhoDoGlifo = ({ glifo: { Fonte, nome, escala }, tamanho, cor }: DesenhoDoGlifoProps) => (
  <View aria-hidden style={[estilos.quadro, { width: tamanho, height: tamanho }]}>
    <Fonte name={nome} size={tamanho * escala} color={cor} />
  </View>
);

const estilos = StyleSheet.create({
  quadro: { alignItems: 'center', justifyContent: 'center' },
});
