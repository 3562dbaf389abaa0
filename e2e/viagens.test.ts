import { expect } from 'vitest';
import { pedidos } from '../backend/dados/pedidos';
import { test } from './app';
import { entrar } from './entrar';

test('of two trips, a plan accepts the first and refuses the second, which then goes to another plan', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  await entrar(page, 'ana');
  await page.getByRole('tab', { name: 'Viagens' }).click();
  await page.getByRole('button', { name: 'Ver só viagens sem plano' }).click();
  const caixa = (rota: string) => page.getByRole('checkbox', { name: `Vincular a um plano: ${rota}` });
  await caixa('GRU/BSB/REC').click();
  await caixa('REC/GRU').click();
  await page.getByRole('button', { name: 'Vincular a um plano (2)' }).click();

  // The latest trip comes first, so the second one to be linked is this one.
  const ida = backend.dados.ler(pedidos).find(({ id }) => id === 501);
  const empresa = ida?.empresa;
  Object.assign(ida ?? {}, { empresa: { ...empresa, id: 99 } });
  await page.getByRole('button', { name: 'Vincular: Visita a clientes em Recife' }).click();
  await page.getByText('A viagem e o plano são de empresas diferentes. Escolha outro plano.').waitFor();
  await page.getByText('Viagem #501').waitFor();
  Object.assign(ida ?? {}, { empresa });
  await page.getByRole('button', { name: 'Escolher outro plano' }).click();
  await page.getByRole('button', { name: 'Vincular: Feira de máquinas em São Paulo' }).click();
  await page.getByText('Vinculado ao plano').waitFor();
  await page.getByRole('button', { name: 'Fechar' }).click();
  await caixa('GRU/BSB/REC').waitFor({ state: 'detached' });
  expect(await caixa('REC/GRU').count()).toBe(0);
  const enviados = backend.requests.filter(({ path }) => path.endsWith('/servicos'));
  expect(enviados.map(({ path, body }) => [path.split('/').at(-2), body])).toEqual(
    [
      ['131', 502],
      ['131', 501],
      ['134', 501],
    ].map(([plano, id]) => [plano, { tipo: 'Aereo', viagem: { id } }]),
  );
});

test('offline, a phone that was switched off shows today’s trip with all its flights', async ({
  openApp,
}) => {
  const page = await openApp();
  await entrar(page, 'ana');
  await page.getByText('G3-1414').waitFor();
  await page.context().route('**/api/**', (rota) => rota.abort());
  await page.addInitScript('Object.defineProperty(navigator, "onLine", { get: () => false })');
  await page.reload();
  await page.getByText('G3-1414').click();
  await page.getByText('Voo #501').waitFor();
  await page.getByRole('tab', { name: '2/2' }).click();
  await page.getByRole('dialog').getByText('G3-1712').waitFor();
});
