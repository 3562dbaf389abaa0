/*
 * Checks how the browser build is served beside the API, using a small build that `pastaComApp`
 * writes into a temporary folder and removes after the test.
 */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { backendDeTeste, Cliente } from '../testes/cliente';

/**
 * The 32 hexadecimal digits are what marks a file as one that never changes.
 */
const RESUMO = '49a39a6c985e7f35bb199dd2d2502804';

function pastaComApp(): string {
  const pasta = mkdtempSync(join(tmpdir(), 'app-'));
  onTestFinished(() => rmSync(pasta, { recursive: true }));
  mkdirSync(join(pasta, 'web/_expo'), { recursive: true });
  // Lies beside the served folder, not in it, so no address may reach it.
  writeFileSync(join(pasta, 'segredo.txt'), 'segredo');
  writeFileSync(join(pasta, 'web/index.html'), '<p>Quelvar</p>');
  // Six characters, 1,000 times: the 6,000 expected below, and enough to be compressed.
  writeFileSync(join(pasta, `web/_expo/main-${RESUMO}.js`), 'app();'.repeat(1000));
  return join(pasta, 'web');
}

test('the browser build is served beside the API, and browsers keep files as long as they are valid', async () => {
  const cliente = new Cliente(await backendDeTeste({ app: pastaComApp() }));
  const html = { accept: 'text/html,*/*' };
  const inicio = await cliente.enviar('GET', '/', undefined, html);
  expect([inicio.texto, inicio.headers.get('cache-control')]).toEqual(['<p>Quelvar</p>', 'no-cache']);

  const codigo = await cliente.get(`/_expo/main-${RESUMO}.js`);
  expect(codigo.texto).toHaveLength(6000);
  expect(codigo.headers.get('cache-control')).toContain('immutable');
  expect(codigo.headers.get('content-encoding')).toBe('gzip');

  // An unknown address gets the first page only if the request accepts HTML and isn't under
  // `/api`. A missing script must stay a 404.
  expect((await cliente.enviar('GET', '/planos/131', undefined, html)).texto).toBe('<p>Quelvar</p>');
  expect((await cliente.enviar('GET', '/api/core.1/nada', undefined, html)).status).toBe(404);
  expect((await cliente.get('/_expo/outro.js')).status).toBe(404);
  // Encoded slashes, dots and backslashes that would lead out of the folder if they were followed
  // after decoding.
  for (const fora of ['/..%2fsegredo.txt', '/%2e%2e/segredo.txt', '/_expo/..%5c..%5csegredo.txt']) {
    expect((await cliente.get(fora)).texto).not.toContain('segredo');
  }
});

test('without a build, the first page says so', async () => {
  const { status, texto } = await new Cliente(await backendDeTeste({ app: '/nenhuma' })).get('/');
  expect(status).toBe(503);
  expect(texto).toContain('ainda não foi compilado');
});
