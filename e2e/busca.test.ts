/*
 * Types into the search and watches both the results and the requests that reach the back-end. The
 * answers are delayed so that a late one meets a newer text in the field.
 */
import { expect } from 'vitest';
import { test } from './app';
import { entrar } from './entrar';
import { rolarAte } from './rolarAte';

const ROTA = 'GET /api/core.1/busca/universal';

test('results from the device appear at once, those of the back-end after them; records that the device lacks are fetched', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  await entrar(page, 'ana');
  await page.getByRole('heading', { name: 'Hoje' }).first().waitFor();
  await page.getByRole('button', { name: 'Buscar' }).click();
  const campo = page.getByRole('textbox', { name: /^Buscar/ });
  const buscas = () => backend.requests.filter(({ path }) => path.endsWith('/busca/universal')).length;
  // Three letters are one too few: a hint appears, and no request may go out.
  await campo.fill('fei');
  await page.getByText('Digite pelo menos 4 letras').waitFor();
  expect(buscas()).toBe(0);

  // Holds an answer back for three seconds, so that it arrives when “curitiba” is already in the
  // field.
  backend.delay(ROTA, 3000);
  await campo.fill('feir');
  const feira = page.getByRole('button', { name: /Feira de máquinas/ });
  await feira.waitFor();
  await campo.fill('curitiba');
  await page.getByRole('button', { name: /Treinamento em Curitiba/ }).waitFor();
  // Two requests, for “feir” and “curitiba”; “fei” has caused none.
  await expect.poll(buscas).toBe(2);
  // By now the answer to the first search has come. It must not appear, since people have searched for something else.
  await page.waitForTimeout(3500);
  expect(await feira.count()).toBe(0);

  // The results were for another text.
  await campo.fill('cur');
  await page.getByRole('button', { name: /Treinamento em Curitiba/ }).waitFor({ state: 'detached' });

  // Keyboards add a space after a completed word.
  await campo.fill('recife ');
  await page.getByRole('button', { name: /^#525/ }).click();
  await page.getByRole('dialog', { name: 'Viagem #525' }).getByText('Ver pedido').waitFor();
  // The trip's details came by a request for its own number, not from the device.
  expect(backend.requests.some(({ path }) => path.endsWith('/525'))).toBe(true);
});

test('people who close the search find the agenda where they left it', async ({ openApp }) => {
  const page = await openApp();
  await entrar(page, 'ana');
  await page.getByRole('heading', { name: 'Hoje' }).first().waitFor();
  const plano = page.getByText('Táxi até o aeroporto').first();
  await rolarAte(plano, 600);
  // Gives the scrolling time to settle; a position measured in motion wouldn't be found again.
  await page.waitForTimeout(500);
  const { y } = (await plano.boundingBox()) ?? {};
  await page.getByRole('button', { name: 'Buscar' }).click();
  await page.getByRole('textbox', { name: /^Buscar/ }).fill('recife');
  await page.getByRole('button', { name: /^#501/ }).waitFor();
  await page.getByRole('button', { name: 'Voltar' }).click();
  // The results have to be gone before the agenda is measured.
  await page.getByRole('button', { name: /^#501/ }).waitFor({ state: 'detached' });
  expect((await plano.boundingBox())?.y).toBe(y);
});
