/*
 * Checks the money and exchange rate fields: how typed, deleted and pasted text is reformatted,
 * how it reads back as a number, and how amounts are converted. The formatters take the previous
 * text and the new one, so the tests feed each result into the next change, as a field does.
 */
import fc from 'fast-check';
import { expect, test } from 'vitest';
import { formatarNumero } from './formatadores';
import {
  cambioInputFormatter,
  converterValor,
  textoDoCambio,
  textoDoValor,
  valorDeTextoEmReais,
  valorMonetarioInputFormatter,
} from './valorMonetario';

/** Types keys into a field as a phone does: each change gives the whole text. "<" deletes the last character. */
function digitar(teclas: string, texto = ''): string[] {
  return [...teclas].map((tecla) => {
    // The formatted result is what the next key changes: after "0,01", a 2 gives "0,012", which
    // becomes "0,12".
    texto = valorMonetarioInputFormatter(texto, tecla === '<' ? texto.slice(0, -1) : texto + tecla);
    return texto;
  });
}

// Digits shift through the cents, also when deleting: "12,34" loses its 4 and "12,3" becomes
// "1,23".
test.each([
  ['1234567', ['0,01', '0,12', '1,23', '12,34', '123,45', '1.234,56', '12.345,67']],
  ['00', ['0,', '']],
  ['05', ['0,', '0,05']],
  ['0<', ['0,', '']],
  ['5<', ['0,05', '']],
  ['1a2', ['0,01', '0,01', '0,12']],
  ['1234<', ['0,01', '0,12', '1,23', '12,34', '1,23']],
])('typing %s', (teclas, textos) => {
  expect(digitar(teclas)).toEqual(textos);
});

test('a thirteenth digit is refused, but whatever a field shows can be deleted', () => {
  expect(digitar('9'.repeat(13)).slice(-2)).toEqual(['9.999.999.999,99', '9.999.999.999,99']);
  // Beyond two decimals, deleting only shortens the text. From "40,00" on, the digits shift again,
  // so "40,0" becomes "4,00".
  expect(digitar('<'.repeat(17), '40,00003011797463').slice(-7)).toEqual([
    ...['40,000', '40,00', '4,00', '0,40', '0,04', '', ''],
  ]);
});

// Bare digits count as cents, so "1050" gives "10,50", but a separator makes "1.234" whole units.
test.each([
  ['', 'R$ 1.234,50', '1.234,50'],
  ['', 'R$\u00a01.234', '1.234,00'],
  ['12,34', '1234,5', '1.234,50'],
  ['12,34', '1,234.56', '1.234,56'],
  ['', '1.234.567', '1.234.567,00'],
  // Currency converters give more decimals than an amount has.
  ['', 'R$ 545,9261', '545,93'],
  ['', '1.234,567 BRL', '1.234,57'],
  ['', '0,005', '0,01'],
  ['', '1050', '10,50'],
  ['12,34', 'sem valor', ''],
  ['12,34', '', ''],
  [textoDoValor(-12.34), '-\u00a012,3', '-1,23'],
])('in a field that shows %j, %j becomes %j', (anterior, colado, texto) => {
  expect(valorMonetarioInputFormatter(anterior, colado)).toBe(texto);
});

test('whatever is typed, the field shows the amount of its cents, which reads back exactly', () => {
  // The upper bound has twelve digits, the most that a field accepts.
  fc.assert(
    fc.property(fc.integer({ min: 1, max: 999_999_999_999 }), (centavos) => {
      const texto = digitar(String(centavos)).at(-1) ?? '';
      expect(texto).toBe(formatarNumero(centavos / 100).trim());
      expect(valorDeTextoEmReais(texto)).toBe(centavos / 100);
    }),
  );
});

// Reading doesn't shift digits as typing does: "5" is five, not five cents.
test.each([
  ['R$ 1.234,56', 1234.56],
  ['0,', 0],
  ['5', 5],
  ['', 0],
  ['abc', 0],
])('%j stands for %d', (texto, valor) => {
  expect(valorDeTextoEmReais(texto)).toBe(valor);
});

// Results are rounded to cents: 12.34 times 0.00035 is about 0.0043 and gives 0.
test.each([
  [100, 5, 500],
  // Half a cent becomes one. In binary it would be slightly less than half.
  [1.15, 1.5, 1.73],
  [0.1, 0.15, 0.02],
  [9_999_999_999.99, 1, 9_999_999_999.99],
  [12.34, 0.000_35, 0],
  [1_000_000, 0.000_061_23, 61.23],
  [161.444, 1.75, 282.53],
  [-10.5, 5.4321, -57.04],
])('%d at a rate of %d comes to %d', (valor, cambio, convertido) => {
  expect(converterValor(valor, cambio)).toBe(convertido);
});

test.each([
  [['0', '0,', '0,0', '0,00', '0,005', '0,0055'], 0.0055],
  [['5', '5.', '5,4', '5,4,', '5,43x'], 5.43],
  [['R$ 4.100,50'], 4100.5],
  [['4', '4.', '4,1', '4,10', '4,100', '4,100,', '4100,5', '4100,50'], 4100.5],
  [['0,055', '0,055,', '0,0551'], 0.0551],
  [[',', '0,0', '0,000061234567', '0,0000612345'], 0.000_061_23],
])('an exchange rate is taken as people write it: %j', (textos, cambio) => {
  // Each entry is the field's whole text after a change, not a key to append.
  const texto = textos.reduce(cambioInputFormatter, '');
  expect(valorDeTextoEmReais(texto)).toBe(cambio);
  // People may type final zeros, as in "4100,50", which textoDoCambio doesn't write.
  expect(textoDoCambio(cambio)).toBe(texto.replace(/0+$/, ''));
});

// Amounts are filled up to two decimals, but further ones are kept.
test.each([
  [1234.5, '1.234,50'],
  [5.4321, '5,4321'],
])('a field for %d begins with %j, which is read as the same number', (valor, texto) => {
  expect(textoDoValor(valor)).toBe(texto);
  expect(valorDeTextoEmReais(texto)).toBe(valor);
});
