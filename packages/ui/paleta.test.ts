import { expect, test } from 'vitest';
import { AppPalette, corDeArgb, paletaDoLicenciado, paletaVerde, substituirPaleta } from './paleta';

test.each([
  [0xff0aa349, '#0AA349'],
  [0xaa6cb320, '#6CB320AA'],
  [0x1f000000, '#0000001F'],
  [0x0aa349, '#0AA349'],
])('ARGB %i is %s', (argb, cor) => {
  expect(corDeArgb(argb)).toBe(cor);
});

test('the palette in force is teal until another one replaces it, also for who imported it before', () => {
  const cores = () => [AppPalette.primaria, AppPalette.secundaria, AppPalette.realces.primariaEscura];
  expect(cores()).toEqual(['#4F8898', '#3C663A', '#3B7484']);
  substituirPaleta(paletaVerde);
  expect(cores()).toEqual(['#3C663A', '#4F8898', '#285226']);
  substituirPaleta(paletaDoLicenciado('#0AA349'));
  expect(cores()).toEqual(['#0AA349', '#3C663A', '#3B7484']);
});
