/*
 * Checks how the list of plans asks for its data and how it behaves while it changes. The first
 * test follows the queries that the backend records while pages are added and a search is typed;
 * the second measures where a row stands before and after a new plan arrives. Both sign in as ana
 * and wait for a known plan before they touch the list.
 */
import { expect } from 'vitest';
import { planos } from '../backend/dados/planos';
import { test } from './app';
import { entrar } from './entrar';

test('plans load page by page; a search begins with the fourth letter, and closing it shows the list again', async ({
  backend,
  openApp,
}) => {
  // Comparing the whole path keeps out requests for single plans, whose paths go on with a number.
  const consultas = () =>
    backend.requests.filter(({ path }) => path === '/api/core.1/expense/planos').map(({ query }) => query);
  const page = await openApp();
  await entrar(page, 'ana');
  await page.getByRole('tab', { name: 'Planos' }).click();
  await page.getByText('Feira de máquinas em São Paulo').waitFor();

  const mais = page.getByRole('button', { name: 'CARREGAR MAIS' });
  await mais.click();
  // Each page has 15 plans, so the second starts after 15 and the third after 30. The button goes
  // away with the last page.
  await expect.poll(() => consultas().at(-1)?.['$skip']).toBe('15');
  await mais.click();
  await mais.waitFor({ state: 'detached' });
  expect(consultas().at(-1)?.['$skip']).toBe('30');
  await page.getByText('Audiência pública do metrô').waitFor();

  await page.getByRole('button', { name: 'Buscar' }).click();
  const campo = page.getByRole('textbox', { name: 'Buscar por título ou número' });
  // Remembers how many queries the list has made, so that the slice below holds only those of the
  // search.
  const antes = consultas().length;
  await campo.pressSequentially('Man');
  await campo.press('u');
  // The array must have exactly one entry. A query after M, Ma or Man would make it longer and
  // fail the test.
  await expect.poll(() => consultas().slice(antes)).toMatchObject([{ descricao: 'Manu' }]);
  await page.getByText('Manutenção em Betim').waitFor();
  await campo.fill('0238');
  // Digits are sent as a plan number instead of a description, with the leading zero kept.
  await expect.poll(() => consultas().at(-1)).toMatchObject({ NumeroPlano: '0238' });
  await page.getByText('Reunião de encerramento do consórcio').waitFor();

  await page.getByRole('button', { name: 'Voltar' }).click();
  await page.getByText('Feira de máquinas em São Paulo').waitFor();
});

test('to people at the end of the list, rows stay in their place when new plans come in above', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  await entrar(page, 'ana');
  await page.getByRole('tab', { name: 'Planos' }).click();
  await page.getByText('Feira de máquinas em São Paulo').waitFor();
  await page.getByRole('button', { name: 'CARREGAR MAIS' }).scrollIntoViewIfNeeded();
  // The list notes the first row in sight once it has come to rest.
  await page.waitForTimeout(1000);
  const ultimo = page.getByRole('button', { name: /#\d+/ }).last();
  // Name and position are noted now, because the locator is resolved anew and could mean another
  // row after the refresh.
  const [nome, antes] = [await ultimo.innerText(), await ultimo.boundingBox()];

  const todos = backend.dados.ler(planos);
  const recife = todos.get(131);
  if (!recife) throw new Error('The plan is missing');
  // Copying descriptors takes over getters as getters, whereas a spread would store their present
  // values. The empty target keeps the original plan unchanged.
  const novo = Object.defineProperties({}, Object.getOwnPropertyDescriptors(recife)) as typeof recife;
  todos.set(9001, Object.assign(novo, { id: 9001, dataInicio: backend.dados.hoje.mais({ dias: 20 }) }));
  // Only then the list is old enough.
  await page.waitForTimeout(5000);
  // The wait starts before the click, so a quick answer isn't missed.
  const atualizada = page.waitForResponse(/expense\/planos\?/);
  await page.getByRole('button', { name: 'Sincronizar' }).click();
  await atualizada;
  await page.waitForTimeout(1000);
  const depois = await page.getByRole('button', { name: nome.split('\n')[0] ?? '' }).boundingBox();
  // A precision of -1 allows a difference of less than 5 pixels: for a row at 400, 404 passes and
  // 406 doesn't.
  expect(depois?.y).toBeCloseTo(antes?.y ?? 0, -1);
});
