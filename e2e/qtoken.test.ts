/*
 * Registers a device for codes, lets a page inside the app use it, and then checks that another
 * user on the same browser finds it unregistered. The order matters: the code must work for iara
 * before her signing out can show that it is gone.
 */
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import { test } from './app';
import { entrar } from './entrar';
import { tocar } from './tocar';

const abrirQToken = (page: Page) => page.getByRole('tab', { name: 'QToken' }).click();

test('a registered device answers pages that ask for a code; the next user has to register it anew', async ({
  openApp,
}) => {
  const page = await openApp();
  await entrar(page, 'iara');
  await abrirQToken(page);
  await tocar(page, 'Ativar o QToken');
  await tocar(page, 'Confirmar');
  // The anchors demand a text of exactly six digits, so longer numbers on the page don't count as
  // a code.
  await page.getByText(/^\d{6}$/).waitFor();
  await tocar(page, 'Fechar');

  await tocar(page, 'Buscar');
  const campo = page.getByRole('textbox', { name: /^Buscar/ });
  await campo.fill('belo');
  await tocar(page, /São Paulo – Belo Horizonte/);
  await tocar(page, 'Ver pedido');
  // The embedded page accepts the code although the test has typed none: the app answered for the
  // registered device.
  await page.frameLocator('iframe').getByText('Código correto.').waitFor();
  // People can also read the code and type it.
  await tocar(page, 'QToken');
  await page.getByText(/^\d{6}$/).waitFor();
  await tocar(page, 'Fechar');
  await tocar(page, 'Voltar');
  await tocar(page, 'Fechar');

  await page.getByRole('tab', { name: 'Mais' }).click();
  await page.getByRole('menuitem', { name: 'Sair' }).click();
  await tocar(page, 'Sair');
  await entrar(page, 'heitor');
  await abrirQToken(page);
  // Awaited before counting, because a count of 0 on a page that is still loading would prove
  // nothing.
  await page.getByRole('button', { name: 'Ativar o QToken' }).waitFor();
  expect(await page.getByText(/^\d{6}$/).count()).toBe(0);
});
