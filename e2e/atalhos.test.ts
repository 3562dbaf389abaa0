/*
 * Opens the app by shortcut links, logs in, and checks which screen follows for people with and
 * without the right to it.
 */
import { expect } from 'vitest';
import { test } from './app';
import { chegarAHome, entrar } from './entrar';

test('a shortcut opens its screen after the login, if the user may use it', async ({ openApp }) => {
  const page = await openApp();
  await page.goto('/?atalho=pesquisa');
  await entrar(page, 'ana');
  await page.getByRole('textbox', { name: 'Buscar' }).waitFor();

  await page.goto('/?atalho=add_despesa_comprovante');
  await page.getByRole('dialog').waitFor();
});

test('people who can’t add expenses have no shortcut for that', async ({ openApp }) => {
  const page = await openApp();
  await page.goto('/?atalho=add_despesa_comprovante');
  await entrar(page, 'heitor');
  await chegarAHome(page);
  // An absence can't be waited for, so the dialog gets a second to appear before the count.
  await page.waitForTimeout(1000);
  expect(await page.getByRole('dialog').count()).toBe(0);
});
