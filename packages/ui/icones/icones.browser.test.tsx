/*
 * Checks the icons against the glyph maps of their fonts, then draws one in a browser to see that
 * it gets its font, size and colour.
 */
import solidos from '@expo/vector-icons/build/vendor/react-native-vector-icons/glyphmaps/FontAwesome6Free.json';
import materiais from '@expo/vector-icons/build/vendor/react-native-vector-icons/glyphmaps/MaterialIcons.json';
import { render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { caracteres as usadosDosSolidos } from './FontAwesome';
import { MaterialIcons, caracteres as usadosDosMateriais } from './MaterialIcons';

test.each([
  ['MaterialIcons', usadosDosMateriais, materiais],
  ['FontAwesome', usadosDosSolidos, solidos],
])('each icon has the character that its font gives it: %s', (_, usados, todos) => {
  // `toMatchObject` ignores the glyphs that aren't used, but fails on a name that the font lacks
  // or a different code point.
  expect(todos).toMatchObject(usados);
});

test('an icon appears as soon as its font is there', async () => {
  render(<MaterialIcons name="add" size={24} color="#123456" />);
  const icone = await screen.findByText(String.fromCodePoint(0xe145));
  await document.fonts.load('24px material');
  // The browser gives colours in decimal: 12, 34 and 56 in hex are 18, 52 and 86.
  expect(getComputedStyle(icone)).toMatchObject({
    fontFamily: 'material',
    fontSize: '24px',
    color: 'rgb(18, 52, 86)',
  });
  expect(document.fonts.check('24px material')).toBe(true);
});
