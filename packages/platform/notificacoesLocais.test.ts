import { beforeEach, expect, test, vi } from 'vitest';
import type { CliqueEmNotificacao, NotificacoesLocais } from './notificacoesLocais.tipos';

/** Stands in for the phone, which remembers the latest tap and tells it to each new listener. */
const telefone = vi.hoisted(() => ({
  ultimo: null as object | null,
  ouvintes: new Set<() => void>(),
  // The tap is stored before the listeners run, and they get no argument: they have to fetch it
  // with `getLastNotificationResponse`.
  tocar(data: object, actionIdentifier = 'corpo') {
    this.ultimo = { actionIdentifier, notification: { request: { identifier: '1', content: { data } } } };
    for (const ouvinte of this.ouvintes) ouvinte();
  },
}));

vi.mock('expo-notifications', () => ({
  DEFAULT_ACTION_IDENTIFIER: 'corpo',
  setNotificationHandler: () => {},
  dismissNotificationAsync: async () => {},
  getLastNotificationResponse: () => telefone.ultimo,
  clearLastNotificationResponse: () => {
    telefone.ultimo = null;
  },
  addNotificationResponseReceivedListener: (ouvinte: () => void) => {
    telefone.ouvintes.add(ouvinte);
    return { remove: () => telefone.ouvintes.delete(ouvinte) };
  },
}));

let notificacoes: NotificacoesLocais;
beforeEach(async () => {
  // Names the phone's file with its ending, so that no browser variant is taken instead.
  const doTelefone = './notificacoesLocais.ts';
  ({ notificacoesLocais: notificacoes } = await import(/* @vite-ignore */ doTelefone));
});

test('each tap is reported once, also the one that opened the app, and taps on push messages are not', () => {
  const toques: CliqueEmNotificacao[] = [];
  const ouvir = () => notificacoes.ouvirToques((toque) => toques.push(toque));
  // Nobody listens yet, as when a tap starts the app.
  telefone.tocar({ payload: 'abriu' });
  const parar = ouvir();
  telefone.tocar({ payload: 'depois' }, 'verVoo');
  // Has no `payload`, which sets a push message apart from a local notification here.
  telefone.tocar({ url: 'plano/143' });
  parar();
  // The next login begins to listen.
  ouvir();
  // The second listener adds nothing, though a tap came before it. A tap on the notification
  // itself has no action, so its default identifier becomes undefined.
  expect(toques).toEqual([
    { payload: 'abriu', actionId: undefined },
    { payload: 'depois', actionId: 'verVoo' },
  ]);
});
