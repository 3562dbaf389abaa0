import { useEffect } from 'react';
import { DataHora } from '#/base/DataHora';
import { useAoAbrir, useAoMudar, useDoEscopo, useEstado } from '#/base/react';
import { Etapas } from '#/ui/dialogos/Etapas';
import { useFechar } from '#/ui/sobreposicoes/contexto';
import { DespesaPorKmRodadoPage } from './DespesaPorKmRodadoPage';
import { explicarFaltaDeLocalizacao } from './explicarFaltaDeLocalizacao';
import { FalhaDespesaPorKmPage } from './FalhaDespesaPorKmPage';
import { NovaDespesaPorKmRodadoPage } from './NovaDespesaPorKmRodadoPage';
import { RegistrandoDespesaPorKmPage } from './RegistrandoDespesaPorKmPage';
import { estaEmAndamento, estaGravando, TrackingBloc, type TrackingState } from './TrackingBloc';

export interface DespesaPorKmSheetProps {
  /** Whether to end the present drive as the sheet opens. */
  readonly finalizar?: boolean;
}

/** The sheet for a drive, from its start to the expense. */
export function DespesaPorKmSheet({ finalizar = false }: DespesaPorKmSheetProps) {
  const tracking = useDoEscopo(TrackingBloc);
  const [state, enviar] = useEstado(tracking);
  const fechar = useFechar();
  useAoAbrir(() => {
    if (finalizar) enviar({ caso: 'FinalizarTracking', fim: DataHora.agora() });
    // People may have closed the sheet before the last drive had ended.
    else if (!estaEmAndamento(state)) enviar({ caso: 'ReiniciarTracking' });
  });
  useAoMudar(tracking, ({ caso }) => {
    if (caso !== 'TrackingSemPermissao') return;
    fechar();
    void explicarFaltaDeLocalizacao();
  });
  // When the sheet is closed after the end of a drive, make ready for the next one.
  useEffect(
    () => () => {
      if (!estaEmAndamento(tracking.state)) tracking.enviar({ caso: 'ReiniciarTracking' });
    },
    [tracking],
  );
  return (
    <Etapas
      atual={etapaDe(state)}
      etapas={{
        inicio: <NovaDespesaPorKmRodadoPage />,
        registro: <RegistrandoDespesaPorKmPage />,
        resultado: <DespesaPorKmRodadoPage />,
        falha: <FalhaDespesaPorKmPage />,
      }}
    />
  );
}

function etapaDe(state: TrackingState) {
  if (estaGravando(state)) return 'registro';
  if (!state.trajeto) return 'inicio';
  switch (state.caso) {
    case 'TrackingFinalizando':
    case 'TrackingDespesaCriada':
    case 'TrackingDespesaSalvaOffline':
      return 'resultado';
    default:
      return 'falha';
  }
}
