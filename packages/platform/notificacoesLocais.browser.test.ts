/*
 * Tests the browser's scheduled notifications with a false `Notification` and a clock that the
 * tests move by hand. Each test starts with empty storage and a newly loaded module. Loading it
 * again plays the part of a later visit, which knows only what `localStorage` holds.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { DataHora } from '#/base/DataHora';
import type { CliqueEmNotificacao, NotificacaoLocal, NotificacoesLocais } from './notificacoesLocais.tipos';

const MINUTO = 60_000;
const DIA = 24 * 60 * MINUTO;

/**
 * Records each notification on creation, since the constructor alone already shows one in a
 * browser. Permission counts as granted.
 */
class NotificationFalsa {
  static permission = 'granted';
  static readonly mostradas: NotificationFalsa[] = [];
  onclick = () => {};
  constructor(readonly titulo: string) {
    NotificationFalsa.mostradas.push(this);
  }
  close() {}
}
const mostradas = () => NotificationFalsa.mostradas.map(({ titulo }) => titulo);

let notificacoes: NotificacoesLocais;
let visita = 0;

/** Starts the app anew. It only knows what the browser has stored. */
async function abrirApp(): Promise<void> {
  // A new number gives a new address, so the browser runs the module again instead of handing out
  // the loaded one.
  const { notificacoesLocais } = await import(
    /* @vite-ignore */ `./notificacoesLocais.web.ts?visita=${++visita}`
  );
  notificacoes = notificacoesLocais;
  // Runs the timers that are due at once, without moving the clock.
  vi.advanceTimersByTime(0);
}

// The storage and the fakes must be ready before `abrirApp`, because the module may use them as
// soon as it loads.
beforeEach(async () => {
  localStorage.removeItem('notificacoesLocais');
  NotificationFalsa.mostradas.length = 0;
  vi.stubGlobal('Notification', NotificationFalsa);
  // `Date` is faked along with the timers, so that both move together.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] });
  await abrirApp();
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const agendar = (id: number, titulo: string, emMinutos?: number) => {
  const notificacao: NotificacaoLocal = { id, titulo, corpo: '', canal: 'voo', payload: `{"id":${id}}` };
  return notificacoes.agendarNotificacaoLocal(
    notificacao,
    emMinutos === undefined ? undefined : DataHora.agora().mais({ minutos: emMinutos }),
  );
};

test('each notification is shown at its time, and the latest with the same id replaces the former', async () => {
  await agendar(-1, 'voo às 10', 30);
  await agendar(2, 'agora');
  await agendar(-1, 'voo às 9', 10);
  expect(mostradas()).toEqual(['agora']);
  expect(await notificacoes.pendentes()).toEqual([{ id: -1, titulo: 'voo às 9' }]);
  vi.advanceTimersByTime(10 * MINUTO);
  expect(mostradas()).toEqual(['agora', 'voo às 9']);
  // Passes minute 30, when the replaced "voo às 10" would have come.
  vi.advanceTimersByTime(DIA);
  expect(mostradas()).toHaveLength(2);
  expect(await notificacoes.pendentes()).toEqual([]);
});

test('a cancelled notification never comes, the others do', async () => {
  await agendar(1, 'a', 10);
  await agendar(2, 'b', 20);
  await notificacoes.cancelarNotificacao(1);
  vi.advanceTimersByTime(DIA);
  expect(mostradas()).toEqual(['b']);
});

test('a notification that is two months away waits for its time', async () => {
  // Browsers keep a timer's delay in 32 bits, about 24.8 days. Sixty days in a single `setTimeout`
  // would overflow and fire far too early.
  await agendar(1, 'a', (60 * DIA) / MINUTO);
  vi.advanceTimersByTime(59 * DIA);
  expect(mostradas()).toEqual([]);
  vi.advanceTimersByTime(DIA);
  expect(mostradas()).toEqual(['a']);
});

test('the next visit shows what is still to come or has just become due, but nothing older', async () => {
  await agendar(1, 'passada', 10);
  await agendar(2, 'há pouco', 58);
  await agendar(3, 'futura', 90);
  // Drops the timers of the former visit, as closing the page would. Otherwise the old module
  // would show its notifications too.
  vi.clearAllTimers();
  // Moves the clock without running timers. At minute 60, "passada" is 50 minutes late, "há pouco"
  // 2 minutes, and "futura" is 30 minutes away.
  vi.setSystemTime(Date.now() + 60 * MINUTO);
  await abrirApp();
  expect(mostradas()).toEqual(['há pouco']);
  vi.advanceTimersByTime(30 * MINUTO);
  expect(mostradas()).toEqual(['há pouco', 'futura']);
});

test('a tap gives back the payload', async () => {
  const toques: CliqueEmNotificacao[] = [];
  notificacoes.ouvirToques((toque) => toques.push(toque));
  await agendar(7, 'a');
  // Calls the handler that the module has put in place of the empty one.
  NotificationFalsa.mostradas[0]?.onclick();
  expect(toques).toEqual([{ payload: '{"id":7}', actionId: undefined }]);
});
