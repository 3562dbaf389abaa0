/*
 * Tests what people see of messages that the back-end pushes, whether the app is open, closed or
 * in use. The usual order is to log in, wait until `temAppAberto` reports the person's app as
 * open, and only then call `push`. Without that wait, the message could be sent before the app is
 * listening. Some tests first change the status of plan items in the back-end's data, so that
 * exactly the plans they need are waiting.
 */
import { expect } from 'vitest';
import { esperaAutorizacaoDe, itensDe } from '../backend/dados/plano';
import { planos } from '../backend/dados/planos';
import { entrar as entrarPelaApi } from '../backend/testes/cliente';
import { test } from './app';
import { chegarAHome, entrar } from './entrar';
import { tocar } from './tocar';

/**
 * Ids by which the back-end knows the people who log in below as `ana`, `carla` and `diego`.
 * `push` and `temAppAberto` take the id, `entrar` the name.
 */
const ANA = 7;
const CARLA = 9;
const DIEGO = 10;

test('a message that came while the app was closed is shown once at the next start, and opens its plan', async ({
  backend,
  openApp,
}) => {
  const aberto = () => backend.temAppAberto(CARLA);
  const primeira = await openApp();
  await entrar(primeira, 'carla');
  await expect.poll(aberto).toBe(true);
  await primeira.close();
  // The back-end must have noticed that the app is closed, or the message would go to the page
  // that is just ending.
  await expect.poll(aberto).toBe(false);

  const aprovar = { data: { eventoDeNotificao: 'Autorizacao', url: 'plano/144/autorizacao' } };
  // The same message is sent twice, and still only one question may appear.
  backend.push(CARLA, aprovar);
  backend.push(CARLA, aprovar);
  // The new page belongs to the same context and so finds Carla's session in the storage. That is
  // why she doesn't log in again.
  const page = await primeira.context().newPage();
  await page.goto('/');
  await page.getByText('O plano #144 espera sua autorização. Abrir agora?').waitFor();
  await tocar(page, 'Sim');
  // The pattern fits the numbers 140 to 149, so another waiting plan such as #143 would be listed
  // too. Only #144 may be visible.
  const cartoes = page.getByText(/#14\d/).filter({ visible: true });
  await expect.poll(() => cartoes.allTextContents()).toEqual([expect.stringContaining('#144')]);

  await tocar(page, /^Autorizar/);
  await tocar(page, 'Sim');
  await page.getByText(/foi autorizado com sucesso/).waitFor();
  await tocar(page, 'Fechar');
  await chegarAHome(page);
  await page.reload();
  await chegarAHome(page);
  // Gives a second copy of the message time to show up before its absence is checked.
  await page.waitForTimeout(500);
  expect(await page.getByRole('dialog').count()).toBe(0);
});

test('a plan of which a notice speaks is on the home behind it', async ({ backend, openApp }) => {
  const todos = [...backend.dados.ler(planos).values()];
  // The items are collected before their status changes. Searching again afterwards would no
  // longer find them, and the same ones have to be put back below.
  const esperam = todos.filter((plano) => esperaAutorizacaoDe(plano, CARLA)).flatMap(itensDe);
  for (const item of esperam) item.status = 'Conferencia';
  const page = await openApp();
  await entrar(page, 'carla');
  const nenhuma = page.getByText('Nenhuma autorização esperando por você');
  await nenhuma.waitFor();
  await expect.poll(() => backend.temAppAberto(CARLA)).toBe(true);
  // The status is restored before the message is sent, so that what the app fetches because of it
  // already contains the plan.
  for (const item of esperam) item.status = 'Autorizacao';
  backend.push(CARLA, { data: { eventoDeNotificao: 'Autorizacao', url: 'plano/143/autorizacao' } });
  await page.getByText('O plano #143 espera sua autorização. Abrir agora?').waitFor();
  // The dialog hasn't been answered yet, so the home has to update behind it.
  await page.getByText('Visita a fornecedores').waitFor();
  await nenhuma.waitFor({ state: 'detached' });
});

test('a plan that comes back to its auditor can be opened from a message, even if its screen is open already', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  await entrar(page, 'diego');
  await expect.poll(() => backend.temAppAberto(DIEGO)).toBe(true);
  for (const horas of [0, 1]) {
    // Sets the page's clock to now in the first round and 60 * 60 * 1000 = 3,600,000 ms later in
    // the second, where the identical message must be shown again. Only the date is fixed; timers
    // go on running.
    await page.clock.setFixedTime(Date.now() + horas * 60 * 60 * 1000);
    backend.push(DIEGO, { data: { eventoDeNotificao: 'Conferencia', url: 'plano/136/conferencia' } });
    await page.getByRole('dialog', { name: 'O plano #136 espera sua conferência. Abrir agora?' }).waitFor();
    await tocar(page, 'Sim');
    await page.getByRole('button', { name: 'Iniciar conferência' }).waitFor();
    await page.goBack();
    await page.getByRole('button', { name: 'Iniciar conferência' }).waitFor({ state: 'detached' });
  }
});

test('of several audits from messages only the last is open; it closes once it is done, and messages wait for what people type', async ({
  backend,
  openApp,
}) => {
  // Plan 136 comes last, so its audit is the one that must be left open. The four items handled
  // below belong to it.
  const esperam = [137, 138, 139, 140, 136];
  const todos = [...backend.dados.ler(planos).values()];
  const itens = todos.filter(({ id }) => esperam.includes(id)).flatMap(itensDe);
  for (const item of itens) item.status = 'Conferencia';
  const page = await openApp();
  await entrar(page, 'diego');
  await expect.poll(() => backend.temAppAberto(DIEGO)).toBe(true);
  const avisar = (id: number) =>
    backend.push(DIEGO, { data: { eventoDeNotificao: 'Conferencia', url: `plano/${id}/conferencia` } });
  const aviso = (id: number) =>
    page.getByRole('dialog', { name: `O plano #${id} espera sua conferência. Abrir agora?` });
  // All messages are sent before the first is answered, so they have to queue and appear one by
  // one in this order.
  for (const id of esperam) avisar(id);
  for (const id of esperam) {
    await aviso(id).waitFor();
    await tocar(page, 'Sim');
  }

  await tocar(page, 'Iniciar conferência');
  await page.getByRole('textbox', { name: 'Observações' }).fill('Sem a sobremesa');
  // Arrives while there is text in the observations. Its question may appear only after the audit
  // has been finished and closed.
  avisar(137);
  for (const item of ['Almoço da equipe', 'Hotel da obra', 'Táxis da semana', 'Ida ao canteiro']) {
    // Waiting for the heading makes sure that the next item is in front. Otherwise a quick second
    // tap could hit the item just checked.
    await page.getByRole('heading', { name: item }).waitFor();
    await tocar(page, 'Conferir');
  }
  await page.getByText('Conferência finalizada').waitFor();
  expect(await aviso(137).count()).toBe(0);
  await tocar(page, 'Fechar');
  await aviso(137).waitFor();
  await tocar(page, 'Não');
  await chegarAHome(page);
});

test('a chat message is shown on every screen', async ({ backend, openApp }) => {
  const page = await openApp();
  await entrar(page, 'ana');
  await page.getByRole('tab', { name: 'Planos' }).click();
  await expect.poll(() => backend.temAppAberto(ANA)).toBe(true);
  // Gabriela acts through the API alone and needs no browser of her own.
  const gabriela = await entrarPelaApi(backend, 'gabriela');
  await gabriela.post('/api/core.1/blogs', { idConversa: '501', mensagem: 'Seu voo mudou de portão' });
  await page.getByText(/Nova mensagem de Gabriela\n“Seu voo mudou de portão”/).waitFor();
  await tocar(page, 'Abrir conversa');
  await page.getByRole('dialog').waitFor({ state: 'hidden' });
});

test('the app explains notifications before the browser asks, and doesn’t ask again after a refusal', async ({
  openApp,
}) => {
  const page = await openApp();
  await entrar(page, 'ana');
  await chegarAHome(page);
  // Takes back the decision on notifications, so that after the reload the app finds the question
  // open again.
  await page.context().clearPermissions();
  await page.reload();
  await page.getByText(/^Permita as notificações e os lembretes para saber/).waitFor();
  await tocar(page, 'Ok');
  // The browser refuses here without showing anything to tap, and the refusal may arrive a little
  // after “Ok”.
  await expect.poll(() => page.evaluate(() => Notification.permission)).toBe('denied');
  await page.reload();
  await chegarAHome(page);
  await page.waitForTimeout(500);
  expect(await page.getByRole('dialog').count()).toBe(0);
});
