import { useEffect, useEffectEvent } from 'react';
import { useDoEscopo } from '#/base/react';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';

/** Runs whenever the device gets a connection: for searches, which offline couldn't ask the back-end. */
export function useAoReconectar(aoReconectar: () => void): void {
  const conexao = useDoEscopo(ConnectivityService);
  const ouvinte = useEffectEvent(aoReconectar);
  useEffect(
    () =>
      conexao.statusStream.ouvir((status) => {
        if (status === 'Conectado') ouvinte();
      }),
    [conexao],
  );
}
