import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import { RodapeDeAcoes } from '#/ui/cartoes/RodapeDeAcoes';
import { Botao } from '#/ui/componentes/Botao';

export interface AcoesDoCartaoProps {
  /** What the card is about, since screen readers may read its buttons without it. */
  readonly de: string;
  /** Whether the approval is being sent. */
  readonly autorizando: boolean;
  readonly aoVerDetalhes: () => void;
  readonly aoAutorizar: () => void;
  /** Content at the other end of the row. */
  readonly children?: ReactNode;
}

/** The buttons of a card with something to approve. */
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
