/*
 * Pins down the exact texts that amounts, dates and durations become, mostly with tables of inputs
 * and expected strings. A property test adds random whole cents, which no table could cover. The
 * time zone and the app's language are state shared between the tests, so whatever a test changes
 * there is put back after it.
 */
import fc from 'fast-check';
import { afterEach, expect, onTestFinished, test } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { usarIdioma } from '#/core/i18n/traducoes';
import {
  capitalizar,
  formatarData,
  formatarDataHora,
  formatarDataLonga,
  formatarDiasDepois,
  formatarDuracao,
  formatarHora,
  formatarNumero,
  formatarValorComMoeda,
} from './formatadores';

const fuso = process.env['TZ'];
afterEach(() => {
  // Assigning undefined to an entry of process.env would store the text "undefined", so a variable
  // that was not set has to be deleted.
  if (fuso === undefined) delete process.env['TZ'];
  else process.env['TZ'] = fuso;
});

// Rounding goes by the written decimals: 1.005 has "005", whose third digit lifts 100 cents to
// 101. The sign goes by the rounded cents: -0.004 leaves none and loses its minus, -0.005 leaves
// one and keeps it.
test.each([
  [0, 'BRL', 'R$ 0,00'],
  [1234.5, 'BRL', 'R$ 1.234,50'],
  [-1234.5, 'USD', '-U$ 1.234,50'],
  [1234567.891, 'EUR', '€ 1.234.567,89'],
  [10, '', '10,00'],
  [-10, '', '-10,00'],
  [500_000, 'AOA', 'AOA 500.000,00'],
  [-10, 'CRC', '-CRC 10,00'],
  [10, 'constructor', 'constructor 10,00'],
  [1.005, 'BRL', 'R$ 1,01'],
  [1.045, 'BRL', 'R$ 1,05'],
  [8.345, 'BRL', 'R$ 8,35'],
  [0.1 + 0.2, 'BRL', 'R$ 0,30'],
  [999.995, 'BRL', 'R$ 1.000,00'],
  [-0.004, 'BRL', 'R$ 0,00'],
  [-0.005, 'BRL', '-R$ 0,01'],
  [-0, 'BRL', 'R$ 0,00'],
  [1e-7, 'BRL', 'R$ 0,00'],
  [9_999_999_999.99, 'BRL', 'R$ 9.999.999.999,99'],
  [123_456_789_012_345.67, 'BRL', 'R$ 123.456.789.012.345,67'],
  [1e21, 'BRL', 'R$ 1.000.000.000.000.000.000.000,00'],
  [Number.POSITIVE_INFINITY, 'BRL', 'R$ ∞'],
  [Number.NaN, 'BRL', 'R$ NaN'],
])('%s in %j reads %j', (valor, moeda, texto) => {
  // Replaces just the first space, the one after the currency. The tables can thus be written with
  // ordinary spaces.
  expect(formatarValorComMoeda(valor, moeda)).toBe(texto.replace(' ', '\u00a0'));
});

test('an amount without a currency still begins with the no-break space that callers expect', () => {
  expect(formatarNumero(1234.5)).toBe('\u00a01.234,50');
});

test('every number of cents is written exactly', () => {
  fc.assert(
    fc.property(fc.integer({ min: 0, max: 999_999_999_999 }), (centavos) => {
      const digitos = formatarNumero(centavos / 100).replace(/\D/g, '');
      expect(Number(digitos)).toBe(centavos);
    }),
  );
});

test('dates and times are padded, and stay on their day', () => {
  const data = DataHora.de(2024, 3, 5, 9, 7);
  expect([formatarData(data), formatarHora(data)]).toEqual(['05/03/2024', '09:07']);
  expect(formatarDataHora(data)).toBe('05/03/2024 - 09:07');
});

test.each([
  ['on the same day', 23, ''],
  ['after midnight', 24, '+1'],
  ['two nights later', 49, '+2'],
  ['across the date line, on the day before', -1, '−1'],
])('a flight that lands %s', (_, hora, texto) => {
  const dia = DataHora.de(2024, 3, 1);
  // Calendar days count, not hours passed: from 00:05 to 00:00 of the next day is less than 24
  // hours, yet gives "+1".
  expect(formatarDiasDepois(dia.mais({ minutos: 5 }), dia.mais({ horas: hora }))).toBe(texto);
});

test('late in the evening in Brazil the long date is still that of today', () => {
  process.env['TZ'] = 'America/Sao_Paulo';
  expect(formatarDataLonga(DataHora.de(2024, 3, 5, 23, 30))).toBe('5 de março de 2024');
  // 02:30 UTC on 6 March is 23:30 on 5 March in São Paulo, so reading the day in UTC would give
  // the 6th.
  expect(formatarDataLonga(DataHora.deInstante(Date.UTC(2024, 2, 6, 2, 30), true))).toBe(
    '5 de março de 2024',
  );
});

test.each([
  ['en-gb', '5 March 2024'],
  ['es-es', '5 de marzo de 2024'],
] as const)('in %s the long date reads %s', (idioma, texto) => {
  usarIdioma(idioma);
  onTestFinished(() => usarIdioma('pt-br'));
  expect(formatarDataLonga(DataHora.de(2024, 3, 5))).toBe(texto);
});

// Fractions are cut off, not rounded: 3,723,999 ms are 3723 whole seconds. Below one whole second
// there is no minus either, and hours run on past 24.
test.each([
  [3_723_999, '01:02:03'],
  [43_200_000, '12:00:00'],
  [360_000_000, '100:00:00'],
  [-61_000, '-00:01:01'],
  [-999, '00:00:00'],
])('%i ms last %s', (milissegundos, texto) => {
  expect(formatarDuracao(milissegundos)).toBe(texto);
});

test.each([
  ['SÃO PAULO', 'São paulo'],
  ['é', 'É'],
  ['', ''],
])('%j is capitalised as %j', (texto, capitalizado) => {
  expect(capitalizar(texto)).toBe(capitalizado);
});
