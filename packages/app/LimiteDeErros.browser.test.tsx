import { cleanup, fireEvent, render } from '@testing-library/react';
import { Text } from 'react-native';
import { afterEach, expect, test, vi } from 'vitest';
import { LimiteDeErros } from './LimiteDeErros';

let quebrada = true;
function Tela() {
  if (quebrada) throw new TypeError('x');
  return <Text>Planos</Text>;
}

afterEach(cleanup);

test('a screen that fails to draw can be opened again', () => {
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  const app = render(
    <LimiteDeErros>
      <Tela />
    </LimiteDeErros>,
  );
  app.getByText('Algo deu errado');
  quebrada = false;
  fireEvent.click(app.getByText('Tentar novamente'));
  expect(app.container.textContent).toBe('Planos');
});
