/*
 * Plays an auditor who checks the receipts of plan 136, one by one or all at once. Slow images, a
 * refusal and a changed amount are arranged in the back-end between the taps, so the order of the
 * steps matters.
 */
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import { planos } from '../backend/dados/planos';
import { test } from './app';
import { entrar } from './entrar';
import { tocar } from './tocar';

const CONFERENCIA = 'POST /api/core.1/expense/planos/136/conferencia';
const RECIBO_DO_HOTEL = 'comprovantes/136301/';
/**
 * The limit of one second is the point: a receipt that was fetched ahead appears in time, while
 * one that is fetched now would take 20 seconds.
 */
const comprovante = (page: Page) =>
  page.getByRole('button', { name: 'Comprovante' }).filter({ visible: true }).waitFor({ timeout: 1000 });

test('an auditor checks one receipt after the other, until the plan is gone from the list and the agenda', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  const campo = (name: string) => page.getByRole('textbox', { name });
  await entrar(page, 'diego');
  await page.getByText('Obra em Joinville').click();
  await tocar(page, 'Iniciar conferência');
  await page.getByText('1 de 4').waitFor();
  await comprovante(page);

  // The app fetches the next receipt while people look at this one.
  await expect.poll(() => backend.requests.some(({ path }) => path.includes(RECIBO_DO_HOTEL))).toBe(true);
  // Set after the hotel's receipt was asked for, so it slows down later images.
  backend.delay('GET /api/core.1/expense/comprovantes/*/imagem', 20_000, 9);
  await tocar(page, 'Conferir');
  await page.getByRole('heading', { name: 'Hotel da obra' }).waitFor();
  await comprovante(page);

  await campo('Valor conferido').fill('150,00');
  await campo('Observações').fill('Sem o frigobar');
  backend.fail(CONFERENCIA, { status: 422, body: { message: 'Acima do limite' } });
  await tocar(page, 'Conferir');
  await page.getByRole('alert').filter({ hasText: 'Hotel da obra”: Acima do limite' }).waitFor();
  // The refusal applied once. The auditor is still at the hotel and can send it again.
  await tocar(page, 'Conferir');
  await page.getByRole('heading', { name: 'Táxis da semana' }).waitFor();
  // A remark belongs to one receipt and must not move on to the next.
  expect(await campo('Observações').inputValue()).toBe('');
  await tocar(page, 'Conferir');
  await tocar(page, 'Devolver');
  await page.getByText('Conferência finalizada').waitFor();
  const { despesas = [] } = backend.dados.ler(planos).get(136) ?? {};
  // The hotel has the typed 150 and the returned expense has no checked amount.
  expect(despesas.map(({ valorConferido }) => valorConferido?.total)).toEqual([100, 150, 300, undefined]);

  await tocar(page, 'Fechar');
  await page.getByText('Obra em Joinville').waitFor({ state: 'detached' });
  await page.getByRole('tab', { name: 'Mais' }).click();
  await page.getByText('Conferências').click();
  await page
    .getByRole('button', { name: /Obra em Chapecó/ })
    .last()
    .waitFor();
  expect(await page.getByText('Obra em Joinville').count()).toBe(0);
});

test('the second half of a double tap accepts no amount that has changed between the two', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  await entrar(page, 'diego');
  await page.getByText('Obra em Joinville').click();
  const todos = page.getByRole('button', { name: 'Conferir todos' });
  await todos.waitFor();
  // The app must have asked for the plan before the amount changes, or it would know the new one
  // from the start.
  await expect.poll(() => backend.requests.some(({ path }) => path.endsWith('/planos/136'))).toBe(true);
  const hotel = backend.dados.ler(planos).get(136)?.despesas[1];
  const valor = { valorBase: 900, total: 900, totalConvertido: 900 };
  Object.assign(hotel ?? {}, { valor, valorOriginal: valor, valorSolicitado: valor });

  // What a finger would hit in the moment in which the new total appears.
  const atingido = todos.evaluate(
    (botao) =>
      new Promise((responder) => {
        // Measured before the first tap, so it is the place where the second would land.
        const { x, y, width, height } = botao.getBoundingClientRect();
        new MutationObserver(() => {
          // Observers run right after the change to the page and before it is painted, so this
          // catches the earliest moment of the new total.
          if (!document.body.textContent.includes('1.480,00')) return;
          responder(botao.contains(document.elementFromPoint(x + width / 2, y + height / 2)));
        }).observe(document.body, { subtree: true, childList: true, characterData: true });
      }),
  );
  // Clicked after the observer was started but before its result is awaited: the click causes the
  // change that it waits for.
  await todos.click();
  expect(await atingido).toBe(false);
});
