/*
 * Checks how dates are read, written, moved and converted between wall clock and instant. Cases
 * that depend on a zone set `TZ` themselves. The value found at load time is put back after a
 * test, so no zone leaks into the next.
 */
import { afterEach, expect, test } from 'vitest';
import { DataHora } from './DataHora';

const fuso = process.env['TZ'];
afterEach(() => {
  // Assigning undefined to an environment variable would store the text "undefined", so an unset
  // `TZ` has to be deleted.
  if (fuso === undefined) delete process.env['TZ'];
  else process.env['TZ'] = fuso;
});

test.each([
  ['2024-05-01', '2024-05-01T00:00:00.000'],
  ['2024-05-31 13:45:00.000', '2024-05-31T13:45:00.000'],
  ['2024-05-31T13:45', '2024-05-31T13:45:00.000'],
  ['20240531T134501,5', '2024-05-31T13:45:01.500'],
  ['2024-05-31T13:45:01.1239567', '2024-05-31T13:45:01.123'],
  ['2024-05-31T23:45:00-03:00', '2024-06-01T02:45:00.000Z'],
  ['2024-05-31T23:45:00Z', '2024-05-31T23:45:00.000Z'],
  ['0001-01-01T00:00:00', '0001-01-01T00:00:00.000'],
])('%s reads as %s', (texto, escrito) => {
  expect(DataHora.ler(texto)?.toJSON()).toBe(escrito);
});

test.each(['', 'ontem', '31/05/2024', '2024-05', '2024-05-31T', 'null'])('%j is no date', (texto) => {
  expect(DataHora.ler(texto)).toBeUndefined();
});

test.each(['America/Sao_Paulo', 'Europe/Lisbon', 'Asia/Tokyo', 'UTC'])(
  'in %s a day stays the same day, and comes back from the moment it stands for',
  (zona) => {
    process.env['TZ'] = zona;
    const meiaNoite = DataHora.ler('2024-05-01');
    expect([meiaNoite?.dia, meiaNoite?.hora]).toEqual([1, 0]);
    expect(DataHora.deInstante(meiaNoite?.instante ?? 0).igualA(meiaNoite)).toBe(true);
    // Before 1970 the milliseconds still count upwards: -500 is second 59 plus 500 ms, and
    // `instante` adds them back to -1000.
    expect(DataHora.deInstante(-500).instante).toBe(-500);
    expect(DataHora.deInstante(Date.UTC(2024, 0, 2, 3, 4, 5, 6)).instante).toBe(
      Date.UTC(2024, 0, 2, 3, 4, 5, 6),
    );
  },
);

test('late in the evening in Brazil it is still today', () => {
  process.env['TZ'] = 'America/Sao_Paulo';
  expect(DataHora.ler('2024-06-01T01:30:00Z')?.local.toJSON()).toBe('2024-05-31T22:30:00.000');
});

test('the clock moves by days over the ends of months', () => {
  // 48 - 11 = 37 hours after 10:00 on the 28th is 23:00 on the 29th, as 2024 is a leap year.
  expect(DataHora.de(2024, 2, 28, 10).mais({ dias: 2, horas: -11 }).toJSON()).toBe('2024-02-29T23:00:00.000');
});
