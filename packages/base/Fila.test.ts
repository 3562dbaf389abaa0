/*
 * Queues four operations on two ids at once and reads, from the list they push to, the order in
 * which they ran.
 */
import { expect, test } from 'vitest';
import { Filas } from './Fila';

test('an operation on several things comes before all later ones on each of them, and holds them up until it ends', async () => {
  const filas = new Filas();
  const feitos: string[] = [];
  const fazer = (nome: string) => async () => {
    await new Promise((passou) => setTimeout(passou, 10));
    feitos.push(nome);
  };
  // Pushes its name before it throws, so the list shows that the failing operation took its turn.
  const falha = async () => {
    await fazer('falha')();
    throw new Error('recusada');
  };
  const [, ambas] = await Promise.allSettled([
    filas.de(2).naVez(fazer('antes')),
    filas.naVezDeTodos([2, 1, 2], falha),
    filas.naVezDeTodos([1, 2], fazer('outra')),
    filas.de(1).naVez(fazer('depois')),
  ]);
  expect(ambas).toMatchObject({ reason: new Error('recusada') });
  expect(feitos).toEqual(['antes', 'falha', 'outra', 'depois']);
});
