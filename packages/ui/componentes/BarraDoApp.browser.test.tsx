/*
 * Measures the title in rows of a fixed width, because both wrapping and the smaller letters
 * depend on real layout.
 */
import { cleanup, render, waitFor } from '@testing-library/react';
import { View } from 'react-native';
import { afterEach, expect, test } from 'vitest';
import { TituloDaBarra } from './BarraDoApp';

afterEach(cleanup);

const titulo = (texto: string, width: number) =>
  render(
    <View style={{ flexDirection: 'row', width }}>
      <TituloDaBarra texto={texto} />
    </View>,
  ).getByRole('heading');

test('a title that is too long for one line goes on in a second one', () => {
  const { scrollWidth, clientWidth, scrollHeight, clientHeight } = titulo(
    'Previsão de despesas do plano',
    250,
  );
  expect(scrollWidth).toBeLessThanOrEqual(clientWidth);
  expect(scrollHeight).toBeLessThanOrEqual(clientHeight);
});

test.each(['Autorizações', 'Reimbursement'])(
  '%s gets smaller letters as a title, so that it stays in one piece',
  async (palavra) => {
    // The line height is fixed, so one line is equally high at any letter size.
    const umaLinha = titulo('Mais', 110).clientHeight;
    // Two titles on the page would make `getByRole` fail.
    cleanup();
    const longo = titulo(palavra, 110);
    // The first drawing still has letters of size 20 and breaks the word. Only its layout event
    // leads to a smaller size: for 12 letters, (110 - 12) / (12 * 0.65) is about 12.6.
    expect(longo.clientHeight).toBeGreaterThan(umaLinha);
    await waitFor(() => expect(longo.clientHeight).toBe(umaLinha));
  },
);
