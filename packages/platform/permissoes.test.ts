/*
 * Feeds made-up answers of expo-location to the phones' module, and checks which of them count as
 * a position and which as a precise one.
 */
import type { LocationPermissionResponse } from 'expo-location';
import { expect, test, vi } from 'vitest';
import type { PermissaoService } from './permissoes.tipos';

/**
 * Vitest lifts vi.mock above the imports, so what its factory uses must be hoisted, too.
 */
const resposta = vi.hoisted(() => vi.fn<() => Promise<Partial<LocationPermissionResponse>>>());
vi.mock('expo-location', () => ({
  getForegroundPermissionsAsync: resposta,
  requestForegroundPermissionsAsync: resposta,
}));
vi.mock('expo-camera', () => ({}));
vi.mock('expo-notifications', () => ({}));
vi.mock('react-native-permissions', () => ({}));

// A fixed path would load the browser's version of this module.
const doTelefone = './permissoes.ts';
const { permissoes } = (await import(/* @vite-ignore */ doTelefone)) as { permissoes: PermissaoService };

// Each pair is for localizacao and localizacaoPrecisa. "coarse" is granted, so the first is true,
// but its accuracy fails the second. "none" would pass that check of accuracy; there, granted:
// false decides.
test.each<[string, Partial<LocationPermissionResponse>, readonly boolean[]]>([
  ['a precise position', { granted: true, android: { accuracy: 'fine' } }, [true, true]],
  ['Android’s approximate one', { granted: true, android: { accuracy: 'coarse' } }, [true, false]],
  ['the iPhone’s', { granted: true, ios: { scope: 'whenInUse', accuracy: 'reduced' } }, [true, false]],
  ['no position', { granted: false, android: { accuracy: 'none' } }, [false, false]],
])('%s: is it enough for a ride’s price, and for a drive?', async (_, permitida, esperado) => {
  resposta.mockResolvedValue(permitida);
  for (const pergunta of [permissoes.concedida, permissoes.solicitarPermissao]) {
    expect([await pergunta('localizacao'), await pergunta('localizacaoPrecisa')]).toEqual(esperado);
  }
});
