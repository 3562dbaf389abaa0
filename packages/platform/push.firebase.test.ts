/*
 * Checks with a mocked messaging library that overlapping calls of `trocarToken` share one
 * deletion, and that a call after its end begins another.
 */
import { expect, test, vi } from 'vitest';

const deleteToken = vi.hoisted(() => vi.fn<() => Promise<void>>());
vi.mock('@react-native-firebase/messaging', () => ({ getMessaging: () => ({}), deleteToken }));

test('a login right after a logout waits for the change of the address, and doesn’t begin another', async () => {
  const { push } = await import('./push.firebase');
  let mudou = () => {};
  // The first deletion stays pending until `mudou` is called; later ones end at once.
  deleteToken.mockReturnValueOnce(new Promise((pronto) => (mudou = pronto))).mockResolvedValue();
  const daSaida = push.trocarToken();
  const doLogin = push.trocarToken();
  mudou();
  await Promise.all([daSaida, doLogin]);
  expect(deleteToken).toHaveBeenCalledTimes(1);
  await push.trocarToken();
  expect(deleteToken).toHaveBeenCalledTimes(2);
});
