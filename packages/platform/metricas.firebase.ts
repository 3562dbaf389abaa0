import { getPerformance, type HttpMetric, httpMetric } from '@react-native-firebase/perf';
import type { Metricas, PedidoMedido, RespostaMedida } from './metricas.tipos';

const servico = getPerformance();
// On iOS the library would also count every request by itself.
servico.instrumentationEnabled = false;

export const metricas: Metricas = {
  medir(pedido) {
    const metrica = tentar(() => startHttpMetric(pedido));
    return (resposta) => {
      if (metrica) tentar(() => stopHttpMetric(metrica, resposta));
    };
  },
};

function startHttpMetric({ metodo, endereco, cliente }: PedidoMedido): HttpMetric | undefined {
  if (!servico.isPerformanceCollectionEnabled) return undefined;
  const metrica = httpMetric(servico, endereco.replace(/\?.*/, ''), metodo);
  metrica.putAttribute('client', cliente);
  metrica.start();
  return metrica;
}

function stopHttpMetric(metrica: HttpMetric, { status, contentType, tamanho }: RespostaMedida): void {
  metrica.setHttpResponseCode(status);
  metrica.setResponseContentType(contentType ?? null);
  metrica.setResponsePayloadSize(tamanho ?? null);
  metrica.stop();
}

/** Whatever fails here, the request goes on without its metric. */
function tentar<T>(passo: () => T): T | undefined {
  try {
    return passo();
  } catch {
    return undefined;
  }
}
