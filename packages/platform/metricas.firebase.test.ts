/*
 * Checks what the Firebase metrics receive for a request, with the library replaced by a recorder.
 */
import { expect, test, vi } from 'vitest';

/**
 * `vi.mock` is moved above the imports, so what its factory uses must be created by `vi.hoisted`.
 */
const { metrica, medidos } = vi.hoisted(() => ({
  medidos: [] as unknown[],
  metrica: {
    putAttribute: vi.fn(),
    start: vi.fn(),
    stop: vi.fn(),
    setHttpResponseCode: vi.fn(),
    setResponseContentType: vi.fn(),
    setResponsePayloadSize: vi.fn(),
  },
}));

vi.mock('@react-native-firebase/perf', () => ({
  getPerformance: () => ({ isPerformanceCollectionEnabled: true }),
  // Drops the service and keeps the address and the method for the comparison.
  httpMetric: (_: object, ...pedido: unknown[]) => {
    medidos.push(pedido);
    return metrica;
  },
}));

test('the service gets the address of a request, but nothing of its query', async () => {
  const { metricas } = await import('./metricas.firebase');
  const endereco = 'https://mapas.example/maps/api/directions/json?origin=Rua%20A?&key=chave';
  metricas.medir({ metodo: 'GET', endereco, cliente: 'DirectionsDataSource' })({ status: 200 });
  expect(medidos).toEqual([['https://mapas.example/maps/api/directions/json', 'GET']]);
  expect(metrica.stop).toHaveBeenCalled();
});
