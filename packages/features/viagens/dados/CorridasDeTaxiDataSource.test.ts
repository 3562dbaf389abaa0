/*
 * Checks the paging of rides, the order asked for and the lookup by ids against the test back-end.
 */
import { expect, test } from 'vitest';
import { apiDe } from '#/features/autenticacao/testes/apiDe';
import { backendDeTeste } from '../../../../backend/testes/cliente';
import { CorridasDeTaxiDataSource } from './CorridasDeTaxiDataSource';

test('rides come in pages, the latest first, or by their ids', async () => {
  const backend = await backendDeTeste();
  const corridas = new CorridasDeTaxiDataSource(await apiDe('ana', backend));
  // The first call leaves the page out, which covers the default of 1.
  const paginas = [await corridas.consultarPaginaDeCorridas(), await corridas.consultarPaginaDeCorridas(2)];
  expect(paginas.map((pagina) => [pagina.length, pagina[0]?.id])).toEqual([
    [20, 731],
    [10, 746],
  ]);
  // This has to come before the lookup by ids, which would become the last request.
  expect(backend.requests.at(-1)?.query).toMatchObject({ objetoOrdenacao: 'Data', ordem: 'decrescente' });
  expect((await corridas.consultarCorridasPorIds([731, 740])).map(({ id }) => id)).toEqual([731, 740]);
});
