/*
 * Checks in a real browser what a measured request leaves among the page's timings.
 */
import { expect, test } from 'vitest';
import { metricas } from './metricas';

test('a request is measured without its query, and not kept in memory', async () => {
  // The observer has to be in place before `parar` runs: the entry is deleted right after it is
  // made, so a later look would find nothing.
  const medidas = new Promise<PerformanceEntryList>((pronto) => {
    new PerformanceObserver((lista) => pronto(lista.getEntries())).observe({ type: 'measure' });
  });
  const parar = metricas.medir({
    metodo: 'GET',
    endereco: 'https://backend.example/api/moedas?token=segredo',
    cliente: 'MoedaDataSource',
  });
  parar({ status: 200, tamanho: 12 });

  expect(await medidas).toMatchObject([
    {
      name: 'GET https://backend.example/api/moedas',
      detail: { cliente: 'MoedaDataSource', status: 200, tamanho: 12 },
    },
  ]);
  expect(performance.getEntriesByType('measure')).toEqual([]);
});
