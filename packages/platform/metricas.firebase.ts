import { getPerformance, type HttpMetric, httpMetric } from '@react-native-firebase/perf';
import type { Metricas, PedidoMedido, RespostaMedida } from './metricas.tipos';

const servico = getPerformance();
// The app measures requests itself. On iOS the library would count all of them once more.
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

/** Runs a step of the measurement. If it fails, the request goes on without its metric. */
function tentar<T>(passo: () => T): T | undefined {
  try {
    return passo();
  } catch {
    return undefined;
  }
}
