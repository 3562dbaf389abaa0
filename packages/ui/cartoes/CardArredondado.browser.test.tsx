/*
 * Renders cards in a real browser and measures where their texts end up, since wrapping and
 * clipping depend on actual layout.
 */
import { cleanup, render, screen } from '@testing-library/react';
import { View } from 'react-native';
import { afterEach, expect, test } from 'vitest';
import { BotaoFechar } from './BotaoFechar';
import { CardArredondado } from './CardArredondado';

// A card left from an earlier test would make the queries for a single element fail.
afterEach(cleanup);

test('buttons on a card that can’t be tapped itself still work', () => {
  render(<CardArredondado titulo="Jantar" fim={<BotaoFechar aoTocar={() => undefined} />} />);
  expect(screen.getByRole('button', { name: 'Fechar' }).closest('[aria-disabled="true"]')).toBeNull();
});

// At 296 points and normal letter size, 28 of padding, 40 for the start, 125 for the texts and two
// gaps of 12 leave 79 for the amount, less any border.
test.each([
  ['beside the title', 360, 'R$ 1.212.480,90', true],
  ['beside it on the smallest phones, too, if it is below a thousand', 296, 'R$ 808,80', true],
  ['under it where there is no room for both', 190, 'R$ 1.212.480,90', false],
])('an amount stands %s, in one piece', (_, width, fim, aoLado) => {
  render(
    <View style={{ width }}>
      <CardArredondado inicio={<View />} titulo="Hospedagem em Campos do Jordão" fim={fim} />
    </View>,
  );
  const titulo = screen.getByText(/Hospedagem/).getBoundingClientRect();
  const valor = screen.getByText(/R\$/).getBoundingClientRect();
  // An amount that starts above the title's bottom edge shares its row.
  expect(valor.top < titulo.bottom).toBe(aoLado);
  expect(valor.height).toBeLessThan(30);
});

test('people can read all of the reason why something was refused', () => {
  const motivo = 'A data do comprovante não está legível. Informe a data da despesa.';
  render(
    <View style={{ width: 228 }}>
      <CardArredondado inicio={<View />} titulo="Comprovante 1" subtitulo={motivo} />
    </View>,
  );
  const { scrollHeight, clientHeight } = screen.getByText(motivo);
  // Text cut off by the line limit would have a scroll height larger than its visible height.
  expect(scrollHeight).toBe(clientHeight);
});
