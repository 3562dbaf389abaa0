import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import { pedidos } from '../backend/dados/pedidos';
import { test } from './app';
import { chegarAHome, entrar } from './entrar';

const quadro = (page: Page, titulo: string) => page.frameLocator(`iframe[title="${titulo}"]`);

async function abrirPeloMenu(page: Page, entrada: string): Promise<void> {
  await page.getByRole('tab', { name: 'Mais' }).click();
  await page.getByRole('menuitem', { name: entrada, exact: true }).click();
}

test('people who have forgotten their password get help without a login, whoever has used the app before', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  await entrar(page, 'fabio');
  await abrirPeloMenu(page, 'Relatório de despesas');
  await quadro(page, 'Relatório de despesas').getByText('Você entrou como Fábio').waitFor();
  await page.goBack();
  await page.getByRole('tab', { name: 'Mais' }).click();
  await page.getByRole('menuitem', { name: 'Sair' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Sair' }).click();
  await page.getByRole('button', { name: 'Esqueci minha senha' }).click();
  const pagina = quadro(page, 'Esqueci minha senha');
  await pagina.getByText(`${backend.endereco}/expenseconfig/#lembrarSenha/121`).waitFor();
  await pagina.getByText('Você ainda não entrou no sistema web.').waitFor();
  await page.getByRole('button', { name: 'Voltar' }).click();
  await page.getByRole('button', { name: 'Login' }).waitFor();
});

test('web pages know who uses the app, even if the token has expired or the first attempt fails', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  await entrar(page, 'fabio');
  await chegarAHome(page);
  backend.expireTokens();
  backend.fail('GET /api/core.1/acesso/validar', { status: 500 });
  await abrirPeloMenu(page, 'Relatório de despesas');
  const pagina = quadro(page, 'Relatório de despesas');
  await pagina.getByText(`${backend.endereco}/expense.1/#/relatorios/?tipo=Despesa`).waitFor();
  await pagina.getByText('Você entrou como Fábio').waitFor();
});

test('people who only travel are logged in to the travel system', async ({ backend, openApp }) => {
  const page = await openApp();
  await entrar(page, 'iara');
  await abrirPeloMenu(page, 'Pedidos de viagem');
  const pagina = quadro(page, 'Pedidos de viagem');
  await pagina.getByText(`${backend.endereco}/travel/empresa/Pedidos.aspx`).waitFor();
  await pagina.getByText('Você entrou como Iara').waitFor();
});

test('offline, the page waits for a connection; a failure has a message, and people can try again', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  await entrar(page, 'fabio');
  await chegarAHome(page);
  await page.context().setOffline(true);
  await abrirPeloMenu(page, 'BI');
  await page.getByText('Você está sem internet. Conecte-se para abrir “BI”.').waitFor();

  backend.fail('GET /api/core.1/acesso/validar', { status: 500 }, 2);
  await page.context().setOffline(false);
  await page.getByText('Não conseguimos abrir a página.').waitFor();
  await page.getByRole('button', { name: 'Tentar novamente' }).click();
  await quadro(page, 'BI').getByText('Você entrou como Fábio').waitFor();

  const login = backend.requests.findLast(({ path }) => path.endsWith('/acesso/validar'));
  const token = login?.headers['securitytoken'];
  expect(token).toBeTruthy();
  expect(JSON.stringify(backend.relatorios)).not.toContain(token);
});

test('what people have cancelled on an order’s page is cancelled on the home as soon as they come back', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  await entrar(page, 'ana');
  await page.getByText('G3-1414').first().click();
  await page.getByRole('button', { name: 'Ver pedido' }).click();
  await page.locator('iframe').waitFor();
  Object.assign(backend.dados.ler(pedidos).find(({ id }) => id === 501) ?? {}, { status: 'Cancelado' });
  await page.getByRole('button', { name: 'Voltar' }).click();
  await page.getByRole('button', { name: 'Fechar' }).click();
  await page.getByText('Cancelado', { exact: true }).first().waitFor();
});
