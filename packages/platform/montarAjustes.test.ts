/*
 * Checks how the address of the maps follows from the back-end and an optional setting.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { montarAjustes } from './montarAjustes';

afterEach(() => vi.unstubAllEnvs());

// "localhost.example" must not count as the local machine, and a setting wins over the local
// back-end, losing its final slash.
test.each([
  ['http://localhost:8080', '', 'http://127.0.0.1:8080'],
  ['https://travel.example', '', 'https://maps.googleapis.com'],
  ['https://localhost.example', '', 'https://maps.googleapis.com'],
  ['http://localhost:8080', 'https://maps.example/', 'https://maps.example'],
])('with the back-end at %s and the setting "%s" the maps are at %s', (backend, dado, endereco) => {
  vi.stubEnv('EXPO_PUBLIC_MAPS', dado);
  expect(montarAjustes(backend).enderecoDosMapas).toBe(endereco);
});
