/*
 * Wraps a list that the caller draws and tells it when to show its refresh spinner, which a pull
 * turns on and the end of the agenda's synchronisation turns off.
 */
import { type ReactElement, useState } from 'react';
import type { ViewStyle } from 'react-native';
import { useDoEscopo, useEmCurso } from '#/base/react';
import { SINCRONIZACAO_DA_AGENDA, TabelaDeEventosBloc } from '#/features/viagens/eventos/TabelaDeEventosBloc';

export interface PuxarParaAtualizarProps {
  readonly aoAtualizar: () => void;
  /** Draws the list with these properties. */
  readonly children: (lista: {
    readonly refreshing?: boolean;
    readonly onRefresh?: () => void;
    readonly style?: ViewStyle;
  }) => ReactElement;
}

/** Fetches news when people pull the agenda down. */
export function PuxarParaAtualizar({ aoAtualizar, children }: PuxarParaAtualizarProps) {
  const [puxada, definirPuxada] = useState(false);
  const sincronizando = useEmCurso(useDoEscopo(TabelaDeEventosBloc), SINCRONIZACAO_DA_AGENDA);
  // State set while drawing makes React draw again at once, and the test of puxada keeps that from
  // looping. A synchronisation that nobody pulled for shows no spinner.
  if (puxada && !sincronizando) definirPuxada(false);
  const onRefresh = () => {
    aoAtualizar();
    definirPuxada(true);
  };
  return children({ refreshing: puxada, onRefresh });
}
