import type { Page } from 'playwright-core';
import { tocar } from './tocar';

/** Writes an expense into a plan: what it was for, the digits of its amount, and how it was paid. */
export async function registrarDespesa(page: Page, nome: string, digitos: string): Promise<void> {
  await tocar(page, 'Adicionar');
  await tocar(page, /Registre agora/);
  await tocar(page, /^Treinamento em Curitiba/);
  await page.getByRole('textbox', { name: 'Descrição' }).fill(nome);
  await page.keyboard.press('Enter');
  await page.getByRole('textbox', { name: 'Valor' }).pressSequentially(digitos);
  await page.keyboard.press('Enter');
  await tocar(page, /^Forma de pagamento/);
  await page.getByRole('radio', { name: 'Cartão pessoal' }).click();
  await tocar(page, 'Salvar');
  const resultado = page.getByText(`${nome} foi para o seu plano`);
  await resultado.waitFor();
  await tocar(page, 'Fechar');
  await resultado.waitFor({ state: 'detached' });
}
