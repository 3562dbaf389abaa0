import { useEffect, useState } from 'react';
import { useDoEscopo } from '#/base/react';
import { ConnectivityService, type StatusConexao } from '#/core/connectivity/ConnectivityService';

/** Whether the device is online. Draws the component anew when that changes. */
export function useStatusConexao(): StatusConexao {
  const conexao = useDoEscopo(ConnectivityService);
  const [status, definirStatus] = useState(conexao.currentStatus ?? 'Conectado');
  useEffect(() => {
    const parar = conexao.statusStream.ouvir(definirStatus);
    void conexao.checkConnectivity().then(definirStatus);
    return parar;
  }, [conexao]);
  return status;
}
