import { type ReactElement, useState } from 'react';
import type { ViewStyle } from 'react-native';
import { useAoMudar, useDoEscopo } from '#/base/react';
import { esperaNovidades, TabelaDeEventosBloc } from '#/features/viagens/eventos/TabelaDeEventosBloc';

export interface PuxarParaAtualizarProps {
  readonly aoAtualizar: () => void;
  /** Draws the list with what it is given for it. */
  readonly children: (lista: {
    readonly refreshing?: boolean;
    readonly onRefresh?: () => void;
    readonly style?: ViewStyle;
  }) => ReactElement;
}

/** Pulling the agenda down fetches what is new. */
export function PuxarParaAtualizar({ aoAtualizar, children }: PuxarParaAtualizarProps) {
  const [puxada, definirPuxada] = useState(false);
  useAoMudar(useDoEscopo(TabelaDeEventosBloc), (state) => {
    if (!esperaNovidades(state)) definirPuxada(false);
  });
  const onRefresh = () => {
    definirPuxada(true);
    aoAtualizar();
  };
  return children({ refreshing: puxada, onRefresh });
}
