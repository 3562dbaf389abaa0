import { expect, test, vi } from 'vitest';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import { PedidoRepository } from '#/features/viagens/dados/PedidoRepository';
import { criarBuscaUniversalBloc } from './criarBuscaUniversalBloc';

test.each([
  ['their last city', 'recife', 'São Paulo – Brasília – Recife'],
  ['the word “hotel”', 'hotel', 'Hotel Coqueiral do Recife'],
  ['their locator', 'tm6ymx', 'São Paulo – Brasília – Recife'],
])('offline, trips are found by %s', async (_, texto, esperado) => {
  const { ler, mudarRede } = await aparelhoDeTeste('ana');
  await ler(PedidoRepository).consultarPedidosPorIds([501, 502, 503, 504, 505]);
  mudarRede('nenhuma');
  const busca = criarBuscaUniversalBloc(ler);
  busca.enviar({ caso: 'PesquisarBuscaUniversalEvent', texto });
  await vi.waitFor(() => expect(busca.emCurso('PesquisarBuscaUniversalEvent')).toBe(false));
  expect(busca.state.resultados.map(({ descricao }) => descricao)).toContain(esperado);
});
