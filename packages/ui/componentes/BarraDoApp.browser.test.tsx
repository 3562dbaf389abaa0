import { render } from '@testing-library/react';
import { View } from 'react-native';
import { expect, test } from 'vitest';
import { TituloDaBarra } from './BarraDoApp';

test('a title that is too long for one line goes on in a second one', () => {
  const tela = render(
    <View style={{ flexDirection: 'row', width: 250 }}>
      <TituloDaBarra texto="Previsão de despesas do plano" />
    </View>,
  );
  const titulo = tela.getByRole('heading');
  expect(titulo.scrollWidth).toBeLessThanOrEqual(titulo.clientWidth);
  expect(titulo.scrollHeight).toBeLessThanOrEqual(titulo.clientHeight);
});
