/*
 * Compares results with great-circle distances on a sphere.
 */
import { expect, test } from 'vitest';
import { distanciaEmMetros } from './distanciaEmMetros';

const em = (latitude: number, longitude: number) => ({ latitude, longitude });

// One degree is 6,371,009 × π / 180 ≈ 111,195 m; at 60° south the cosine halves it.
test.each([
  ['the same place', em(-23.55, -46.63), em(-23.55, -46.63), 0],
  ['a degree to the north', em(0, 0), em(1, 0), 111_195],
  ['a degree to the east, far in the south', em(-60, 0), em(-60, 1), 55_597],
  ['over the date line', em(0, 179.5), em(0, -179.5), 111_195],
  ['to the other side of the earth', em(0, 0), em(0, 180), 20_015_115],
])('%s', (_, a, b, metros) => {
  // The precision -1 allows a difference of less than 5 metres.
  expect(Math.round(distanciaEmMetros(a, b))).toBeCloseTo(metros, -1);
});
