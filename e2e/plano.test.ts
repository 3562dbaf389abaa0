/*
 * Opens plans from the list, acts on them through their menu, and checks the message together with
 * the stored plan or the number of requests. abrir and escolher are the two steps that the tests
 * share; a question that follows a menu entry is answered by the test itself. Several tests change
 * the backend between two clicks, to make the app meet a refusal, a slow answer or data that has
 * become outdated.
 */
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import { pessoas } from '../backend/dados/pessoas';
import { planos } from '../backend/dados/planos';
import { test } from './app';
import { entrar } from './entrar';

/**
 * The title stands in the list and on the plan alike. Only its appearance as a heading shows that
 * the plan itself is open.
 */
const abrir = async (page: Page, plano: string) => {
  await page.getByText(plano).click();
  await page.getByRole('heading', { name: plano }).waitFor();
};
/**
 * Stops after the menu entry: closing a plan takes effect at once, while cancelling one still
 * needs a further button.
 */
const escolher = async (page: Page, opcao: string) => {
  await page.getByRole('button', { name: 'Mais opções' }).click();
  await page.getByRole('menuitem', { name: opcao }).click();
};

test('finance staff close a plan and open it again; offline they can read it, and nothing is sent', async ({
  backend,
  openApp,
}) => {
  const ana = backend.dados.ler(pessoas).find(({ id }) => id === 7);
  // The copy keeps the other rights of this user and adds one. It is made before the app opens, so
  // the session starts with that right.
  if (ana) Object.assign(ana, { expense: { ...ana.expense, financeiro: true } });
  const status = () => backend.dados.ler(planos).get(142)?.status;
  const page = await openApp();
  await entrar(page, 'ana');
  await page.getByRole('tab', { name: 'Planos' }).click();
  await abrir(page, 'Inspeção em Macaé');
  await escolher(page, 'Fechar plano');
  await page.getByText('Plano fechado').first().waitFor();
  expect(status()).toBe('Fechado');

  // From here on the plan has to open from what the app loaded before. The test still reads the
  // store in its own process, so being offline doesn't hinder status().
  await page.context().setOffline(true);
  await page.getByRole('button', { name: 'Voltar' }).click();
  await abrir(page, 'Inspeção em Macaé');
  await escolher(page, 'Reabrir plano');
  await page.getByText('Você está sem internet').waitFor();
  expect(status()).toBe('Fechado');

  await page.context().setOffline(false);
  // The entry is chosen again after reconnecting, as the attempt made offline was turned down and
  // not kept for later.
  await escolher(page, 'Reabrir plano');
  await page.getByText('Plano reaberto').first().waitFor();
  expect(status()).toBe('Aberto');
});

test('people who have gone on hear what wasn’t done, with its name', async ({ backend, openApp }) => {
  const page = await openApp();
  await entrar(page, 'fabio');
  await page.getByRole('tab', { name: 'Planos' }).click();
  await page.getByRole('button', { name: 'Buscar' }).click();
  await page.getByRole('button', { name: 'Filtrar' }).click();
  // No names are needed while the page has a single checkbox and a single text field. A second one
  // would make the click fail, since Playwright refuses ambiguous matches.
  await page.getByRole('checkbox').click();
  await page.getByRole('textbox').fill('132');
  await abrir(page, 'Treinamento em Curitiba');
  await page.getByRole('tab', { name: 'Despesas' }).click();
  const PLANO = '/api/core.1/expense/planos/132';
  // Looks for alerts at the time of use, and only for visible ones, so a message on a page that
  // people have left doesn't count.
  const mensagem = page.getByRole('alert').filter({ visible: true });

  backend.fail(`DELETE ${PLANO}/despesas/1001`, { status: 503 });
  // The slow reload of the plan leaves time to open another expense. The message then has to name
  // the expense that it is about.
  backend.delay(`GET ${PLANO}`, 1000);
  // Reached by keyboard, which also shows that deleting works without a pointer.
  await page.getByRole('button', { name: 'Excluir despesa: Táxi aeroporto' }).focus();
  await page.keyboard.press('Enter');
  await page.getByRole('dialog').getByRole('button', { name: 'Sim' }).click();
  await page.getByText('Apostilas').click();
  await mensagem.getByText('Táxi aeroporto: Não conseguimos excluir a despesa.').waitFor();
  await page.keyboard.press('Escape');

  backend.fail(`POST ${PLANO}/status`, { status: 503 });
  backend.delay(`GET ${PLANO}`, 1000);
  await escolher(page, 'Fechar plano');
  await page.getByRole('button', { name: 'Adicionar despesa' }).click();
  await mensagem.getByText('Plano #132: Não conseguimos fechar o plano.').waitFor();
});

test('people who can’t cancel a plan see all reasons; a cancelled plan leaves the list', async ({
  backend,
  openApp,
}) => {
  const exclusoes = () => backend.requests.filter(({ method }) => method === 'DELETE').length;
  const page = await openApp();
  await entrar(page, 'ana');
  await page.getByRole('tab', { name: 'Planos' }).click();
  await abrir(page, 'Feira de máquinas em São Paulo');
  await escolher(page, 'Cancelar plano');
  const aviso = page.getByRole('dialog', { name: 'Este plano não pode ser cancelado agora' });
  // The first line of the dialog is its heading and is dropped. The rest must be exactly these two
  // reasons, in this order, so stopping at the first obstacle would fail.
  expect((await aviso.innerText()).split('\n').slice(1)).toEqual([
    'Há despesas já enviadas para autorização.',
    'Há viagens ativas no plano. Cancele-as antes.',
  ]);
  // The refusal comes without asking the server: no DELETE was sent.
  expect(exclusoes()).toBe(0);
  await page.keyboard.press('Escape');

  await page.getByRole('button', { name: 'Voltar' }).click();
  await abrir(page, 'Manutenção em Betim');
  await escolher(page, 'Cancelar plano');
  await page.getByRole('button', { name: 'Cancelar plano' }).click();
  await page.getByText('Plano cancelado').waitFor();
  expect(exclusoes()).toBe(1);
  await page.getByRole('button', { name: 'Voltar' }).click();
  // count() doesn't wait, so another plan is awaited first. On a list that is still empty, the
  // absence of the cancelled plan would prove nothing.
  await page.getByText('Visita a clientes em Recife').waitFor();
  expect(await page.getByText('Manutenção em Betim').count()).toBe(0);
});

test('if an expense is sent to an approver while people decide to cancel the plan, they read only that', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  await entrar(page, 'ana');
  await page.getByRole('tab', { name: 'Planos' }).click();
  await abrir(page, 'Treinamento em Curitiba');
  await escolher(page, 'Cancelar plano');
  const [despesa] = backend.dados.ler(planos).get(132)?.despesas ?? [];
  // Changes the stored expense while the question is open. The app asked on the strength of older
  // data, so it can learn of the obstacle only after people confirm.
  Object.assign(despesa ?? {}, { status: 'Autorizacao' });
  await page.getByRole('button', { name: 'Cancelar plano' }).click();
  await page.getByText('Há despesas já enviadas para autorização.').waitFor();
  // The note about the running cancellation must make way for the reason, not stay beside it.
  expect(await page.getByText('Cancelando o plano').count()).toBe(0);
});

test('finance staff find somebody else’s plan and cancel it; it also leaves the results', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  await entrar(page, 'fabio');
  await page.getByRole('tab', { name: 'Planos' }).click();
  await page.getByRole('button', { name: 'Buscar' }).click();
  await page.getByRole('button', { name: 'Filtrar' }).click();
  await page.getByRole('checkbox').click();
  await page.getByRole('textbox').fill('em B');
  await abrir(page, 'Manutenção em Betim');
  await escolher(page, 'Cancelar plano');
  await page.getByRole('button', { name: 'Cancelar plano' }).click();
  await page.getByText('Plano cancelado').waitFor();
  expect(backend.dados.ler(planos).has(133)).toBe(false);
  await page.getByRole('button', { name: 'Voltar' }).click();
  // The text field shows that people are back in their search and not in the plain list, so the
  // next line speaks of the results.
  await page.getByRole('textbox').waitFor();
  await page.getByText('Manutenção em Betim').waitFor({ state: 'detached' });
});
