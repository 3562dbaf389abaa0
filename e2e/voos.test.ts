/*
 * Searches for flights as people do, from the two airports to the list of results, and reads the
 * departure airports in the requests to tell how many directions were asked for. The same form is
 * used for a round trip, then for one way, and at last the back-end fails. Each stage builds on
 * the one before: the flights that must stay after the failure are those of the one-way search.
 */
import { expect } from 'vitest';
import { test } from './app';
import { entrar } from './entrar';

test('a round trip searches both directions, one way only one; without an answer, flights that were found before stay', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  await entrar(page, 'ana');
  await page.getByRole('button', { name: 'Adicionar' }).click();
  await page.getByText('Encontre passagens aéreas').click();
  for (const [campo, texto, aeroporto] of [
    ['Saindo de', 'guarulhos', 'GRU - São Paulo, Guarulhos'],
    ['Chegando em', 'rec', 'REC - Recife, Guararapes'],
  ] as const) {
    await page.getByRole('button', { name: campo }).click();
    await page.getByRole('textbox', { name: 'Cidade ou código' }).fill(texto);
    // The page stays in its place while the sheet with the field slides in.
    expect(await page.evaluate(() => scrollY)).toBe(0);
    await page.getByRole('dialog').getByText(aeroporto).click();
  }
  const buscar = page.getByRole('button', { name: 'Buscar voos' });
  // Too early on purpose: without dates, the form must complain.
  await buscar.click();
  await page.getByRole('alert').getByText('Escolha os dias da ida e da volta').waitFor();
  await page.getByRole('button', { name: 'Quando' }).click();
  // Choose the next month: all its days are still in the future.
  await page.getByRole('dialog').getByRole('button').nth(2).click();
  // Exact, because 10 could also be part of a longer text on the page.
  await page.getByText('10', { exact: true }).click();
  await page.getByText('14', { exact: true }).click();
  await page.getByText('OK', { exact: true }).click();
  await buscar.click();

  const detalhes = (voo: string) => page.getByRole('button', { name: `Detalhes: ${voo}` });
  await detalhes('GOL 1712').click();
  await page.getByText('1.310,00').waitFor();
  await page.getByRole('tab', { name: 'Volta' }).click();
  await detalhes('GOL 1713').waitFor();
  // Takes each word that follows `IataOrigem>` in the request's text. A round trip from GRU to REC
  // names both, which gives `GRU,REC`, and one way gives `GRU`.
  const trechosPedidos = () =>
    backend.requests
      .filter(({ path }) => path.endsWith('/ReservaAereo.asmx'))
      .map(({ text }) => text.match(/(?<=IataOrigem>)\w+/g)?.join());
  // A single entry: both directions are asked for in one request.
  expect(trechosPedidos()).toEqual(['GRU,REC']);

  await page.getByRole('button', { name: 'Voltar' }).click();
  await page.getByRole('radio', { name: 'Só ida' }).click();
  await buscar.click();
  await detalhes('GOL 1712').waitFor();
  expect(await page.getByRole('tab', { name: 'Volta' }).count()).toBe(0);
  // The first search is still in the record, so the new one is added behind it.
  expect(trechosPedidos()).toEqual(['GRU,REC', 'GRU']);

  backend.fail('POST /1.21/ReservaAereo.asmx', { status: 500 });
  await page.getByRole('button', { name: 'Sincronizar' }).click();
  await page.getByText('Não conseguimos atualizar os voos. Estes podem ter mudado.').waitFor();
  // The old flights stay under the warning, and the list isn't emptied.
  await detalhes('GOL 1712').waitFor();
});
