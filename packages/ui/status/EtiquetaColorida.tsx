import { StyleSheet, Text, View } from 'react-native';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { corDoTextoSobre } from '#/ui/paleta';

interface EtiquetaColoridaProps {
  readonly texto: string;
  readonly cor: string;
}

/** A short text on a coloured ground. */
export const EtiquetaColorida = ({ texto, cor }: EtiquetaColoridaProps) => (
  <View style={[estilos.caixa, { backgroundColor: cor }]}>
    <Text style={[estilos.texto, { color: corDoTextoSobre(cor) }]}>{texto}</Text>
  </View>
);

const estilos = StyleSheet.create({
  caixa: { paddingHorizontal: 8, paddingVertical: 3, borderRadius: 6 },
  texto: { ...estilosDeTexto.bodySmall, ...fonte(700), textAlign: 'center' },
});
