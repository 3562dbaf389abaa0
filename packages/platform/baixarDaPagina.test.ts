/*
 * Downloads from a fake `fetch` whose body the tests feed by hand, with a fixed cookie and
 * `temporarios` kept in memory. `comecar` stops at a point where two bytes are written and the
 * answer is still open. From there a test completes the body, breaks it or aborts the download,
 * and looks at what remains in the folder.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { temporarios } from './arquivos';
import { baixarDaPagina } from './baixarDaPagina';

vi.mock('@preeternal/react-native-cookie-manager', () => ({
  default: { getCookieHeader: async () => 'sessao=1' },
}));
vi.mock('./arquivos', async () => {
  const { ArquivosEmMemoria } = await import('./ArquivosEmMemoria');
  return { temporarios: new ArquivosEmMemoria() };
});

const ENDERECO = 'https://web.exemplo/recibos.zip';
const buscar = vi.fn<typeof fetch>();
let servidor: ReadableStreamDefaultController<Uint8Array>;

beforeEach(async () => {
  for (const nome of await temporarios.listar()) await temporarios.apagar(nome);
  vi.stubGlobal('fetch', buscar);
  buscar.mockImplementation(async (_, pedido) => {
    const corpo = new ReadableStream<Uint8Array>({
      start(controle) {
        servidor = controle;
      },
    });
    // A real `fetch` breaks off its body when the signal aborts; this fake one has to do so
    // itself, or the pending read would go on waiting.
    pedido?.signal?.addEventListener('abort', () => servidor.error(new Error('Interrompido')));
    return new Response(corpo, { headers: { 'content-type': 'application/zip' } });
  });
});

/** Begins a download, of which the first part arrives. */
async function comecar() {
  const fim = new AbortController();
  const arquivo = baixarDaPagina(ENDERECO, fim);
  // The download may fail before a test awaits it. This handler keeps that from counting as an
  // unhandled rejection, and the test still sees the failure through `arquivo`.
  arquivo.catch(() => undefined);
  await vi.waitFor(() => expect(buscar).toHaveBeenCalled());
  servidor.enqueue(new Uint8Array([1, 2]));
  // Two bytes in the file while the body is still open show that parts are written as they arrive.
  await vi.waitFor(async () => expect(await temporarios.tamanho('recibos.zip')).toBe(2));
  return { fim, arquivo };
}

test('a file goes to the disk as it arrives, and its cookies to no other site', async () => {
  const { arquivo } = await comecar();
  servidor.enqueue(new Uint8Array([3]));
  servidor.close();
  expect(await arquivo).toMatchObject({ nome: 'recibos.zip', tipo: 'application/zip' });
  expect(await temporarios.tamanho('recibos.zip')).toBe(3);
  expect(buscar.mock.lastCall?.[1]).toMatchObject({ headers: { cookie: 'sessao=1' }, redirect: 'error' });
});

test('a second download leaves alone the file that people are just saving', async () => {
  const { arquivo } = await comecar();
  servidor.close();
  buscar.mockResolvedValueOnce(new Response('novo'));
  const nomes = [await arquivo, await baixarDaPagina(ENDERECO, new AbortController())].map((um) => um?.nome);
  // The first file still exists, so `nomeLivre` puts the number before the extension.
  expect(nomes).toEqual(['recibos.zip', 'recibos (2).zip']);
  expect(await temporarios.tamanho('recibos.zip')).toBe(2);
});

test('a download that people leave or that breaks off leaves nothing behind', async () => {
  const deixado = await comecar();
  deixado.fim.abort();
  // Leaving is no failure: the promise resolves to nothing, whereas the broken connection below
  // rejects.
  expect(await deixado.arquivo).toBeUndefined();
  expect(await temporarios.listar()).toEqual([]);

  const partido = await comecar();
  servidor.error(new Error('Sem rede'));
  await expect(partido.arquivo).rejects.toThrow();
  // A failed download aborts its own controller, which also ends a request that may still be
  // running.
  expect(partido.fim.signal.aborted).toBe(true);
  expect(await temporarios.listar()).toEqual([]);
});
