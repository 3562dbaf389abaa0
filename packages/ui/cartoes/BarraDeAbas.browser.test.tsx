/*
 * Checks in a real browser that the bar scrolls to a selected tab that starts out of sight.
 */
import { render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { BarraDeAbas } from './BarraDeAbas';

test('a screen that opens with its last tab shows that tab', async () => {
  const abas = ['Resumo', 'Despesas', 'Planejamento', 'Viagens', 'Políticas'];
  render(<BarraDeAbas abas={abas} selecionada={4} aoSelecionar={() => undefined} />);
  const aba = await screen.findByRole('tab', { name: 'Políticas' });
  // Scrolling follows the layout, hence the polling; the extra pixel allows for rounding.
  await expect.poll(() => aba.getBoundingClientRect().right).toBeLessThan(innerWidth + 1);
});
