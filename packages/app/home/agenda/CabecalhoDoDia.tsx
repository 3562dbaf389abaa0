/*
 * Draws the heading of a day in the agenda, with a label that `rotuloDoDia` derives from that day
 * and the current one.
 */
import { StyleSheet, Text } from 'react-native';
import type { DataHora } from '#/base/DataHora';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { AppPalette } from '#/ui/paleta';
import { useAgora } from '#/ui/useAgora';
import { rotuloDoDia } from './dias';

/**
 * `useAgora` is a hook, so this must be rendered as a component, not called as a function.
 */
export const CabecalhoDoDia = ({ dia }: { readonly dia: DataHora }) => (
  <Text role="heading" style={estilos.dia}>
    {rotuloDoDia(dia, useAgora('dia'))}
  </Text>
);

const { fundo, textoCinza } = AppPalette;
const estilos = StyleSheet.create({
  dia: {
    ...estilosDeTexto.titleMedium,
    ...fonte(500),
    paddingHorizontal: 16,
    paddingTop: 10,
    paddingBottom: 4,
    color: textoCinza,
    backgroundColor: fundo,
  },
});
