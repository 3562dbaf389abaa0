/*
 * Runs the browser's reports against a replaced `fetch`, which records each request in `pedidos`
 * and answers with what `responder` returns at that moment. The tests cover the masking of
 * secrets, a back-end that refuses reports, and the queue while sending fails.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Relatorios } from './relatorios.tipos';

const pedidos: { readonly url: string; readonly corpo: Record<string, unknown> }[] = [];
let responder: () => Response;
let relatorios: Relatorios;
/**
 * Goes into the query of the import: modules are cached by their URL, so a new number gives an
 * empty queue and a fresh `recebidos`.
 */
let execucao = 0;

beforeEach(async () => {
  pedidos.length = 0;
  responder = () => new Response(null, { status: 204 });
  vi.spyOn(console, 'error').mockReturnValue();
  vi.stubGlobal('fetch', async (url: string, { body }: { body: string }) => {
    pedidos.push({ url, corpo: JSON.parse(body) });
    return responder();
  });
  // Each test starts the module anew.
  ({ relatorios } = await import(/* @vite-ignore */ `./relatorios.web.ts?execucao=${++execucao}`));
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

const relatar = (texto: string) => relatorios.registrarErro(new TypeError(texto), { fatal: false });
const textos = () => pedidos.map(({ corpo }) => corpo['texto']);
/**
 * `registrarErro` doesn't hand out the promise of the sending, so the tests give it 5 ms to
 * finish.
 */
const passar = () => new Promise((pronto) => setTimeout(pronto, 5));

test('no secret leaves the device, wherever in the report it stands', async () => {
  relatorios.identificarUsuario('licenciado:121; usuario: 7; senha: segredo1');
  relatorios.definirChave('area', 'https://backend.example/login?token=segredo2');
  relatorios.registrarLinha('{"novaSenha":"segredo3","acao":"login"}');
  relatorios.registrarErro(new Error('recusado {"password":"segredo4","usuario":"ana"}'), {
    motivo: 'login',
    fatal: true,
  });
  await passar();

  expect(pedidos).toMatchObject([
    {
      url: expect.stringMatching(/\/relatorios$/),
      corpo: {
        texto: 'Error: recusado {"password":***,"usuario":"ana"}',
        pilha: expect.stringContaining('relatorios.browser.test'),
        motivo: 'login',
        fatal: true,
        usuario: expect.stringContaining('licenciado:121'),
        linhas: ['{"novaSenha":***,"acao":"login"}'],
      },
    },
  ]);
  // The match above leaves out `chaves`. This also covers the token in the address stored there.
  expect(JSON.stringify(pedidos)).not.toContain('segredo');
});

test('a back-end that takes no reports is asked once', async () => {
  responder = () => new Response(null, { status: 404 });
  relatar('a');
  relatar('b');
  await passar();
  relatar('c');
  relatorios.enviarPendentes();
  await passar();
  // The 404 for a empties the queue, in which b was already waiting. After that c isn't even
  // queued.
  expect(textos()).toEqual(['TypeError: a']);
});

test.each([
  [
    'there is no connection',
    () => {
      throw new TypeError('Failed to fetch');
    },
  ],
  ['the back-end is out of order', () => new Response(null, { status: 503 })],
])('while %s reports wait, and each arrives once', async (_, falhar) => {
  responder = falhar;
  relatar('a');
  await passar();
  relatar('b');
  await passar();
  // The queue keeps its order: the second attempt begins with a again and stops there, so b isn't
  // tried yet.
  expect(textos()).toEqual(['TypeError: a', 'TypeError: a']);

  pedidos.length = 0;
  responder = () => new Response(null, { status: 204 });
  relatorios.enviarPendentes();
  // This call finds `enviando` set and returns. Otherwise a would go out twice.
  relatorios.enviarPendentes();
  await passar();
  expect(textos()).toEqual(['TypeError: a', 'TypeError: b']);
});
