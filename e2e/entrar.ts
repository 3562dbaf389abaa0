import type { Page } from 'playwright-core';

/**
 * Logs somebody in, using only the keyboard. The browser already allows notifications, so that the
 * app doesn't ask for them.
 */
export async function entrar(page: Page, usuario: string, senha = 'Senha1'): Promise<void> {
  await page.context().grantPermissions(['notifications']);
  await page.getByRole('textbox', { name: 'Usuário' }).fill(usuario);
  await page.keyboard.press('Enter');
  await page.keyboard.type(senha);
  await page.keyboard.press('Enter');
}

/** Waits until the home screen is there. */
export const chegarAHome = (page: Page): Promise<void> =>
  page.getByRole('tab', { name: 'Início', selected: true }).waitFor();

/** Logs Ana in, waits until her agenda and the types of expenses are there, and turns the network off. */
export async function entrarEPerderARede(page: Page): Promise<void> {
  const tipos = page.waitForResponse(/\/tiposItemPlano\?top/);
  await entrar(page, 'ana');
  await page.getByText('Ingresso da feira').first().waitFor();
  await page.getByRole('button', { name: 'Sincronizar' }).waitFor();
  await (await tipos).finished();
  await page.context().setOffline(true);
}
