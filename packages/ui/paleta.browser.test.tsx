/*
 * Draws a text with a colour from `usePaleta`, replaces the palette and checks that the same
 * element changes colour without being rendered again by the test.
 */
import { act, render } from '@testing-library/react';
import { Text } from 'react-native';
import { afterEach, expect, test } from 'vitest';
import { paletaTeal, paletaVerde, substituirPaleta, usePaleta } from './paleta';

// The palette belongs to the module and would otherwise stay green.
afterEach(() => substituirPaleta(paletaTeal));

const Titulo = () => <Text style={{ color: usePaleta().primaria }}>Planos</Text>;

test('components on the screen take the new colours', () => {
  const titulo = render(<Titulo />).getByText('Planos');
  expect(getComputedStyle(titulo).color).toBe('rgb(66, 114, 127)');
  act(() => substituirPaleta(paletaVerde));
  expect(getComputedStyle(titulo).color).toBe('rgb(60, 102, 58)');
});
