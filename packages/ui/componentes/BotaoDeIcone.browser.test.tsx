/*
 * Checks the icon button through what a browser exposes: its accessible name, its measured box and
 * the presses that reach `onPress`.
 */
import { render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { BotaoDeIcone } from './BotaoDeIcone';
import { icone } from './icone';

test('an icon button has a name and room for a thumb, and reacts to taps and keys unless it is disabled', async () => {
  const aoTocar = vi.fn();
  const desenhar = (disabled: boolean) => (
    <BotaoDeIcone icon={icone('close')} accessibilityLabel="Fechar" disabled={disabled} onPress={aoTocar} />
  );
  const tela = render(desenhar(false));
  const botao = tela.getByRole('button', { name: 'Fechar' });
  const { width, height } = botao.getBoundingClientRect();
  expect(Math.min(width, height)).toBeGreaterThanOrEqual(44);

  // The click also focuses the button, which is why Enter reaches it next.
  await userEvent.click(botao);
  await userEvent.keyboard('{Enter}');
  expect(aoTocar).toHaveBeenCalledTimes(2);
  // Updates the same button instead of mounting another, so `botao` stays valid.
  tela.rerender(desenhar(true));
  await userEvent.keyboard('{Enter}');
  botao.click();
  // Still two: neither Enter nor the click got through.
  expect(aoTocar).toHaveBeenCalledTimes(2);
  expect(botao.getAttribute('aria-disabled')).toBe('true');
});
