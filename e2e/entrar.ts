import type { Page } from 'playwright-core';

/** Logs somebody of the local back-end in; their home comes next. */
export async function entrar(page: Page, usuario: string): Promise<void> {
  await page.getByRole('textbox', { name: 'Usuário' }).fill(usuario);
  await page.getByRole('textbox', { name: 'Senha' }).fill('Senha1');
  await page.getByRole('button', { name: 'Login' }).click();
}
