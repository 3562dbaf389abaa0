/*
 * Checks how `DirecoesBloc` gets from an address to a position, with the real repository on a test
 * device and a faked user position. `preparar` returns `ir`, which sends one event, waits until
 * its handling has ended and gives the state reached. Calling `ir` repeatedly on the same bloc
 * therefore plays through failed attempts and a retry.
 */
import { expect, test, vi } from 'vitest';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { QuelvarGoRepository } from '#/features/assistente_de_viagem/dados/QuelvarGoRepository';
import { aparelhoComMapas } from '#/features/assistente_de_viagem/testes/aparelhoComMapas';
import type { Lugar } from '#/models/corridas';
import { DirecoesBloc } from './DirecoesBloc';

const MAPAS = 'GET /maps/api/directions/json';
const aqui = { latitude: -23.5614, longitude: -46.6559, precisao: 5, velocidade: 0 };
const hotel = { endereco: 'Avenida do Coqueiral, 1500 - Boa Viagem' };

async function preparar(destino: Lugar) {
  const aparelho = await aparelhoComMapas();
  const { ler } = aparelho;
  // A spy, so that a test can also prove that the position was never asked for.
  const posicao = { atual: vi.fn(async () => aqui) };
  const bloc = new DirecoesBloc(ler(QuelvarGoRepository), ler(ConnectivityService), posicao, destino);
  const ir = async () => {
    bloc.enviar({ caso: 'IrAgoraEvent' });
    await vi.waitFor(() => expect(bloc.emCurso('IrAgoraEvent')).toBe(false));
    return bloc.state;
  };
  return { ...aparelho, posicao, ir };
}

test('a hotel’s position is found by its address, also at a second attempt', async () => {
  const { backend, mudarRede, ir } = await preparar(hotel);
  mudarRede('nenhuma');
  expect((await ir()).caso).toBe('RotaSemConexao');
  mudarRede('wifi');
  // This answer serves one request only, so the next `ir` gets the back-end's normal route.
  backend.fail(MAPAS, { status: 200, body: { status: 'ZERO_RESULTS', routes: [] } });
  expect((await ir()).caso).toBe('RotaFalha');
  // With 0 digits, `closeTo` accepts a difference below 0.5, here latitudes between -8.6 and -7.6.
  expect(await ir()).toMatchObject({
    caso: 'RotaCarregada',
    destino: { ...hotel, ponto: { latitude: expect.closeTo(-8.1, 0) } },
  });
});

test('a place with a known position is ready at once, offline and without the user’s position', async () => {
  const ponto = { latitude: -23.4356, longitude: -46.4731 };
  const { mudarRede, posicao, ir } = await preparar({ endereco: 'Aeroporto', ponto });
  mudarRede('nenhuma');
  expect(await ir()).toMatchObject({ caso: 'RotaCarregada', destino: { ponto } });
  expect(posicao.atual).not.toHaveBeenCalled();
});
