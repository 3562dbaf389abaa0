/*
 * Checks rides in two places: the prices on the way to a destination, and the list of past rides
 * that can be linked to a plan. Both tests work through the screens first and then look at the
 * requests that the back-end has recorded, so that a right screen with a wrong request still
 * fails.
 */
import { expect } from 'vitest';
import { test } from './app';
import { entrar } from './entrar';

test('a flight leads to the prices of rides to its airport, and another place to other prices', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  await page.context().grantPermissions(['geolocation']);
  // The place is set before the login, so it is known by the time the app asks for prices.
  await page.context().setGeolocation({ latitude: -23.5614, longitude: -46.6559 });
  await entrar(page, 'ana');
  await page.getByText('G3-1414').click();
  await page.getByRole('button', { name: 'Ir ao aeroporto' }).click();
  await page.getByRole('button', { name: 'Uber' }).click();
  await page.getByText('31,4 km · 50 min').waitFor();
  await page.getByRole('button', { name: /^UberX/ }).waitFor();

  await page.getByRole('button', { name: /^Para onde/ }).click();
  await page.getByPlaceholder('Digite um endereço').fill('Rua das Acácias');
  await page.getByRole('button', { name: 'Rua das Acácias', exact: true }).click();
  await page.getByText('4,6 km').waitFor();
  await page.getByRole('button', { name: /^UberX/ }).waitFor();
  expect(await page.getByText('31,4 km').count()).toBe(0);
  const pedidas = backend.requests.filter(({ path }) => path === '/api2/go/v1/estimativas');
  // The exact list proves two things: the flight alone gave the first destination, and choosing an
  // address asked for prices once more, not several times.
  expect(pedidas.map(({ query }) => query['enderecoDestino'])).toEqual([
    'Aeroporto Guarulhos - São Paulo - SP',
    'Rua das Acácias',
  ]);
});

test('a ride that is linked to a plan leaves the list of those without one', async ({ backend, openApp }) => {
  const page = await openApp();
  await entrar(page, 'ana');
  await page.getByRole('tab', { name: 'Viagens' }).click();
  await page.getByRole('tab', { name: 'Corridas' }).click();
  await page.getByRole('button', { name: 'Ver só viagens sem plano' }).click();
  const caixa = page.getByRole('checkbox', { name: /Avenida dos Engenheiros, 900 → Aeroporto/ });
  // Several rides may have the same route; one is enough, and the button then counts it as (1).
  await caixa.first().click();
  await page.getByRole('button', { name: 'Vincular a um plano (1)' }).click();
  await page.getByRole('button', { name: 'Vincular: Visita a clientes em Recife' }).click();
  await page.getByText('Vinculado ao plano').waitFor();
  await page.getByRole('button', { name: 'Fechar' }).click();
  // Once the linked ride has left the list, no button may still count a selected one.
  await page.getByRole('button', { name: /\(1\)/ }).waitFor({ state: 'detached' });
  expect(backend.requests.find(({ path }) => path.endsWith('/131/servicos'))?.body).toEqual({
    tipo: 'Taxi',
    taxi: { id: 733 },
  });
});
