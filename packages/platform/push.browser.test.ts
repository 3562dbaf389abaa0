/*
 * Plays the server of a browser's message stream, and checks the token, the delivery of messages
 * and the reconnecting. Before each test, fakes replace EventSource and setTimeout, and then a
 * fresh copy of the module is loaded. The tests find its streams in FluxoFalso.abertos and call
 * their handlers, as a browser would. One test uses the real EventSource, because it needs a
 * genuine failure.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { MensagemRemota, Push } from './push.tipos';

const EventSourceDoNavegador = EventSource;

/** A stream of messages that the test controls. */
class FluxoFalso {
  static readonly CLOSED = 2;
  static readonly abertos: FluxoFalso[] = [];
  /**
   * Stays 0 until close() is called, even after onopen, so 0 means "not closed" in these tests.
   */
  readyState = 0;
  onopen = () => {};
  onerror = () => {};
  onmessage = (_: { data: string }) => {};
  constructor(readonly endereco: string) {
    FluxoFalso.abertos.push(this);
  }
  close() {
    this.readyState = FluxoFalso.CLOSED;
  }
}

let push: Push;
/**
 * Never reset: a repeated query would bring back the cached module with its old state.
 */
let execucao = 0;

beforeEach(async () => {
  FluxoFalso.abertos.length = 0;
  vi.stubGlobal('EventSource', FluxoFalso);
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  // Each test starts the module anew.
  ({ push } = await import(/* @vite-ignore */ `./push.web.ts?execucao=${++execucao}`));
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

test('the token stays the same, and its stream is opened once', async () => {
  const token = await push.token();
  // This copy shares no variables with the first, as after a reload, so the token must be kept
  // outside the module.
  const outra: { push: Push } = await import(/* @vite-ignore */ `./push.web.ts?execucao=${++execucao}`);
  expect(await outra.push.token()).toBe(token);

  await push.iniciar();
  await push.iniciar();
  expect(FluxoFalso.abertos.map(({ endereco }) => endereco)).toEqual([
    expect.stringMatching(new RegExp(`/push/${token}$`)),
  ]);
});

test('a device with a new address hears nothing that is sent to the old one', async () => {
  const antigo = await push.token();
  await push.iniciar();
  await push.trocarToken();
  await push.iniciar();
  const [primeiro, segundo] = FluxoFalso.abertos;
  expect(primeiro?.readyState).toBe(FluxoFalso.CLOSED);
  expect(segundo?.endereco).toMatch(new RegExp(`/push/${await push.token()}$`));
  expect(await push.token()).not.toBe(antigo);
});

test('messages reach the listeners, or the background handler while the page is hidden', async () => {
  const naTela: MensagemRemota[] = [];
  const emSegundoPlano: MensagemRemota[] = [];
  const parar = push.ouvirMensagens((mensagem) => naTela.push(mensagem));
  push.tratarEmSegundoPlano(async (mensagem) => void emSegundoPlano.push(mensagem));
  await push.iniciar();
  const receber = (mensagem: object) => FluxoFalso.abertos[0]?.onmessage({ data: JSON.stringify(mensagem) });

  receber({ messageId: '1' });
  const escondida = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  receber({ messageId: '2', data: { url: 'plano/143' } });
  escondida.mockReturnValue(false);
  parar();
  receber({ messageId: '3' });

  expect(naTela).toEqual([{ messageId: '1', data: {} }]);
  expect(emSegundoPlano).toEqual([{ messageId: '2', data: { url: 'plano/143' } }]);
});

test('a back-end that sends no push messages is asked once', async () => {
  let tentativas = 0;
  await new Promise((falhou) => {
    vi.stubGlobal(
      'EventSource',
      class extends EventSourceDoNavegador {
        constructor() {
          super('/um-endereco-que-nao-existe');
          tentativas++;
          // Wait until the app has handled the failure.
          this.addEventListener('error', () => requestAnimationFrame(falhou));
        }
      },
    );
    void push.iniciar();
  });
  // A planned retry would come due within this hour and raise the count to 2.
  vi.advanceTimersByTime(3_600_000);
  expect(tentativas).toBe(1);
});

test('a lost connection is tried again, at growing intervals, until it is back', async () => {
  await push.iniciar();
  const cair = () => FluxoFalso.abertos.at(-1)?.onerror();
  const tentativasEm = (ms: number) => {
    const antes = FluxoFalso.abertos.length;
    // Goes second by second, so that each new stream fails soon and the next retry can be planned.
    for (let passado = 0; passado < ms; passado += 1000) {
      vi.advanceTimersByTime(1000);
      if (FluxoFalso.abertos.at(-1)?.readyState === 0) cair();
    }
    return FluxoFalso.abertos.length - antes;
  };
  cair();
  expect(tentativasEm(10_000)).toBe(2);
  // Fewer than 70 tries in 3600 seconds means more than 51 seconds between them on average.
  expect(tentativasEm(3_600_000)).toBeLessThan(70);

  vi.advanceTimersByTime(60_000);
  FluxoFalso.abertos.at(-1)?.onopen();
  cair();
  expect(tentativasEm(10_000)).toBe(2);
  // Calling onerror leaves the fake's readyState alone, so the module itself must have closed each
  // failed stream.
  expect(FluxoFalso.abertos.filter(({ readyState }) => readyState === 0)).toEqual([]);
});
