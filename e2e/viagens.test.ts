/*
 * Checks how trips and rides get linked to plans, and that a trip of today can be read offline.
 * The first test links two trips at once and makes the back-end refuse one, by changing that
 * trip's company for a while. The second changes the links behind the app's back and synchronizes.
 * What the app shows is compared with the requests it sent, so that a trip that was already linked
 * isn't sent again unnoticed.
 */
import { expect } from 'vitest';
import { corridas } from '../backend/dados/corridas';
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
  // The order of these clicks doesn't decide the order of the requests: this trip is chosen first,
  // but sent second.
  await caixa('GRU/BSB/REC').click();
  await caixa('REC/GRU').click();
  await page.getByRole('button', { name: 'Vincular a um plano (2)' }).click();

  // The latest trip comes first, so the second one to be linked is this one.
  const ida = backend.dados.ler(pedidos).find(({ id }) => id === 501);
  const empresa = ida?.empresa;
  // A copy gets the other number, so the company in `empresa` stays as it was and can be put back
  // below.
  Object.assign(ida ?? {}, { empresa: { ...empresa, id: 99 } });
  await page.getByRole('button', { name: 'Vincular: Visita a clientes em Recife' }).click();
  await page.getByText('A viagem e o plano são de empresas diferentes. Escolha outro plano.').waitFor();
  await page.getByText('Viagem #501').waitFor();
  // Must come before the second plan is chosen, or that one would be refused as well.
  Object.assign(ida ?? {}, { empresa });
  await page.getByRole('button', { name: 'Escolher outro plano' }).click();
  await page.getByRole('button', { name: 'Vincular: Feira de máquinas em São Paulo' }).click();
  await page.getByText('Vinculado ao plano').waitFor();
  await page.getByRole('button', { name: 'Fechar' }).click();
  // Both trips must leave the list, as it only shows those without a plan.
  await caixa('GRU/BSB/REC').waitFor({ state: 'detached' });
  expect(await caixa('REC/GRU').count()).toBe(0);
  const enviados = backend.requests.filter(({ path }) => path.endsWith('/servicos'));
  // The plan's number is the last part but one of the path: `131/servicos` gives 131. Trip 502
  // goes to plan 131 and is accepted. Trip 501 is refused there, and only this one goes on to plan
  // 134.
  expect(enviados.map(({ path, body }) => [path.split('/').at(-2), body])).toEqual(
    [
      ['131', 502],
      ['131', 501],
      ['134', 501],
    ].map(([plano, id]) => [plano, { tipo: 'Aereo', viagem: { id } }]),
  );
});

test('once a past trip and a ride are linked to a plan elsewhere, the agenda doesn’t ask for one any more', async ({
  backend,
  openApp,
}) => {
  const viagem = backend.dados.ler(pedidos).find(({ id }) => id === 510);
  const corrida = backend.dados.ler(corridas).find(({ id }) => id === 733);
  // Takes the trip out of its plan before the app opens, so that the agenda has a reason to ask.
  Object.assign(viagem ?? {}, { idPlano: undefined });
  // Lists only have the rows in sight, so the screen is tall enough to hold both buttons at once.
  const page = await openApp({ viewport: { width: 390, height: 3000 } });
  await entrar(page, 'ana');
  const vincular = (de: string) => page.getByRole('button', { name: `Vincular a um plano: ${de}` });
  const ambos = [vincular('G3-1008'), vincular('Avenida dos Engenheiros, 900 → Aeroporto de Guarulhos')];
  // Both must be there first, or their absence at the end would prove nothing.
  for (const botao of ambos) await botao.waitFor();
  for (const cada of [viagem, corrida]) Object.assign(cada ?? {}, { idPlano: 131 });
  await page.getByRole('button', { name: 'Sincronizar' }).click();
  for (const botao of ambos) await botao.waitFor({ state: 'detached' });
});

test('offline, a phone that was switched off shows today’s trip with all its flights', async ({
  openApp,
}) => {
  const page = await openApp();
  await entrar(page, 'ana');
  await page.getByText('G3-1414').waitFor();
  await page.context().route('**/api/**', (rota) => rota.abort());
  // Together with the blocked requests, this makes the app start without a connection. All that it
  // shows now was kept on the phone.
  await page.addInitScript('Object.defineProperty(navigator, "onLine", { get: () => false })');
  await page.reload();
  await page.getByText('G3-1414').click();
  await page.getByText('Voo #501').waitFor();
  // The second flight isn't on the agenda's entry that was tapped, so this shows that the whole
  // trip was kept.
  await page.getByRole('tab', { name: '2/2' }).click();
  await page.getByRole('dialog').getByText('G3-1712').waitFor();
});
