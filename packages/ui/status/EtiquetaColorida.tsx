/*
 * Draws a text in a rounded label whose ground has the given colour; corDoTextoSobre derives the
 * text's colour from that ground, so callers choose only one.
 */
import { StyleSheet, Text } from 'react-native';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { corDoTextoSobre } from '#/ui/paleta';

interface EtiquetaColoridaProps {
  readonly texto: string;
  readonly cor: string;
}

/** A short text on a coloured ground. */
export const EtiquetaColorida = ({ texto, cor }: EtiquetaColoridaProps) => (
  <Text style={[estilos.etiqueta, { color: corDoTextoSobre(cor), backgroundColor: cor }]}>{texto}</Text>
);

/**
 * Without the hidden overflow, iPhones would draw square corners.
 */
const estilos = StyleSheet.create({
  etiqueta: {
    ...estilosDeTexto.bodySmall,
    ...fonte(700),
    overflow: 'hidden',
    textAlign: 'center',
    paddingHorizontal: 8,
    paddingVertical: 3,
    borderRadius: 6,
  },
});
