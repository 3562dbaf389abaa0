import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { corDoTextoSobre } from '#/ui/paleta';

interface EtiquetaColoridaProps {
  readonly texto: string;
  readonly cor: string;
  /** Changes the box: its corners, its place. */
  readonly estilo?: StyleProp<ViewStyle>;
}

/** A word on a coloured ground. */
export const EtiquetaColorida = ({ texto, cor, estilo }: EtiquetaColoridaProps) => (
  <View style={[estilos.caixa, { backgroundColor: cor }, estilo]}>
    <Text style={[estilos.texto, { color: corDoTextoSobre(cor) }]}>{texto}</Text>
  </View>
);

const estilos = StyleSheet.create({
  caixa: { alignSelf: 'flex-start', paddingHorizontal: 4, paddingVertical: 2, borderRadius: 3 },
  texto: { ...estilosDeTexto.bodySmall, ...fonte(700), textAlign: 'center' },
});
