/*
 * Tests the browser's links with real tabs and the real address of the test page. Spying on
 * `window.open` lets the calls through and records the tabs, so that a test can act as the opened
 * page and each tab is closed afterwards.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { links } from './links';

/**
 * The link holds "%2B", "=" and "&" of its own, so decoding it once too often or cutting it at "&"
 * would fail the tests.
 */
const LINK = 'app://app/login/sso?token=a%2Bb==&idUsuario=7';
const noEndereco = `link=${encodeURIComponent(LINK)}`;

const abertas = vi.spyOn(window, 'open');
const ultimaAba = (): Window => abertas.mock.lastCall && abertas.mock.results.at(-1)?.value;
afterEach(() => {
  for (const { value } of abertas.mock.results) value?.close();
  abertas.mockClear();
});

test('a page that the app opened hands a link back to it', async () => {
  const recebidos: string[] = [];
  const parar = links.ouvir((link) => recebidos.push(link));
  expect(await links.abrirUrlExterna(`${location.origin}/vazia`)).toBe(true);
  ultimaAba().opener.location.hash = noEndereco;
  await expect.poll(() => recebidos).toEqual([LINK]);
  expect(location.hash).toBe('');
  parar();
});

test('the link that launched the app is known as long as it runs, but deleted from the address', async () => {
  history.replaceState(null, '', `#${noEndereco}`);
  // The query makes the browser load the module anew, so its start code runs while the link is in
  // the address.
  const modulo = './links.web.ts?lancamento';
  const lancados: typeof links = (await import(/* @vite-ignore */ modulo)).links;
  expect([await lancados.lerLinkInicial(), await lancados.lerLinkInicial(), location.hash]).toEqual([
    LINK,
    LINK,
    '',
  ]);
  // The copy imported at the top started without a link, and keeps that answer.
  expect(await links.lerLinkInicial()).toBeUndefined();
});

test('strangers can neither steer the app nor run in it', async () => {
  expect(await links.abrirUrlExterna('http://outro.invalid/')).toBe(true);
  expect(ultimaAba().opener).toBeNull();
  abertas.mockClear();
  for (const endereco of ['javascript:alert(1)', 'mapas://lugar', 'nada']) {
    expect([await links.podeAbrirUrl(endereco), await links.abrirUrlExterna(endereco)]).toEqual([
      false,
      false,
    ]);
  }
  expect(abertas).not.toHaveBeenCalled();
});
