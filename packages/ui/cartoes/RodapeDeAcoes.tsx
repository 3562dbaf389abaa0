import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { AppPalette } from '#/ui/paleta';

interface RodapeDeAcoesProps {
  /** Above the buttons: why the last one didn't work, for example. */
  readonly aviso?: ReactNode;
  /** At the other end. */
  readonly inicio?: ReactNode;
  readonly children: ReactNode;
}

/** The buttons that decide about what a card shows. */
export const RodapeDeAcoes = ({ aviso, inicio, children }: RodapeDeAcoesProps) => (
  <View style={estilos.rodape}>
    {aviso}
    <View style={estilos.acoes}>
      {inicio && <View style={estilos.inicio}>{inicio}</View>}
      {children}
    </View>
  </View>
);

const estilos = StyleSheet.create({
  rodape: { borderTopWidth: 1, borderColor: AppPalette.preto12 },
  acoes: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: 8,
    paddingHorizontal: 12,
    paddingVertical: 8,
  },
  inicio: { flexGrow: 1, alignItems: 'flex-start' },
});
