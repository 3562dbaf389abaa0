/*
 * Checks that dates survive being stored as a single number, by switching the process's time zone
 * between writing and reading.
 */
import { afterEach, expect, test } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { dataHoraDe, momentoDe } from './momento';

const fuso = process.env['TZ'];
afterEach(() => {
  // Assigning undefined would store the text "undefined" as the zone.
  if (fuso === undefined) delete process.env['TZ'];
  else process.env['TZ'] = fuso;
});

test.each([
  ['America/Sao_Paulo', 'America/Manaus'],
  ['Europe/Lisbon', 'America/New_York'],
  ['Asia/Kathmandu', 'Pacific/Kiritimati'],
])('a date written in %s is the same day in %s', (aqui, la) => {
  for (const texto of ['2024-03-05', '2026-07-15T23:59:59.999', '1969-12-31T00:00']) {
    process.env['TZ'] = aqui;
    const data = DataHora.ler(texto) ?? DataHora.agora();
    // For 1969 in São Paulo this is -75600000 + 0.5 - 12/128. `Math.floor` gives -75600000 again,
    // where cutting off the fraction would be a millisecond late.
    const momento = momentoDe(data);
    // This is how an earlier version reads it.
    expect(DataHora.deInstante(Math.floor(momento))).toEqual(data);
    process.env['TZ'] = la;
    expect(dataHoraDe(momento, false)).toEqual(data);
  }
});

test('dates of earlier versions, of long ago and of the far future are read on the device’s clock', () => {
  process.env['TZ'] = 'America/Sao_Paulo';
  expect(dataHoraDe(Date.UTC(2024, 2, 5, 3), false)).toEqual(DataHora.de(2024, 3, 5));
  const longe = DataHora.de(9999, 12, 31);
  expect(dataHoraDe(momentoDe(longe), false)).toEqual(longe);
  // The .5 must not be taken for a zone: `dataHoraDe` looks at `utc` before the fraction.
  const utc = DataHora.deInstante(1.5, true);
  expect(dataHoraDe(momentoDe(utc), true)).toEqual(utc);
});
