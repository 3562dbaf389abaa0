/*
 * Pulls two cards aside in turn in a real browser, checks that opening one closes the other, and
 * then deletes through the button that a pull uncovers.
 */
import { cleanup, fireEvent, screen } from '@testing-library/react';
import { Text } from 'react-native';
import { afterEach, expect, test, vi } from 'vitest';
import { puxar, renderComSobreposicoes } from '#/ui/sobreposicoes/comSobreposicoes';
import { ExcluirAoDeslizar } from './ExcluirAoDeslizar';

afterEach(cleanup);

test('only one card is open at a time, so that a double tap never deletes two', async () => {
  const excluidos = vi.fn();
  renderComSobreposicoes(
    ['Almoço', 'Jantar'].map((nome) => (
      <ExcluirAoDeslizar
        key={nome}
        rotulo="Excluir"
        nome={nome}
        excluindo={false}
        aoExcluir={() => excluidos(nome)}
      >
        <Text style={{ height: 80, backgroundColor: 'white' }}>{nome}</Text>
      </ExcluirAoDeslizar>
    )),
  );
  // The button can be found even while its card covers it, so this looks at which element is on
  // top at a point 20 pixels inside its top right corner.
  const aberto = (nome: string) => {
    const botao = screen.getByRole('button', { name: `Excluir: ${nome}` });
    const { right, top } = botao.getBoundingClientRect();
    return botao.contains(document.elementFromPoint(right - 20, top + 20));
  };
  // The third round opens the first card again, after the other one had closed it.
  for (const [nome, outro] of [
    ['Almoço', 'Jantar'],
    ['Jantar', 'Almoço'],
    ['Almoço', 'Jantar'],
  ] as const) {
    await puxar(screen.getByText(nome), { x: -400 });
    // Well before a forgotten card would close by itself.
    await vi.waitFor(() => expect([nome, outro].map(aberto)).toEqual([true, false]), { timeout: 2000 });
  }
  // The click that ends the pull is ignored.
  await new Promise((pronto) => setTimeout(pronto));
  // Pulled aside is as good as confirmed.
  fireEvent.click(screen.getByRole('button', { name: 'Excluir: Almoço' }));
  // One single call also shows that none of the three pulls deleted anything by itself.
  expect(excluidos.mock.calls).toEqual([['Almoço']]);
});
