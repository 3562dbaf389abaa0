import { useDoEscopo, useOuvir } from '#/base/react';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';

/** Runs whenever the device gets a connection: for searches, which offline couldn't ask the back-end. */
export function useAoReconectar(aoReconectar: () => void): void {
  useOuvir(useDoEscopo(ConnectivityService).statusStream.ouvir, (status) => {
    if (status === 'Conectado') aoReconectar();
  });
}
