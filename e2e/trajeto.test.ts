/*
 * Checks that each recorded drive reaches the back-end once, whatever happens to the connection or
 * the answer. The first test moves a simulated position while offline, then loses the answer and
 * reloads, which stands for a killed app. The second leaves one drive without an answer and
 * records another. Both count the requests as well as look at the app, since a drive that was sent
 * twice might look right on the screen.
 */
import { expect } from 'vitest';
import { planos } from '../backend/dados/planos';
import { test } from './app';
import { comecarTrajeto } from './comecarTrajeto';
import { entrar } from './entrar';
import { tocar } from './tocar';

const NOVA = 'tracking/NovaDespesaPorTracking';

test('a drive is recorded behind other screens, and sent once with its route, even if the app is killed and an answer is lost', async ({
  backend,
  openApp,
}) => {
  // `avancar` changes this object, so each step starts where the last one ended.
  const lugar = { latitude: -23.5614, longitude: -46.6559 };
  const page = await openApp({ geolocation: lugar, permissions: ['geolocation'] });
  /** Moves on by some 40 metres. The pause keeps the car below the speed that the app believes. */
  const avancar = async () => {
    await page.waitForTimeout(700);
    // At this latitude, a degree of longitude is about 102 km, so 0.0004 degrees are about 41
    // metres.
    lugar.longitude -= 0.0004;
    await page.context().setGeolocation(lugar);
  };
  const enviados = () =>
    backend.requests.filter(({ path }) => path.endsWith(NOVA)).map(({ body }) => body as object);
  // Searches all plans, so it doesn't matter which one the drive was added to.
  const despesas = () =>
    [...backend.dados.ler(planos).values()].flatMap((plano) =>
      plano.despesas.filter(({ unidade, idOffline }) => unidade === 'km' && idOffline),
    );

  await entrar(page, 'ana');
  await page.getByText('Ingresso da feira').first().waitFor();
  await comecarTrajeto(page);
  await page.getByText('Registrando seu trajeto').waitFor();
  // From here on nothing can be sent, so the distance below has to come from the phone alone.
  await page.context().setOffline(true);
  // Four steps of about 41 metres make some 0.16 km, which the display shows as 0,1 and one more
  // digit.
  for (let i = 0; i < 4; i++) await avancar();
  await page.getByText(/^0,1\d$/).waitFor();
  await page.keyboard.press('Escape');
  await page.getByRole('tab', { name: 'Planos' }).click();
  await page.getByRole('button', { name: /^Trajeto em andamento/ }).waitFor();

  // Has to be set before the connection returns, as the drive may be sent right then.
  backend.dropAfterStoring(`POST /api/core.1/${NOVA}`);
  await page.context().setOffline(false);
  await page.reload();
  await expect.poll(enviados).toHaveLength(1);
  await page.getByRole('button', { name: 'Sincronizar' }).click();
  // The entry that waits to be sent must go away, although the first answer never came.
  await expect.poll(async () => (await page.getByText(/^0,1\d km em 0 min$/).count()) === 0).toBe(true);
  // With one digit, `closeTo` accepts a difference below 0.05, so anything between 0.07 and 0.17
  // km passes.
  expect(enviados()).toEqual([expect.objectContaining({ distanciaEmKm: expect.closeTo(0.12, 1) })]);
  expect(despesas()).toHaveLength(1);
});

test('if the back-end doesn’t answer after a drive, the next one can begin, and both arrive once', async ({
  backend,
  openApp,
}) => {
  const lugar = { latitude: -23.5614, longitude: -46.6559 };
  const page = await openApp({ geolocation: lugar, permissions: ['geolocation'] });
  // The numbers that the app itself gives its drives. They tell a repeated request from a second
  // drive.
  const numeros = () =>
    backend.requests
      .filter(({ path }) => path.endsWith(NOVA))
      .map(({ body }) => (body as { readonly idDespesaOffline: number }).idDespesaOffline);
  await entrar(page, 'ana');
  await page.getByText('Ingresso da feira').first().waitFor();
  await comecarTrajeto(page);
  backend.holdAfterStoring(`POST /api/core.1/${NOVA}`);
  await tocar(page, 'Encerrar trajeto');
  await page.getByText('Encerrando seu trajeto').waitFor();
  await expect.poll(numeros).toHaveLength(1);
  await tocar(page, 'Fechar');
  await page.getByText('Encerrando seu trajeto').waitFor({ state: 'detached' });

  await tocar(page, 'Adicionar');
  await tocar(page, /^Despesa por km/);
  await tocar(page, 'Ok');
  await tocar(page, 'Começar trajeto');
  await tocar(page, 'Encerrar trajeto');
  await page.getByText('Trajeto concluído').waitFor();
  await tocar(page, 'Fechar');
  const espera = page.getByText(/km em 0 min$/);
  // The entry has to be seen before the reload. Otherwise, its absence afterwards would prove
  // nothing.
  await espera.waitFor();
  await page.reload();
  await page.getByText('G3-1414').waitFor();
  await espera.waitFor({ state: 'detached' });
  // Two requests with two different numbers. If one drive had been repeated, there would be more
  // requests than numbers.
  expect([numeros().length, new Set(numeros()).size]).toEqual([2, 2]);
});
