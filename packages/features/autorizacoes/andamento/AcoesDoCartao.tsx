import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import { Botao } from '#/ui/componentes/Botao';
import { AppPalette } from '#/ui/paleta';

export interface AcoesDoCartaoProps {
  /** An approval of this one is on its way. */
  readonly autorizando: boolean;
  readonly aoVerDetalhes: () => void;
  readonly aoAutorizar: () => void;
  /** At the other end. */
  readonly children?: ReactNode;
}

/** What people do with something that waits for their approval. */
export const AcoesDoCartao = ({ autorizando, aoVerDetalhes, aoAutorizar, children }: AcoesDoCartaoProps) => (
  <View style={estilos.acoes}>
    <View style={estilos.inicio}>{children}</View>
    <Botao mode="outlined" onPress={aoVerDetalhes}>
      {translate('detalhes')}
    </Botao>
    <Botao
      mode="contained"
      labelStyle={estilos.autorizar}
      loading={autorizando}
      disabled={autorizando}
      onPress={aoAutorizar}
    >
      {translate('autorizar')}
    </Botao>
  </View>
);

const estilos = StyleSheet.create({
  acoes: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: 8,
    paddingHorizontal: 12,
    paddingVertical: 8,
    borderTopWidth: 1,
    borderColor: AppPalette.preto12,
  },
  inicio: { flexGrow: 1 },
  autorizar: { fontSize: 14 },
});
