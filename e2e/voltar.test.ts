import { expect } from 'vitest';
import { test } from './app';
import { chegarAHome, entrar } from './entrar';

test('the browser’s back button closes what is open, the newest first, and leaves only from the home', async ({
  openApp,
}) => {
  const page = await openApp();
  await entrar(page, 'ana');
  await chegarAHome(page);
  // Leaving the page would cut the answer off.
  const voltar = () => page.evaluate(() => void setTimeout(() => history.back()));
  const titulo = page.getByRole('heading', { name: 'Inspeção em Macaé' });
  const menu = page.getByRole('menuitem').first();

  await page.getByRole('tab', { name: 'Planos' }).click();
  await page.getByText('Inspeção em Macaé').click();
  await titulo.waitFor();
  await page.getByRole('button', { name: 'Mais opções' }).click();
  await menu.waitFor();
  await voltar();
  await menu.waitFor({ state: 'detached' });
  await titulo.waitFor();
  await voltar();
  await titulo.waitFor({ state: 'detached' });

  // Closed by the app's own arrow, the plan leaves nothing behind for the button to do.
  await page.getByText('Inspeção em Macaé').click();
  await page.getByRole('button', { name: 'Voltar' }).click();
  await titulo.waitFor({ state: 'detached' });
  await page.getByRole('tab', { name: 'Início' }).click();
  await page.getByRole('button', { name: 'Buscar' }).click();
  const busca = page.getByRole('textbox', { name: 'Buscar' });
  await busca.waitFor();
  await voltar();
  await busca.waitFor({ state: 'detached' });
  await chegarAHome(page);
  await voltar();
  await expect.poll(() => page.url(), { timeout: 10_000 }).toBe('about:blank');
});
