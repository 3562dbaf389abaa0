import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { AppPalette } from '#/ui/paleta';

interface RodapeDeAcoesProps {
  /** A message above the buttons, such as why the last attempt has failed. */
  readonly aviso?: ReactNode;
  /** Content at the left end of the row. */
  readonly inicio?: ReactNode;
  readonly children: ReactNode;
}

/** The buttons at the end of a card, for decisions on what it shows. */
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
