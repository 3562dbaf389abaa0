/*
 * Checks the arithmetic of zooming and moving, with and without a picture larger than its frame.
 */
import { expect, test } from 'vitest';
import { ampliar, INTEIRA, type Posicao } from './ampliacao';

const quadro = { width: 300, height: 200 };
const dedo = { x: 100, y: 50 };
const perto: Posicao = { x: -200, y: -100, escala: 3 };

// In the first case x is 100 - 100 * 3 = -200 and y is 50 - 50 * 3 = -100.
test.each([
  ['a double tap enlarges a picture around the finger', INTEIRA, 3, dedo, dedo, perto],
  ['one finger moves the picture', perto, 3, dedo, { x: 90, y: 80 }, { x: -210, y: -70, escala: 3 }],
  ['the picture always fills its frame', perto, 3, dedo, { x: 900, y: -900 }, { x: 0, y: -400, escala: 3 }],
  ['the picture never gets smaller than its frame', perto, 0.5, dedo, dedo, { x: 0, y: 0, escala: 1 }],
])('%s', (_, posicao, escala, de, para, nova) => {
  const { x, y, escala: final } = ampliar(posicao, escala, de, para, quadro);
  // Adding 0 turns -0 into 0, which toEqual tells apart.
  expect([x + 0, y + 0, final]).toEqual([nova.x, nova.y, nova.escala]);
});

// Here x may go down to 300 - 400 = -100, while equal heights hold y at 0.
test('a picture that is larger than its frame can be moved as far as its own edges', () => {
  const mover = (x: number, y: number) =>
    ampliar({ x: -50, y: 0, escala: 1 }, 1, dedo, { x: 100 + x, y: 50 + y }, quadro, {
      width: 400,
      height: 200,
    });
  expect(mover(-20, 30)).toEqual({ x: -70, y: 0, escala: 1 });
  expect(mover(-900, -30)).toEqual({ x: -100, y: 0, escala: 1 });
});
