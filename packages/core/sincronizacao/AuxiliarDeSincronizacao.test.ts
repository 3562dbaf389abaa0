/*
 * Checks when a list counts as freshly fetched, on a clock that is moved by hand, and how a run of
 * steps ends: by itself, by a stop or by a failure.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { AuxiliarDeSincronizacao } from './AuxiliarDeSincronizacao';

const auxiliar = new AuxiliarDeSincronizacao();
afterEach(() => void vi.useRealTimers());

test.each([
  [4.9, undefined, true],
  [5, undefined, false],
  [299.9, 300, true],
  [300, 300, false],
  // The clock was set back.
  [-3600, undefined, false],
])('after %s s, when asked for %s', (passados, intervalo, esperado) => {
  vi.useFakeTimers();
  const ultimaVez = DataHora.agora();
  // Whole seconds are compared: 4.9 s counts as 4, below the default of 5, and 299.9 s as 299.
  vi.setSystemTime(Date.now() + passados * 1000);
  expect(auxiliar.consultadoHaMenosDe(ultimaVez, intervalo)).toBe(esperado);
  expect(auxiliar.consultadoHaMenosDe(undefined, intervalo)).toBe(false);
});

test('steps run in order until somebody says stop, or one fails', async () => {
  const feitos: number[] = [];
  const passo = (numero: number) => async () => {
    await Promise.resolve();
    if (numero === 4) throw new Error('x');
    feitos.push(numero);
  };
  const sincronizar = (deveParar: () => boolean, ...numeros: number[]) =>
    auxiliar.executarPassosSincronizacao(deveParar, numeros.map(passo));
  expect(await sincronizar(() => false, 1, 2)).toBe(false);
  // Two numbers are noted by now, so 3 still runs and makes the length 3; the check before 5 then
  // stops.
  expect(await sincronizar(() => feitos.length === 3, 3, 5)).toBe(true);
  await expect(sincronizar(() => false, 4, 5)).rejects.toThrow('x');
  expect(feitos).toEqual([1, 2, 3]);
});
