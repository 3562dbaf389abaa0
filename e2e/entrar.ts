import type { Page } from 'playwright-core';

/**
 * Logs somebody of the local back-end in, with the keyboard alone: from field to field, and in. Their phone shows
 * notifications already, so that nothing asks for them.
 */
export async function entrar(page: Page, usuario: string, senha = 'Senha1'): Promise<void> {
  await page.context().grantPermissions(['notifications']);
  await page.getByRole('textbox', { name: 'Usuário' }).fill(usuario);
  await page.keyboard.press('Enter');
  await page.keyboard.type(senha);
  await page.keyboard.press('Enter');
}

/** Where a login leads. */
export const chegarAHome = (page: Page): Promise<void> =>
  page.getByRole('tab', { name: 'Início', selected: true }).waitFor();

/** Logs Ana in, and takes her network away once all of her agenda is there, as in a tunnel. */
export async function entrarEPerderARede(page: Page): Promise<void> {
  await entrar(page, 'ana');
  await page.getByText('Ingresso da feira').first().waitFor();
  await page.getByRole('button', { name: 'Sincronizar' }).waitFor();
  await page.context().setOffline(true);
}
