/*
 * Checks how requests end when the network falls silent, breaks or refuses, and what the checks
 * around a decision make of that. A small data source sends real client calls into a stubbed
 * `fetch`, and in most tests fake timers let long waits pass at once. The first tests cover single
 * requests and `conferirAntes`; the later ones cover `enviarOuConferir` and `decidirSobre`, which
 * look at the state again after a failure. Timers and stubs are global, so they are restored after
 * each test.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { falhouNoMeio, foiRecusado, statusDaFalha } from '#/base/falhas';
import { ClienteAberto } from './ClienteAberto';
import {
  conferirAntes,
  decidirSobre,
  enviarOuConferir,
  NaoConferidoException,
  SemRespostaException,
} from './decidirSobre';
import { RemoteDataSource } from './RemoteDataSource';
import { SILENCIO } from './silencio';

/**
 * The fields are named after the HTTP methods so that a test can pick one with `moedas[metodo]`.
 * As arrow functions they keep `this` when they are handed over uncalled, as in
 * `conferirAntes(moedas.GET)`.
 */
class MoedasDataSource extends RemoteDataSource {
  protected readonly recurso = '/api/core.1/moedas';
  readonly GET = async () => this.validarResposta(await this.executarGet());
  readonly POST = async () => this.validarResposta(await this.executarPost({ body: { nome: 'Real' } }));
  readonly PATCH = async () => this.validarResposta(await this.executarPatch(7, { nome: 'Real' }));
  readonly DELETE = async () => this.validarResposta(await this.executarDelete({ path: 7 }));
}

const moedas = new MoedasDataSource(new ClienteAberto('https://x'));

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test('an answer may take as long as it likes while bytes arrive; then a silence ends it', async () => {
  vi.useFakeTimers();
  let enviar = (_: string) => {};
  // `start` runs inside the constructor, so `enviar` already writes to the stream when the loop
  // below calls it.
  const resposta = new ReadableStream({
    start: (corpo) => {
      enviar = (texto) => corpo.enqueue(new TextEncoder().encode(texto));
    },
  });
  vi.stubGlobal('fetch', async () => new Response(resposta));
  const fim = vi.fn();
  moedas.GET().catch(fim);
  // Sends one character at a time, each 1000 ms before the silence would be too long. The waits
  // add up to far more than one limit, so this passes only if each arrival starts the count again.
  for (const parte of '[1,2,3') {
    await vi.advanceTimersByTimeAsync(SILENCIO.consulta - 1000);
    enviar(parte);
  }
  await vi.advanceTimersByTimeAsync(SILENCIO.consulta - 1000);
  expect(fim).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1000);
  expect(fim).toHaveBeenCalledOnce();
});

test('a check before a decision waits while bytes arrive, however slowly, and ends after a silence', async () => {
  vi.useFakeTimers();
  let enviar = (_?: string) => {};
  const resposta = new ReadableStream({
    start: (corpo) => {
      enviar = (texto) => (texto ? corpo.enqueue(new TextEncoder().encode(texto)) : corpo.close());
    },
  });
  // The answer itself begins after 25 s, and its first byte follows at 28 s. With seven
  // characters, the check lasts 196 s in all.
  vi.stubGlobal('fetch', () => new Promise((pronto) => setTimeout(pronto, 25_000, new Response(resposta))));
  const plano = conferirAntes(moedas.GET);
  for (const parte of '[1,2,3]') {
    await vi.advanceTimersByTimeAsync(28_000);
    enviar(parte);
  }
  // Without a text, this closes the stream, which completes the body.
  enviar();
  expect((await plano).corpo).toBe('[1,2,3]');

  // Now nothing arrives at all. The failure isn't a refusal, so `conferirAntes` reports it as not
  // checked.
  vi.stubGlobal('fetch', () => new Promise(() => undefined));
  const mudo = conferirAntes(moedas.GET).catch((erro: Error) => erro.constructor);
  await vi.advanceTimersByTimeAsync(SILENCIO.conferencia);
  expect(await mudo).toBe(NaoConferidoException);
});

test.each([
  ['GET', SILENCIO.consulta, { status: 600, noMeio: true }],
  ['POST', SILENCIO.envio, { status: undefined, noMeio: false }],
  ['PATCH', SILENCIO.envio, { status: undefined, noMeio: false }],
  ['DELETE', SILENCIO.envio, { status: undefined, noMeio: false }],
] as const)(
  'a %s without an answer ends, even if the phone doesn’t report it, and isn’t a refusal',
  async (metodo, espera, esperado) => {
    vi.useFakeTimers();
    const pedir = vi.fn(() => new Promise(() => undefined));
    vi.stubGlobal('fetch', pedir);
    const falha = moedas[metodo]().catch((erro: unknown) => erro);
    // For a GET, this one wait covers both attempts.
    await vi.advanceTimersByTimeAsync(espera);
    const erro = await falha;
    expect(foiRecusado(erro)).toBe(false);
    expect({ status: statusDaFalha(erro), noMeio: falhouNoMeio(erro) }).toEqual(esperado);
    // Only a GET is sent again, since it changes nothing.
    expect(pedir).toHaveBeenCalledTimes(metodo === 'GET' ? 2 : 1);
    // A timer left over here would go on running after its request has ended.
    expect(vi.getTimerCount()).toBe(0);
  },
);

test('a GET on a dead connection is answered on another one, and the first one is ended', async () => {
  vi.useFakeTimers();
  const sinais: (AbortSignal | null | undefined)[] = [];
  // `push` gives the new length: the first call gets 1 and is never answered, the second gets 2
  // and is answered at once.
  vi.stubGlobal('fetch', (_: string, { signal }: RequestInit) =>
    sinais.push(signal) === 1 ? new Promise(() => undefined) : Promise.resolve(new Response('[]')),
  );
  const resposta = moedas.GET();
  await vi.advanceTimersByTimeAsync(SILENCIO.insistencia);
  expect((await resposta).corpo).toBe('[]');
  expect(sinais.map((sinal) => sinal?.aborted)).toEqual([true, true]);
});

// The last column is what `enviarOuConferir` ends with: undefined if the check finds the work
// done, otherwise the class of the error.
test.each([
  ['was done', async () => true, undefined],
  ['wasn’t done yet', async () => false, SemRespostaException],
  ['can’t be found out', () => new Promise<boolean>(() => undefined), SemRespostaException],
])(
  'after a request without an answer, the app looks whether its work %s, and reports no false failure',
  async (_, foiFeito, esperada) => {
    vi.useFakeTimers();
    vi.stubGlobal('fetch', () => new Promise(() => undefined));
    const fim = enviarOuConferir(moedas.POST, foiFeito).catch((erro: Error) => erro.constructor);
    // Time for the request to fall silent first, and then for the check to do the same.
    await vi.advanceTimersByTimeAsync(SILENCIO.envio + SILENCIO.conferencia);
    expect(await fim).toBe(esperada);
  },
);

// The number is how often `foiFeito` is asked. It is 3 if the request may still be in progress,
// with a pause between the looks, and 1 if it has surely ended.
test.each([
  [
    'whose connection broke is looked for again',
    () => Promise.reject(new TypeError('Network request failed')),
    3,
  ],
  ['for which a gateway has waited too long, too', async () => new Response('', { status: 504 }), 3],
  [
    'over which the back-end has failed has ended',
    async () => new Response('{"message":""}', { status: 500 }),
    1,
  ],
])('a request %s', async (_, fetch, vezes) => {
  vi.useFakeTimers();
  vi.stubGlobal('fetch', fetch);
  const foiFeito = vi.fn(async () => false);
  const fim = enviarOuConferir(moedas.POST, foiFeito).catch(() => 'falhou');
  await vi.runAllTimersAsync();
  expect(await fim).toBe('falhou');
  expect(foiFeito).toHaveBeenCalledTimes(vezes);
});

test('while a phone changes between networks, the first look may fail, too: the next one counts', async () => {
  vi.useFakeTimers();
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('Network request failed')));
  // The first look rejects and the second gives true. `conferirDepois` counts the rejection as
  // "not yet" while looks are left, so the result is undefined and not "falhou".
  const foiFeito = vi.fn(async () => true).mockRejectedValueOnce(new TypeError('Network request failed'));
  const fim = enviarOuConferir(moedas.POST, foiFeito).catch(() => 'falhou');
  await vi.runAllTimersAsync();
  expect(await fim).toBeUndefined();
});

test.each([
  ['counts as done if an earlier attempt has arrived meanwhile', true, 'feito'],
  ['fails if it wasn’t done', false, 422],
])('a refused decision %s', async (_, chegou, esperado) => {
  // The state is still "espera" at the look before sending, so the request goes out. The stub may
  // change it while it refuses with 422, as if an earlier attempt had arrived just then.
  let status = 'espera';
  vi.stubGlobal('fetch', async () => {
    if (chegou) status = 'feito';
    return new Response('{"message":"Isto não espera mais"}', { status: 422 });
  });
  const decisao = decidirSobre({
    consultar: async () => status,
    enviar: moedas.POST,
    foiFeito: (atual) => atual === 'feito',
    comoVisto: (atual) => atual === 'espera',
  });
  // If the second look finds "feito", that state is the result. Otherwise the refusal is thrown
  // again, and its status, 422, is compared.
  expect(await decisao.catch(statusDaFalha)).toBe(esperado);
});
