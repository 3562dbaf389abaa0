import { expect } from 'vitest';
import { test } from './app';
import { entrar } from './entrar';

test('plans load page by page; a search begins with the fourth letter, and closing it shows the list again', async ({
  backend,
  openApp,
}) => {
  const consultas = () =>
    backend.requests.filter(({ path }) => path === '/api/core.1/expense/planos').map(({ query }) => query);
  const page = await openApp();
  await entrar(page, 'ana');
  await page.getByRole('tab', { name: 'Planos' }).click();
  await page.getByText('Feira de máquinas em São Paulo').waitFor();

  const mais = page.getByRole('button', { name: 'CARREGAR MAIS' });
  await mais.click();
  await expect.poll(() => consultas().at(-1)?.['$skip']).toBe('15');
  await mais.click();
  await mais.waitFor({ state: 'detached' });
  expect(consultas().at(-1)?.['$skip']).toBe('30');
  await page.getByText('Audiência pública do metrô').waitFor();

  await page.getByRole('button', { name: 'Buscar' }).click();
  const campo = page.getByRole('textbox', { name: 'Buscar por título ou número' });
  const antes = consultas().length;
  await campo.pressSequentially('Man');
  await campo.press('u');
  await page.getByText('Manutenção em Betim').waitFor();
  expect(consultas().slice(antes)).toMatchObject([{ descricao: 'Manu' }]);
  await campo.fill('0238');
  await page.getByText('Reunião de encerramento do consórcio').waitFor();
  expect(consultas().at(-1)).toMatchObject({ NumeroPlano: '0238' });

  await page.getByRole('button', { name: 'Voltar' }).click();
  await page.getByText('Feira de máquinas em São Paulo').waitFor();
});
