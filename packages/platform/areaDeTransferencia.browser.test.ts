/*
 * Copies a text with a real click and pastes it with the keyboard, once through the clipboard API
 * and once through the fallback for pages that lack it.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { areaDeTransferencia } from './areaDeTransferencia';

afterEach(() => {
  vi.restoreAllMocks();
  document.body.replaceChildren();
});

test.each([['a page over TLS'], ['a page without TLS']])('%s copies a text', async (pagina) => {
  // Without `navigator.clipboard`, `copiar` has to select the text in a temporary field and run
  // `execCommand`.
  if (pagina.includes('without')) vi.spyOn(navigator, 'clipboard', 'get').mockReturnValue(undefined as never);
  const botao = document.createElement('button');
  botao.textContent = 'Copiar';
  const campo = document.createElement('textarea');
  document.body.append(botao, campo);
  let copia: Promise<void> | undefined;
  // The copy starts inside the click, because browsers may refuse it without a user's gesture.
  botao.onclick = () => {
    copia = areaDeTransferencia.copiar(`Rua A, 10\n${pagina}`);
  };
  await page.getByText('Copiar').click();
  await copia;
  campo.focus();
  await userEvent.keyboard('{Control>}v{/Control}');
  await expect.poll(() => campo.value).toBe(`Rua A, 10\n${pagina}`);
});
