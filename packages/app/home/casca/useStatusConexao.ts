import { useEffect, useState } from 'react';
import { useDoEscopo } from '#/base/react';
import { ConnectivityService, type StatusConexao } from '#/core/connectivity/ConnectivityService';

/** Whether the device is online. Draws the component anew when that changes. */
export function useStatusConexao(): StatusConexao {
  const connectivity = useDoEscopo(ConnectivityService);
  const [status, definirStatus] = useState(connectivity.currentStatus ?? 'Conectado');
  useEffect(() => {
    const parar = connectivity.statusStream.ouvir(definirStatus);
    void connectivity.checkConnectivity().then(definirStatus);
    return parar;
  }, [connectivity]);
  return status;
}
