/*
 * Checks the welcome screen, which people see before the login: its language, the licensee's name
 * and colour, its answer to a failing back-end, and its frame in wide windows.
 */
import { expect } from 'vitest';
import { licenciados } from '../backend/dados/licenciados';
import { test } from './app';

test('greets in the licensee’s name, in the device’s language', async ({ openApp }) => {
  const page = await openApp();
  await page.getByText('Boas-vindas ao Quelvar').waitFor();
  await page.getByText('Suas viagens e despesas com Grupo Tamarindo').waitFor();
  const english = await openApp({ locale: 'en-US' });
  await english.getByText('Welcome to Quelvar').waitFor();
});

test('wears the colour that the licensee asks for', async ({ backend, openApp }) => {
  const parametros = backend.dados.ler(licenciados)[0]?.parametros ?? [];
  // Without this switch the licensee's colour isn't asked for; parameters hold texts, hence 'true'
  // in quotes.
  for (const parametro of parametros) if (parametro.chave === 'UsaAppCustomizavel') parametro.valor = 'true';
  const page = await openApp();
  await page.getByText('Boas-vindas ao Quelvar').waitFor();
  const colours = () =>
    page.locator('div').evaluateAll((all) => all.map((each) => getComputedStyle(each).backgroundColor));
  // Polled, as the colour may come after the text. One element that wears it is enough.
  await expect.poll(colours).toContain('rgb(10, 163, 73)');
});

test('a back-end in trouble is said in plain words, reported, and asked again', async ({
  backend,
  openApp,
}) => {
  // The body holds a password on purpose: the report must tell of the failure without repeating
  // the answer. The failure applies once, so the retry below succeeds.
  backend.fail('GET /api/core.1/licenciados/121', { status: 500, body: '<html>senha=Senha1</html>' });
  const page = await openApp();
  await page.getByText('Não conseguimos falar com o servidor').waitFor();
  await expect.poll(() => backend.relatorios).toHaveLength(1);
  const relatorio = JSON.stringify(backend.relatorios);
  // Class names must survive the build: reports tell by them where it happened.
  expect(relatorio).toContain('BoasVindasBloc');
  expect(relatorio).not.toContain('Senha1');

  await page.getByText('Tentar novamente').click();
  await page.getByText('Boas-vindas ao Quelvar').waitFor();
});

test('a wide window shows the app in the size of a phone', async ({ openApp }) => {
  const page = await openApp({ viewport: { width: 1280, height: 900 }, isMobile: false });
  const app = page.frameLocator('iframe');
  await app.getByText('Boas-vindas ao Quelvar').waitFor();
  // The app runs inside the frame, and a search of the page doesn't look into frames. Zero shows
  // that it isn't drawn twice.
  expect(await page.getByText('Boas-vindas ao Quelvar').count()).toBe(0);
});
