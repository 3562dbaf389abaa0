/*
 * Moves an emulated device about in a real browser, and checks what a trip and a single
 * measurement report. Each test sets the permission first, since both share one browser context.
 * Afterwards the place and the permission are reset.
 */
import { afterAll, expect, test, vi } from 'vitest';
import { cdp } from 'vitest/browser';
import { AppException } from '#/base/falhas';
import { posicao } from './posicao';
import type { Posicao } from './posicao.tipos';

const aviso = { titulo: '', texto: '' };
const aparelho = cdp() as unknown as {
  send<T>(comando: string, dados?: object): Promise<T>;
};
/**
 * No speed is given, so the module must work it out from two readings.
 */
const irPara = (latitude: number, longitude: number) =>
  aparelho.send('Emulation.setGeolocationOverride', { latitude, longitude, accuracy: 7 });
const contexto = aparelho
  .send<{ targetInfo: { browserContextId: string } }>('Target.getTargetInfo')
  .then(({ targetInfo: { browserContextId } }) => ({ browserContextId }));
const permitir = async (setting: 'granted' | 'denied') =>
  aparelho.send('Browser.setPermission', {
    permission: { name: 'geolocation' },
    setting,
    ...(await contexto),
  });
const inesperado = () => expect.unreachable();

afterAll(async () => {
  await aparelho.send('Emulation.clearGeolocationOverride');
  await aparelho.send('Browser.resetPermissions', await contexto);
});

test('a trip reports its places and speeds until it is ended', async () => {
  await permitir('granted');
  await irPara(-23.55, -46.63);
  expect(await posicao.atual()).toEqual({ latitude: -23.55, longitude: -46.63, precisao: 7, velocidade: 0 });

  const percurso: Posicao[] = [];
  const parar = posicao.ouvir((ponto) => percurso.push(ponto), { aviso, aoFalhar: inesperado });
  await irPara(-23.55, -46.64);
  await vi.waitFor(() => expect(percurso).toHaveLength(1));
  // Equal timestamps would make the speed 0. After 0.1 seconds it is at most about 111 / 0.1 =
  // 1110 metres per second, below the limit of 1200.
  await new Promise((passar) => setTimeout(passar, 100));
  await irPara(-23.551, -46.64);
  await vi.waitFor(() => expect(percurso).toHaveLength(2));
  // The device moves 111 metres in at least a tenth of a second.
  expect(percurso[1]?.velocidade).toBeGreaterThan(1);
  expect(percurso[1]?.velocidade).toBeLessThan(1200);
  expect(await posicao.atual(), 'where the trip is now').toMatchObject({ latitude: -23.551 });

  // With no trip left, atual accepts no stored position any more, so it must find -23.56 and not
  // the trip's last -23.551.
  parar();
  await irPara(-23.56, -46.64);
  expect(await posicao.atual()).toMatchObject({ latitude: -23.56 });
  expect(percurso).toHaveLength(2);
});

test('a refused permission is an exception', async () => {
  await permitir('denied');
  await expect(posicao.atual()).rejects.toThrow(AppException);
  // The promise resolves with whatever aoFalhar gets; without a failure the test would run into
  // its time limit.
  const falha = await new Promise((aoFalhar) => posicao.ouvir(inesperado, { aviso, aoFalhar }));
  expect(falha).toBeInstanceOf(AppException);
});
