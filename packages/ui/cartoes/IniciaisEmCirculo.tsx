import { StyleSheet, Text, View } from 'react-native';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { AppPalette } from '#/ui/paleta';

interface IniciaisEmCirculoProps {
  readonly nome: string;
  readonly sobrenome: string;
}

/** A person in an example: the first two letters of each name in a circle. */
export const IniciaisEmCirculo = ({ nome, sobrenome }: IniciaisEmCirculoProps) => (
  <View aria-hidden style={estilos.circulo}>
    <Text allowFontScaling={false} style={estilos.letras}>
      {(nome.slice(0, 2) + sobrenome.slice(0, 2)).toUpperCase()}
    </Text>
  </View>
);

const estilos = StyleSheet.create({
  circulo: {
    width: 56,
    height: 56,
    borderRadius: 28,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: AppPalette.preto12,
  },
  // Small enough for four letters in one line.
  letras: { ...estilosDeTexto.titleMedium, ...fonte(500), color: AppPalette.preto87 },
});
