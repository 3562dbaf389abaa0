/*
 * Follows a flight on the day of travel: check-in, a new time, no connection, and the weather. The
 * tests sign in as ana and mostly open the flight G3-1414 from her agenda. Where something has to
 * last, they check it again after a synchronization or a reload. Some change the back-end's data
 * or cut the app off from it only after the first load, so that the app has something to update or
 * to fall back on.
 */
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { pedidos } from '../backend/dados/pedidos';
import { test } from './app';
import { entrar } from './entrar';

const fazerCheckIn = (page: Page) => page.getByRole('button', { name: 'Fazer check-in' });
const fechar = (page: Page) => page.getByRole('button', { name: 'Fechar' }).click();

test('people check in at their airline, say so when they are back in the app, and it stays marked', async ({
  openApp,
}) => {
  const page = await openApp();
  // The airline's site opens in a page of its own, so the route is set on the context and not on
  // this page.
  await page.context().route(/voegol/, (rota) => rota.fulfill({ body: 'Check-in' }));
  await entrar(page, 'ana');
  await page.getByText('G3-1414').click();
  // Begins to wait before the click. The new page could otherwise open unnoticed.
  const daCia = page.context().waitForEvent('page');
  await fazerCheckIn(page).last().click();
  await page.getByText('Localizador').last().waitFor();
  await page.getByRole('button', { name: 'Continuar' }).click();
  await (await daCia).close();
  // Tells the app that people are back, as closing the other page may not cause this event here.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await page.getByText('Você fez o check-in?').waitFor();
  // Phones may end the app while people use another one.
  await page.reload();
  await page.getByText('Você fez o check-in?').waitFor();
  await page.getByRole('button', { name: 'Sim' }).click();

  /** Checks the marks of the flight that they have checked in for, and of the next one in the same order. */
  const conferir = async () => {
    await page.getByText('G3-1414').first().click();
    await page.getByText('Voo #501').waitFor();
    // The first flight has lost its button, while the second one, on the next tab, must still have
    // it. A mark for the whole order would fail here.
    await expect.poll(() => page.getByRole('dialog').getByText('Fazer check-in').count()).toBe(0);
    await page.getByRole('tab', { name: '2/2' }).click();
    await page.getByRole('dialog').getByText('Fazer check-in').waitFor();
    await fechar(page);
    await page.getByText('Voo #501').waitFor({ state: 'detached' });
  };
  // Called three times: right after the answer, after fresh data from the back-end, and after a
  // restart. The mark has to survive each of them.
  await conferir();
  await page.getByRole('button', { name: 'Sincronizar' }).click();
  await conferir();
  await page.reload();
  await conferir();
});

test('if a flight is moved while people look at it, they see its new time', async ({ backend, openApp }) => {
  const page = await openApp();
  await entrar(page, 'ana');
  await page.getByText('G3-1414').click();
  const ficha = page.getByRole('dialog');
  await ficha.getByText('Localizador').first().waitFor();
  const { reservaEscolhida, reservas = [] } = backend.dados.ler(pedidos).find(({ id }) => id === 501) ?? {};
  // Moves the first flight in the chosen reservation and in the others, so that they agree. A
  // reservation without flights adds nothing to the list.
  for (const voo of [reservaEscolhida, ...reservas].flatMap((reserva) => reserva?.itens[0] ?? [])) {
    // Months count from 1 here: 5 is May, as the text 31/05/2030 below shows.
    Object.assign(voo, { dataInicio: DataHora.de(2030, 5, 31, 9, 10) });
  }
  // Coming back online makes the app load the data again, without a tap on any button.
  await page.context().setOffline(true);
  await page.context().setOffline(false);
  await ficha.getByText('31/05/2030 - 09:10').waitFor();
});

test('offline, a newly started app still shows the whole trip of today', async ({ openApp }) => {
  const page = await openApp();
  await entrar(page, 'ana');
  await page.getByText('G3-1414').waitFor();
  await page.getByRole('button', { name: 'Sincronizar' }).waitFor();
  // Only the back-end is cut off. With the whole context offline, the reload might not even get
  // the page itself.
  await page.context().route('**/api/**', (rota) => rota.abort());
  // Runs before the page's own scripts at the next load, so the app believes from its start that
  // it is offline.
  await page.addInitScript('Object.defineProperty(navigator, "onLine", { get: () => false })');
  await page.reload();
  await page.getByText('Sem internet', { exact: true }).waitFor();
  await page.getByText('G3-1414').click();
  for (const texto of ['Localizador', 'Saída', 'GRU', 'BSB']) {
    await page.getByRole('dialog').getByText(texto, { exact: true }).first().waitFor();
  }
});

test('if the forecasts of both cities are gone, the weather page says that there are none', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  await entrar(page, 'ana');
  const abrirClima = () =>
    page
      .getByRole('button', { name: /^Previsão do tempo/ })
      .first()
      .click();
  await abrirClima();
  // The forecasts have to be there first. The test is about data that disappear, not data that
  // never came.
  await page.getByText('Amanhã', { exact: true }).last().waitFor();
  await page.getByRole('button', { name: 'Voltar' }).click();
  // An empty list with status 200 is a valid answer, so the page must say that there is nothing,
  // and not report a failure.
  backend.fail('GET /api/core.1/expense/climas/PrevisaoProximosDias', { status: 200, body: [] }, 2);
  await abrirClima();
  await page.getByText('Ainda não há previsão do tempo para este voo').waitFor();
});
