/*
 * Runs the weather bloc against a test device with a backend and a network that can be switched.
 * Each test opens the page through the same helper, which starts the bloc and waits until its
 * loading events are done, so that the state can be read at once. Opening twice on one device is
 * how the tests tell stored data from fetched data.
 */
import { expect, test, vi } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { PrevisaoDoTempoStore } from '#/core/store/caixas';
import { ClimaRepository } from '#/features/assistente_de_viagem/dados/ClimaRepository';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import { ClimaBloc } from './ClimaBloc';

/**
 * The defaults give an origin that has forecasts, and a user with tips. A test passes other values
 * to take one of these away.
 */
async function preparar(cidadeOrigem = 'São Paulo', usaDicas = true) {
  const aparelho = await aparelhoDeTeste('ana');
  const { ler } = aparelho;
  const viagem = { cidadeOrigem, cidadeDestino: 'Curitiba', dataDoVoo: DataHora.agora().mais({ dias: 1 }) };
  /** Opens the page anew. */
  const abrir = async () => {
    const bloc = new ClimaBloc(ler(ClimaRepository), ler(ConnectivityService), viagem, usaDicas);
    bloc.enviar({ caso: 'IniciarClimaEvent' });
    await quieto(bloc);
    return bloc;
  };
  return { ...aparelho, abrir };
}

/**
 * Polls until none of the four loading events is running, and fails after four seconds. Starting
 * the bloc sends further events, so waiting for the first one alone would be too early.
 */
const quieto = (bloc: ClimaBloc) =>
  vi.waitFor(
    () =>
      expect(
        bloc.emCurso(
          'IniciarClimaEvent',
          'AtualizarPrevisoesDaOrigemEvent',
          'AtualizarPrevisoesDoDestinoEvent',
          'CarregarDicasDoTempoEvent',
        ),
      ).toBe(false),
    4000,
  );

test('both cities and the tips are there offline, too, and are fetched anew once there is a connection', async () => {
  const { abrir, mudarRede, backend, ler } = await preparar();
  const primeira = await abrir();
  expect(primeira.state).toMatchObject({ dicas: expect.arrayContaining([expect.any(String)]) });
  const antes = primeira.state;
  // Leaves the second bloc as the only one listening to the network, which the count of requests
  // further down relies on.
  primeira.fechar();

  mudarRede('nenhuma');
  const pedidos = backend.requests.length;
  const bloc = await abrir();
  const { previsoesOrigem, previsoesDestino, dicas } = bloc.state;
  expect([previsoesOrigem.length, previsoesDestino.length, dicas]).toEqual([120, 120, antes.dicas]);
  expect(backend.requests).toHaveLength(pedidos);
  mudarRede('wifi');
  await quieto(bloc);
  // Three more requests: one for each city and one for the tips.
  expect(backend.requests).toHaveLength(pedidos + 3);
  expect(await ler(PrevisaoDoTempoStore).fetchAll()).toHaveLength(240);
});

test('the page shows the city that has forecasts, until people choose the other', async () => {
  const { abrir, backend } = await preparar('Natal', false);
  const bloc = await abrir();
  expect(bloc.state.mostrarOrigem).toBe(false);
  bloc.enviar({ caso: 'AlternarCidadeDoClimaEvent' });
  expect(bloc.state.mostrarOrigem).toBe(true);
  expect(backend.requests.some(({ path }) => path.endsWith('DicasTempo'))).toBe(false);
});

test('if a request fails, the former forecasts stay', async () => {
  const { abrir, backend } = await preparar();
  (await abrir()).fechar();
  backend.fail('GET /api/core.1/expense/climas/*', { status: 500 }, 3);
  const { state } = await abrir();
  // These 120 come from what the first opening stored, as the second one got nothing from the
  // server.
  expect(state.previsoesOrigem).toHaveLength(120);
  expect(state.dicas).not.toEqual([]);
  expect(state.falhou).toBe(true);
});
