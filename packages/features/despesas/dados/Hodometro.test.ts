/*
 * Checks which points of a drive `Hodometro` counts, with distances along the equator that are
 * easy to work out.
 */
import { expect, test } from 'vitest';
import { PontoGps } from '#/models/quilometragem';
import { Hodometro } from './Hodometro';

/** A point on the equator, where a thousandth of a degree is 111.2 metres. */
const em = (longitude: number, velocidade?: number) => new PontoGps({ latitude: 0, longitude, velocidade });

// A skipped point doesn't become the start of the next stretch: 0.8 isn't above the limit, so
// 0.002 is measured from 0, which gives 222.4 metres.
test.each([
  ['a single point has no distance', [em(0, 10)], 0],
  ['the first point counts, however slow', [em(0), em(0.001, 10)], 0.1112],
  ['a phone that stands still adds nothing', [em(0), em(0.001, 0.8), em(0.002, 0.81)], 0.2224],
  ['jumps and points without a speed add nothing', [em(0), em(5, 83.33), em(6), em(0.001, 83.32)], 0.1112],
  ['a point that arrives twice counts once', [em(0, 10), em(0.001, 10), em(0, 10), em(0.002, 10)], 0.2224],
  ['the way back counts, too', [em(0, 10), em(0.001, 10), em(0, 11)], 0.2224],
])('%s', (_, pontos, km) => {
  expect(new Hodometro(pontos).quilometros).toBeCloseTo(km, 4);
});
