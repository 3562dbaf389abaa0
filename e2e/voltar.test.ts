/*
 * Checks that the browser's back button undoes one step at a time: a menu, a page, a search, and
 * at last the app itself. `voltar` returns before the step is taken, so after each call the tests
 * wait for something to appear or disappear.
 */
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import { test } from './app';
import { chegarAHome, entrar } from './entrar';

/** Presses the back button, without waiting for an answer: leaving the page would cut that off. */
const voltar = (page: Page) => page.evaluate(() => void setTimeout(() => history.back()));

test('the browser’s back button closes the newest thing that is open', async ({ openApp }) => {
  const page = await openApp();
  await entrar(page, 'ana');
  await page.getByRole('tab', { name: 'Planos' }).click();
  await page.getByText('Inspeção em Macaé').click();
  const titulo = page.getByRole('heading', { name: 'Inspeção em Macaé' });
  await titulo.waitFor();
  await page.getByRole('button', { name: 'Mais opções' }).click();
  const menu = page.getByRole('menuitem').first();
  await menu.waitFor();
  await voltar(page);
  await menu.waitFor({ state: 'detached' });
  // The plan must still be open. One press that closed both the menu and the plan would fail here.
  await titulo.waitFor();
  await voltar(page);
  await titulo.waitFor({ state: 'detached' });
  await page.getByRole('tab', { name: 'Planos', exact: true, selected: true }).waitFor();
});

test('the back button closes a search, and leaves the app only from the home', async ({ openApp }) => {
  const page = await openApp();
  await entrar(page, 'ana');
  await chegarAHome(page);
  await page.getByRole('tab', { name: 'Mais' }).click();
  await page.getByRole('menuitem', { name: 'Conversas' }).click();
  // Closes the conversations with the app's own button. That mustn't leave a step in the history
  // that the browser's button would have to undo later.
  await page.getByRole('button', { name: 'Voltar' }).click();
  await page.getByRole('button', { name: 'Buscar' }).click();
  const busca = page.getByRole('textbox', { name: 'Buscar' });
  await busca.waitFor();
  await voltar(page);
  await busca.waitFor({ state: 'detached' });
  await chegarAHome(page);
  await voltar(page);
  // A new page begins at about:blank, so this is what comes before the app. A leftover step in the
  // history would keep the address in the app.
  await expect.poll(() => page.url()).toBe('about:blank');
});
