import type { Page } from 'playwright-core';
import { tocar } from './tocar';

interface Despesa {
  /** Matches the plan's card in the list. */
  readonly plano: RegExp;
  /** The name of the expense. */
  readonly nome: string;
  /** The digits of the amount. */
  readonly digitos: string;
}

/** Fills in the form of a new expense, and saves it. */
export async function preencherDespesa(page: Page, { plano, nome, digitos }: Despesa): Promise<void> {
  await tocar(page, plano);
  await page.getByRole('textbox', { name: 'Descrição' }).fill(nome);
  await page.keyboard.press('Enter');
  await page.getByRole('textbox', { name: 'Valor' }).pressSequentially(digitos);
  await page.keyboard.press('Enter');
  await tocar(page, /^Forma de pagamento/);
  await page.getByRole('radio', { name: 'Cartão pessoal' }).click();
  await tocar(page, 'Salvar');
  const resultado = page.getByText(`${nome} vai para o seu plano`);
  await resultado.waitFor();
  await tocar(page, 'Fechar');
  await resultado.waitFor({ state: 'detached' });
}

/** Adds an expense to a plan, starting from the home. */
export async function registrarDespesa(page: Page, nome: string, digitos: string): Promise<void> {
  await tocar(page, 'Adicionar');
  await tocar(page, /Registre agora/);
  await preencherDespesa(page, { plano: /^Treinamento em Curitiba/, nome, digitos });
}
