/*
 * Sends a body of 3,000,000 bytes from a real browser to the address of the test page itself. One
 * test follows the progress up to the answer, the other gives the upload up through its signal.
 */
import { expect, test, vi } from 'vitest';
import type { Pedido } from './ClienteHttp';
import { enviarComProgresso } from './enviarComProgresso';

const pedido: Pedido = { method: 'POST', headers: {}, body: new Uint8Array(3_000_000) };

test('an upload reports its progress up to the end, and gives the answer', async () => {
  const partes: number[] = [];
  const aoMover = vi.fn();
  const aoProgredir = (parte: number) => partes.push(parte);
  const resposta = await enviarComProgresso(location.href, { ...pedido, aoProgredir }, aoMover);
  // `aoMover` runs on upload events without a known total and on download events too, so it may be
  // called more often than `aoProgredir`.
  expect(aoMover.mock.calls.length).toBeGreaterThanOrEqual(partes.length);
  expect(partes.at(-1)).toBe(1);
  expect(partes).toEqual(partes.toSorted((a, b) => a - b));
  expect(resposta.status).toBeGreaterThanOrEqual(200);
  expect(resposta.headers.get('Date')).toBeTruthy();
});

test('an upload ends if nobody needs it any more', async () => {
  const desistencia = new AbortController();
  const envio = enviarComProgresso(location.href, { ...pedido, signal: desistencia.signal }, () => undefined);
  // Whether this comes before or after the request is sent, the message is the same: `enviar`
  // looks at the signal first and listens to it afterwards.
  desistencia.abort();
  await expect(envio).rejects.toThrow('Envio interrompido');
});
