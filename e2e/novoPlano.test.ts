/*
 * Follows one new plan from a draft to the list, through the ways in which creating it can go
 * wrong. The draft has to survive a reload, and then three attempts fail differently: without a
 * connection, with a 503, and with an answer that is lost after the plan was stored. Each step
 * builds on the state left by the one before, so their order matters.
 */
import { expect } from 'vitest';
import { test } from './app';
import { entrar } from './entrar';
import { tocar } from './tocar';

test('a new plan that is begun offline isn’t lost, and appears in the list at once', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  await entrar(page, 'ana');
  await page.getByRole('tab', { name: 'Planos' }).click();
  await page.getByText('Feira de máquinas em São Paulo').waitFor();

  await tocar(page, 'Criar plano');
  const titulo = page.getByRole('textbox', { name: 'Título' });
  await titulo.fill('Visita a Belém');
  await tocar(page, 'Fechar');
  await tocar(page, 'Continuar editando');
  // Phones end an app some time after people have left it.
  await page.waitForTimeout(1500);
  await page.reload();
  await page.getByRole('tab', { name: 'Planos' }).click();
  await tocar(page, 'Criar plano');
  // The field is filled only once the stored draft has been read, hence the poll.
  await expect.poll(() => titulo.inputValue()).toBe('Visita a Belém');
  await titulo.press('Enter');
  await tocar(page, 'Viagem internacional');
  await tocar(page, 'Criar plano');
  await page.getByText('O plano precisa de um período').waitFor();
  await tocar(page, /^Período/);
  // The space after the number ties the pattern to the day 15 itself.
  await tocar(page, /^15 /);
  await tocar(page, 'OK');
  await tocar(page, /^Moeda/);
  await page.getByRole('textbox', { name: 'Buscar por nome ou código' }).fill('usd');
  await tocar(page, /^USD/);

  await page.context().setOffline(true);
  await tocar(page, 'Criar plano');
  await page.getByText(/Não conseguimos criar o plano/).waitFor();
  await page.getByRole('button', { name: 'Fechar' }).last().waitFor();
  await page.context().setOffline(false);
  backend.fail('POST /api/core.1/expense/planos', { status: 503 });
  await tocar(page, 'Tentar novamente');
  await page.getByRole('alert').getByText('Visita a Belém').waitFor();
  // Nobody is sent to the store because of that.
  expect(await page.getByText('Abrir loja').count()).toBe(0);
  // The back-end keeps the plan but the app gets no answer, so it can't tell whether to send it
  // again. One more tap must end in “Plano criado”, without a second plan.
  backend.dropAfterStoring('POST /api/core.1/expense/planos');
  await tocar(page, 'Tentar novamente');
  await page.getByText('Plano criado').waitFor();
  await page.keyboard.press('Escape');
  const novo = page.getByRole('button', { name: /^Visita a Belém #/ });
  await novo.waitFor();

  const consultados = () =>
    backend.requests.filter(({ query }) => query['ordenacao'] === 'DataInicio').length;
  // Remembers how often the list was requested, so that the check after the reload waits for a
  // fresh one. A duplicate in the back-end would show up there, even if the app's own copy had
  // only one.
  const antes = consultados();
  await page.reload();
  await page.getByRole('tab', { name: 'Planos' }).click();
  await expect.poll(consultados).toBeGreaterThan(antes);
  await page.getByRole('button', { name: 'Sincronizar' }).waitFor();
  expect(await novo.count()).toBe(1);
});
