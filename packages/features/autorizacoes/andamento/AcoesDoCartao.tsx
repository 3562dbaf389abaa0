import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import { RodapeDeAcoes } from '#/ui/cartoes/RodapeDeAcoes';
import { Botao } from '#/ui/componentes/Botao';

export interface AcoesDoCartaoProps {
  /** What the card is about, for who hears its buttons alone. */
  readonly de: string;
  /** An approval of this one is on its way. */
  readonly autorizando: boolean;
  readonly aoVerDetalhes: () => void;
  readonly aoAutorizar: () => void;
  /** At the other end. */
  readonly children?: ReactNode;
}

/** What people do with something that waits for their approval. */
export const AcoesDoCartao = ({
  de,
  autorizando,
  aoVerDetalhes,
  aoAutorizar,
  children,
}: AcoesDoCartaoProps) => (
  <RodapeDeAcoes inicio={children}>
    <Botao mode="outlined" accessibilityLabel={`${translate('detalhes')}: ${de}`} onPress={aoVerDetalhes}>
      {translate('detalhes')}
    </Botao>
    <Botao
      mode="contained"
      accessibilityLabel={`${translate('autorizar')}: ${de}`}
      labelStyle={estilos.autorizar}
      loading={autorizando}
      disabled={autorizando}
      onPress={aoAutorizar}
    >
      {translate('autorizar')}
    </Botao>
  </RodapeDeAcoes>
);

const estilos = StyleSheet.create({ autorizar: { fontSize: 14 } });
