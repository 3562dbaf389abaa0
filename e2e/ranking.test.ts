/*
 * Opens the ranking as ana and checks that its order follows the data of the backend, that she can
 * compare herself with others, and that tiny or empty data can still be shown. The tests alter the
 * stored ranking or an answer and then press Sincronizar to make the page read it again. outros
 * turns the rows into names, so an order can be compared as a plain list.
 */
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import { ranking } from '../backend/dados/ranking';
import { test } from './app';
import { entrar } from './entrar';

async function abrirRanking(page: Page): Promise<void> {
  await entrar(page, 'ana');
  await page.getByRole('tab', { name: 'Mais' }).click();
  await page.getByRole('menuitem', { name: 'Ranking' }).click();
  await page.getByText('Quelvar Ranking').waitFor();
}

/** The people with whom Ana can compare herself, in the order of the list. */
const outros = async (page: Page) =>
  (await page.getByRole('button', { name: /Pontuação/ }).allInnerTexts()).map(
    (texto) => /[A-ZÀ-Ú][a-zà-ú]+ [^\n]+/.exec(texto)?.[0],
  );

test('people see the first ten, themselves below, and can compare themselves with somebody', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  await abrirRanking(page);
  await page.getByText('Sua posição na comunidade Quelvar: 157º').waitFor();
  const antes = await outros(page);
  expect(antes).toHaveLength(10);
  expect(antes.slice(0, 2)).toEqual(['Carla Nogueira', 'Fábio Rezende']);

  const [carla, fabio] = [9, 12].map((id) =>
    backend.dados.ler(ranking).find(({ usuario }) => usuario.id === id),
  );
  if (!carla || !fabio) throw new Error('They are the first two');
  // Exchanging the categories exchanges the points of the two, so only the first two names may
  // swap; the other eight must stay as they were.
  [carla.categorias, fabio.categorias] = [fabio.categorias, carla.categorias];
  await page.getByRole('button', { name: 'Sincronizar' }).click();
  await expect.poll(() => outros(page)).toEqual(['Fábio Rezende', 'Carla Nogueira', ...antes.slice(2)]);

  await page.getByRole('tab', { name: 'Economia' }).click();
  await page.getByRole('button', { name: /Iara Campos/ }).click();
  const duelo = page.getByRole('dialog', { name: 'Duelo' });
  await duelo.getByText('Antecedência').waitFor();
  expect(await duelo.getByRole('group', { name: 'Iara Campos' }).count()).toBe(3);
  // The duel has an entry in the history. Going back must close only the dialog and leave the
  // chosen tab selected.
  await page.goBack();
  await duelo.waitFor({ state: 'detached' });
  expect(await page.getByRole('tab', { name: 'Economia' }).getAttribute('aria-selected')).toBe('true');
});

test('a ranking of two people without any category can be shown, too', async ({ backend, openApp }) => {
  const page = await openApp();
  const todos = backend.dados.ler(ranking);
  // Empties and refills the same array, since a new one would leave the store unchanged. The
  // filter has finished before splice removes anything, because arguments are evaluated first.
  todos.splice(0, todos.length, ...todos.filter(({ usuario }) => usuario.id === 7 || usuario.id === 9));
  await abrirRanking(page);
  await page.getByRole('button', { name: /Carla Nogueira/ }).waitFor();

  // Used here to give a successful but empty answer, so the page gets no categories. Carla's row
  // must go, while Ana's own name is still shown.
  backend.fail('GET /api/reports.1/ranking/0/GetCategorias', { status: 200, body: {} });
  await page.getByRole('button', { name: 'Sincronizar' }).click();
  await page.getByRole('button', { name: /Carla Nogueira/ }).waitFor({ state: 'detached' });
  await page.getByText('Ana Beatriz Moreira').last().waitFor();
});
