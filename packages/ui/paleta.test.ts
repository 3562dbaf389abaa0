/*
 * Checks how colours are converted, darkened and paired with letters. The contrast is computed
 * here on its own, from the colour texts, so that the brightness limits in the palette's code are
 * tested against the 4.5 : 1 they stand for.
 */
import { expect, test } from 'vitest';
import {
  AppPalette,
  corDeArgb,
  corDoTextoSobre,
  criarAppPalette,
  paletaDoLicenciado,
  paletaTeal,
  paletaVerde,
  substituirPaleta,
} from './paleta';

/** The contrast between two colours, from 1 to 21. */
function contraste(...cores: readonly [string, string]): number {
  // Sorted by brightness, so the order of the arguments doesn't matter. An alpha part is ignored.
  const [escura = 0, clara = 0] = cores
    .map((cor) => {
      const [r = 0, g = 0, b = 0] = [1, 3, 5].map((inicio) => {
        const canal = Number.parseInt(cor.slice(inicio, inicio + 2), 16) / 255;
        return canal <= 0.04045 ? canal / 12.92 : ((canal + 0.055) / 1.055) ** 2.4;
      });
      return 0.2126 * r + 0.7152 * g + 0.0722 * b;
    })
    .sort((uma, outra) => uma - outra);
  // Black and white give 1.05 / 0.05 = 21, equal colours 1.
  return (clara + 0.05) / (escura + 0.05);
}

test.each([
  [0xff0aa349, '#0AA349'],
  [0xaa6cb320, '#6CB320AA'],
  [0x1f000000, '#0000001F'],
  [0x0aa349, '#0AA349'],
])('ARGB %i is %s', (argb, cor) => {
  expect(corDeArgb(argb)).toBe(cor);
});

test('the palette is teal until another one replaces it, even for modules that imported it before', () => {
  const cores = () => [AppPalette.primaria, AppPalette.secundaria, AppPalette.realces.primariaEscura];
  // `#4F8898` is too bright for letters and takes four steps of 4 %: its red goes 79, 75, 72, 69,
  // 66, which is 42 in hexadecimal. `primariaEscura` is taken over as it is.
  expect(cores()).toEqual(['#42727F', '#3C663A', '#3B7484']);
  substituirPaleta(paletaVerde);
  expect(cores()).toEqual(['#3C663A', '#42727F', '#285226']);
  substituirPaleta(paletaDoLicenciado('#0AA349'));
  expect(cores()).toEqual(['#047D37', '#3C663A', '#3B7484']);
});

test('small letters can be read on every status', () => {
  // These two groups are the same in every palette, so the one left by the test before doesn't
  // matter.
  const { status, material } = AppPalette;
  for (const cor of [...Object.values(status), ...Object.values(material)]) {
    expect(contraste(corDoTextoSobre(cor), cor), cor).toBeGreaterThanOrEqual(4.5);
  }
});

test('whatever colour a licensee has, it can be read on light grounds, and white can be read on it', () => {
  // Six levels for each channel make 216 colours, from black to white.
  const canais = [0, 51, 102, 153, 204, 255].map((canal) => canal.toString(16).padStart(2, '0'));
  const cores = canais.flatMap((r) => canais.flatMap((g) => canais.map((b) => `#${r}${g}${b}`)));
  for (const paleta of [paletaTeal, paletaVerde, ...[...cores, '#FFCC0080'].map(paletaDoLicenciado)]) {
    const { fundo, primaria, secundaria, destaque, erro, sobrePrimaria } = criarAppPalette(paleta);
    for (const cor of [primaria, secundaria, destaque, erro]) {
      expect(contraste(cor, fundo), `${paleta.primaria} ${cor}`).toBeGreaterThanOrEqual(4.5);
      expect(contraste(sobrePrimaria, cor), `${paleta.primaria} ${cor}`).toBeGreaterThanOrEqual(4.5);
    }
  }
  // A colour that is dark enough already must stay untouched.
  expect(criarAppPalette(paletaVerde).primaria).toBe(paletaVerde.primaria);
});
