/*
 * Runs the home's search on a test device, once without a network, where results must come from
 * stored orders, and once with it, where the request that reaches the backend counts.
 */
import { expect, test, vi } from 'vitest';
import type { Ler } from '#/base/Escopo';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import { PedidoRepository } from '#/features/viagens/dados/PedidoRepository';
import { criarBuscaUniversalBloc } from './criarBuscaUniversalBloc';

/** Searches, and gives the texts of the results. */
async function procurar(ler: Ler, texto: string): Promise<readonly string[]> {
  const busca = criarBuscaUniversalBloc(ler);
  busca.enviar({ caso: 'PesquisarBuscaUniversalEvent', texto });
  // Sending an event gives nothing to wait for here, so this asks again until the search is no
  // longer running. Only then are the results complete.
  await vi.waitFor(() => expect(busca.emCurso('PesquisarBuscaUniversalEvent')).toBe(false));
  return busca.state.resultados.map(({ descricao }) => descricao);
}

test.each([
  ['their last city', 'recife', 'São Paulo – Brasília – Recife'],
  ['the word “hotel”', 'hotel', 'Hotel Coqueiral do Recife'],
  ['their locator', 'tm6ymx', 'São Paulo – Brasília – Recife'],
])('offline, trips are found by %s', async (_, texto, esperado) => {
  const { ler, mudarRede } = await aparelhoDeTeste('ana');
  // Must come before the network goes, as this puts the orders on the device.
  await ler(PedidoRepository).consultarPedidosPorIds([501, 502, 503, 504, 505]);
  mudarRede('nenhuma');
  expect(await procurar(ler, texto)).toContain(esperado);
});

test('a number is found as the app writes it, “#501”', async () => {
  const { ler, backend } = await aparelhoDeTeste('ana');
  expect(await procurar(ler, '#501')).toHaveLength(1);
  // The latest request must carry the number without its “#”.
  expect(backend.requests.at(-1)?.query['filtro']).toBe('501');
});
