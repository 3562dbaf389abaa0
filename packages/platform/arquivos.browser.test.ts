/*
 * Runs the browser's files against real IndexedDB, object URLs and locks. The first tests write,
 * cut, rename and read files, with sizes on both sides of the limits past which bytes are stored
 * as blobs. The later ones check speed, addresses and the two folders, and then let a worker stand
 * in for another tab that holds a lock. The stored files outlive a test, so `documentos` is
 * emptied after each one.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { juntar } from '#/base/juntar';
import { documentos, temporarios } from './arquivos';
import { esvaziarTemporarios } from './esvaziarTemporarios';

const bytes = (texto: string) => new TextEncoder().encode(texto);
/**
 * Keeps a missing file apart from an empty one: the first gives undefined, the second an empty
 * string.
 */
const texto = async (nome: string) => {
  const leitura = await documentos.abrir(nome);
  return leitura && new TextDecoder().decode(leitura.ler(0, leitura.tamanho));
};

afterEach(async () => {
  for (const nome of await documentos.listar()) await documentos.apagar(nome);
});

test('files are written, added to, cut, renamed over others and deleted', async () => {
  expect([await texto('a'), await documentos.tamanho('a')]).toEqual([undefined, undefined]);
  await documentos.gravar('a', bytes(''));
  expect([await texto('a'), await documentos.tamanho('a')]).toEqual(['', 0]);
  for (const parte of ['um', ' dois', ' três']) await documentos.anexar('a', bytes(parte));
  await documentos.anexar('b', bytes('vizinho'));
  // The text has 12 characters but 13 bytes, since "ê" takes two in UTF-8.
  expect([await texto('a'), await documentos.tamanho('a')]).toEqual(['um dois três', 13]);

  // Each cut works on what the one before has left. The pieces have 2, 5 and 6 bytes: 99 changes
  // nothing, 7 ends between two pieces, 4 keeps two bytes of the second, and 0 leaves one empty
  // piece, so that the file still exists.
  for (const [tamanho, resto] of [
    [99, 'um dois três'],
    [7, 'um dois'],
    [4, 'um d'],
    [2, 'um'],
    [0, ''],
  ] as const) {
    await documentos.cortar('a', tamanho);
    expect(await texto('a')).toBe(resto);
  }
  await documentos.anexar('a', bytes('de novo'));
  expect([await texto('a'), await texto('b')]).toEqual(['de novo', 'vizinho']);

  await documentos.renomear('a', 'b');
  expect([await documentos.listar(), await texto('b')]).toEqual([['b'], 'de novo']);
  // The missing source is noticed before anything is deleted, so "b" must keep its content, as the
  // check below confirms.
  await expect(documentos.renomear('falta', 'b')).rejects.toThrow('falta');
  await expect(documentos.gravar('../b', bytes('x'))).rejects.toThrow('inválido');
  expect([await texto('b'), await temporarios.abrir('b')]).toEqual(['de novo', undefined]);
});

test('any part of an open file can be read at once, even after the file has changed', async () => {
  // The shifted term changes the pattern every 512 bytes. With `i * 7` alone it would repeat every
  // 256, and a read from a wrong offset could go unnoticed. The picture is long enough to be
  // stored as a blob, while its small neighbours stay plain bytes.
  const foto = Uint8Array.from({ length: 3_000_000 }, (_, i) => i * 7 + (i >> 9));
  const partes = [bytes('antes'), foto, bytes('depois')];
  for (const parte of partes) await documentos.anexar('a', parte);
  const inteira = juntar(partes);
  const leitura = await documentos.abrir('a');
  await documentos.cortar('a', 2_000_000);
  expect([leitura?.tamanho, await documentos.tamanho('a')]).toEqual([3_000_011, 2_000_000]);
  // The picture lies from 5 to 3,000,005, so these ranges cover the first piece alone, the border
  // after it, the inside of the blob and the border before the last piece.
  for (const [de, ate] of [
    [0, 5],
    [3, 900],
    [1_000_000, 1_300_000],
    [2_999_990, 3_000_011],
  ] as const) {
    expect(leitura?.ler(de, ate).join()).toBe(inteira.subarray(de, ate).join());
  }
  // The new content is read from the opening of the old one, which the cut above must not have
  // shortened. The four parts have 2,999,999, 2,999,998, 2,999,997 and 2,999,996 bytes, 11,999,990
  // together, enough to be kept as a blob.
  await documentos.gravar(
    'a',
    [1, 2, 3, 4].map((de) => leitura?.ler(de, 3_000_000) ?? foto),
  );
  await documentos.renomear('a', 'b');
  const nova = await documentos.abrir('b');
  expect(nova?.tamanho).toBe(11_999_990);
  // The range starts at the last byte of the first part and goes on with 99 bytes of the second,
  // which began at 2.
  expect(nova?.ler(2_999_998, 3_000_098).join()).toBe(
    [inteira[2_999_999], ...inteira.subarray(2, 101)].join(),
  );
  expect(await documentos.abrir('a')).toBeUndefined();
});

test('an append takes as long as its own bytes need, however large the file is', async () => {
  const cemVezes = async (nome: string) => {
    const inicio = performance.now();
    for (let i = 0; i < 100; i++) await documentos.anexar(nome, new Uint8Array(200).fill(i));
    return performance.now() - inicio;
  };
  const pequeno = await cemVezes('a');
  const lidos = (await documentos.abrir('a'))?.ler(0, 99_999);
  // Byte 200 is the first one of the second append, hence 1. The read asks for more than the file
  // has and ends at its 20,000 bytes.
  expect([lidos?.length, lidos?.[200], lidos?.at(-1)]).toEqual([20_000, 1, 99]);

  await documentos.gravar('b', new Uint8Array(30_000_000));
  expect(await cemVezes('b')).toBeLessThan(5 * pequeno + 200);
});

test('a picture keeps its address until its file changes', async () => {
  const lerUri = async (uri: string) => (await fetch(uri)).text();
  await documentos.gravar('a', bytes('antes'));
  const antes = await documentos.uri('a');
  expect([await documentos.uri('a'), await lerUri(antes)]).toEqual([antes, 'antes']);
  await documentos.gravar('a', bytes('depois'));
  expect(await lerUri(await documentos.uri('a'))).toBe('depois');
  // The write has revoked the old address, so fetching it fails instead of giving outdated bytes.
  await expect(lerUri(antes)).rejects.toThrow();
});

test('what was shared is deleted with the temporary files, and nothing else is', async () => {
  for (const pasta of [documentos, temporarios]) await pasta.gravar('recibo.jpeg', bytes('x'));
  await esvaziarTemporarios();
  expect([await documentos.listar(), await temporarios.listar()]).toEqual([['recibo.jpeg'], []]);
});

test('only one opener in all tabs gets a name, and it is free once that one lets go or ends', async () => {
  const soltar = await documentos.travar('a');
  expect(await documentos.travar('a')).toBeUndefined();
  await soltar?.();

  // A worker has locks of its own, as another tab does.
  const codigo =
    "navigator.locks.request('documentos/a', () => { postMessage(0); return new Promise(() => {}); })";
  const outraAba = new Worker(URL.createObjectURL(new Blob([codigo])));
  // The worker posts its message from inside the lock's callback, so the lock is held once this
  // resolves.
  await new Promise((tomada) => outraAba.addEventListener('message', tomada));
  expect(await documentos.travar('a')).toBeUndefined();
  outraAba.terminate();
  // The browser frees a dead worker's lock a little later, hence the polling. The attempt that
  // succeeds takes the lock itself.
  await expect.poll(() => documentos.travar('a')).toBeDefined();
});

test('where the browser gives no locks, the first tab holds them all until it ends', async () => {
  vi.spyOn(navigator, 'locks', 'get').mockReturnValue(undefined as unknown as LockManager);
  const outraAba = new Worker(
    URL.createObjectURL(
      new Blob([
        "const p = indexedDB.open('aba-unica', 7); p.onsuccess = () => postMessage((self.b = p.result, 0))",
      ]),
    ),
  );
  // The worker keeps its database connection in `self.b`, or it might be garbage collected and
  // closed, and the page would no longer be kept out.
  await new Promise((tomada) => outraAba.addEventListener('message', tomada));
  expect(await Promise.all([documentos.travar('a'), documentos.travar('b')])).toEqual([undefined, undefined]);
  outraAba.terminate();
  await expect.poll(() => documentos.travar('a')).toBeDefined();
  // Now this page is the only tab, but a name still has just one opener: "a" was taken by the poll
  // above, while "b" is free.
  expect(await documentos.travar('a')).toBeUndefined();
  expect(await documentos.travar('b')).toBeDefined();
  vi.restoreAllMocks();
});
