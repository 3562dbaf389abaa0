import type { Page } from 'playwright-core';

/** Writes an expense into a plan: what it was for, the digits of its amount, and how it was paid. */
export async function registrarDespesa(page: Page, nome: string, digitos: string): Promise<void> {
  const tocar = (name: string | RegExp) => page.getByRole('button', { name }).click();
  await tocar('Adicionar');
  await tocar(/Registre agora/);
  await tocar(/^Treinamento em Curitiba/);
  await page.getByRole('textbox', { name: 'Descrição' }).fill(nome);
  await page.keyboard.press('Enter');
  await page.getByRole('textbox', { name: 'Valor' }).pressSequentially(digitos);
  await page.keyboard.press('Enter');
  await tocar(/^Forma de pagamento/);
  await page.getByRole('radio', { name: 'Cartão pessoal' }).click();
  await tocar('Salvar');
  const resultado = page.getByText(`${nome} foi para o seu plano`);
  await resultado.waitFor();
  await tocar('Fechar');
  await resultado.waitFor({ state: 'detached' });
}
