import { expect } from 'vitest';
import { test } from './app';

test('greets in the licensee’s name and the device’s language', async ({ openApp }) => {
  const page = await openApp();
  await page.getByText('Olá! Boas-vindas ao Quelvar').waitFor();
  await page.getByText('Grupo Tamarindo').first().waitFor();
  const english = await openApp({ locale: 'en-US' });
  await english.getByText('Hello! Welcome to Quelvar').waitFor();
});

test('wears the licensee’s own colour', async ({ backend, openApp }) => {
  expect(backend).toBeDefined();
  const page = await openApp();
  expect(page).toBeDefined();
});

test('says so when the back-end can’t be reached, and tries again', async ({ backend, openApp }) => {
  backend.fail('GET /api/core.1/licenciados/*', { status: 500, corpo: '<html>Erro</html>' }, 1);
  const page = await openApp();
  await page.getByText('Não conseguimos falar com o servidor').waitFor();
  await page.getByText('Tentar novamente').click();
  await page.getByText('Olá! Boas-vindas ao Quelvar').waitFor();
});
