/*
 * Justifies and unlocks policies of one plan and compares the page with the stored policy after
 * each step. Both tests enter through abrirPoliticas, which signs in as ana and opens the tab with
 * the policies. Data and rights that a test needs are prepared before that, while the results are
 * read from the same store afterwards.
 */
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import { pessoas } from '../backend/dados/pessoas';
import { planos } from '../backend/dados/planos';
import { test } from './app';
import { entrar } from './entrar';

/**
 * Must be the number of the plan that abrirPoliticas opens by its title, since the tests look up
 * its policies in the store with it.
 */
const MACAE = 142;

const abrirPoliticas = async (page: Page) => {
  await entrar(page, 'ana');
  await page.getByRole('tab', { name: 'Planos' }).click();
  await page.getByText('Inspeção em Macaé').click();
  await page.getByRole('tab', { name: 'Políticas' }).click();
};

test('people justify a violated policy with their own text or a given one, and can delete the justification', async ({
  backend,
  openApp,
}) => {
  // Gives undefined if the policy is missing as well as if it has no justification. The last check
  // means something only because the same lookup found texts before.
  const justificativa = () =>
    backend.dados
      .ler(planos)
      .get(MACAE)
      ?.politicas.find(({ tipo }) => tipo === 'PoliticaPlanoDuplicadoPorPeriodo')?.justificativa;
  const page = await openApp();
  await abrirPoliticas(page);
  // Violated policies come first. This is the last one of them.
  const seletor = page.getByRole('combobox').last();
  // Only the entry for a text of one's own opens a field that has to be confirmed; the others take
  // effect at once.
  const escolher = async (opcao: string) => {
    await seletor.click();
    await page.getByRole('radio', { name: opcao }).click();
  };

  await escolher('Escrever outra justificativa');
  const campo = page.getByRole('textbox', { name: 'Motivo' });
  await campo.fill('A obra mudou de data');
  await page.context().setOffline(true);
  await page.getByRole('button', { name: 'Confirmar' }).click();
  await page.getByText('Você está sem internet').waitFor();
  // The typed text is still there, and can be sent once there is a connection.
  expect(await campo.inputValue()).toBe('A obra mudou de data');
  await page.context().setOffline(false);
  await page.getByRole('button', { name: 'Confirmar' }).click();
  // The field closes only after the text has been accepted; offline it stayed open with its
  // content.
  await campo.waitFor({ state: 'detached' });
  await expect.poll(() => seletor.textContent()).toContain('A obra mudou de data');
  expect(justificativa()).toBe('A obra mudou de data');

  await escolher('Urgência da obra');
  await expect.poll(() => seletor.textContent()).toContain('Urgência da obra');
  expect(justificativa()).toBe('Urgência da obra');

  await escolher('Sem justificativa');
  await page.getByText('Justificativa removida').waitFor();
  expect(justificativa()).toBeUndefined();
});

test('people who unlock a policy are asked first, and their name is shown afterwards', async ({
  backend,
  openApp,
}) => {
  // Holds the stored policy itself, not a copy, so the later checks see what the backend writes
  // into it.
  const bloqueada = backend.dados
    .ler(planos)
    .get(MACAE)
    ?.politicas.find(({ tratamento }) => tratamento === 'bloqueia');
  const ana = backend.dados.ler(pessoas).find(({ id }) => id === 7);
  // The right to unlock comes from a group. It is added before the app opens, so that the button
  // is there when the policies are shown.
  ana?.grupos?.push({ id: 46, nome: 'Controladoria', controlaPlano: false, desbloqueiaPoliticas: true });
  const page = await openApp();
  await abrirPoliticas(page);
  const desbloquear = page.getByRole('button', { name: 'Desbloquear' });
  await desbloquear.click();
  await page.getByRole('button', { name: 'Não' }).click();
  await desbloquear.click();
  // Read while the second question is open: neither the answer Não nor asking again may unlock
  // anything.
  expect(bloqueada?.desbloqueadoPor).toBeUndefined();
  await page.getByRole('button', { name: 'Sim' }).click();
  await page.getByText('Política desbloqueada').waitFor();
  expect(bloqueada?.desbloqueadoPor?.id).toBe(7);
  await page.getByRole('button', { name: 'Desbloqueada por Ana Beatriz Moreira' }).waitFor();
  expect(await page.getByText('Bloqueia o plano').count()).toBe(0);
});
