import { expect } from 'vitest';
import { entrar as entrarPelaApi } from '../backend/testes/cliente';
import { test } from './app';
import { chegarAHome, entrar } from './entrar';
import { tocar } from './tocar';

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
  await expect.poll(aberto).toBe(false);

  const aprovar = { data: { eventoDeNotificao: 'Autorizacao', url: 'plano/144/autorizacao' } };
  backend.push(CARLA, aprovar);
  backend.push(CARLA, aprovar);
  const page = await primeira.context().newPage();
  await page.goto('/');
  await page.getByText('O plano #144 espera sua autorização. Abrir agora?').waitFor();
  await tocar(page, 'Sim');
  const planos = page.getByText(/#14\d/).filter({ visible: true });
  await expect.poll(() => planos.allTextContents()).toEqual([expect.stringContaining('#144')]);

  await page.reload();
  await chegarAHome(page);
  await page.waitForTimeout(500);
  expect(await page.getByRole('dialog').count()).toBe(0);
});

test('a plan that comes back to its auditor can be opened from a message, even if its screen is open already', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  await entrar(page, 'diego');
  await expect.poll(() => backend.temAppAberto(DIEGO)).toBe(true);
  for (const horas of [0, 1]) {
    await page.clock.setFixedTime(Date.now() + horas * 60 * 60 * 1000);
    backend.push(DIEGO, { data: { eventoDeNotificao: 'Conferencia', url: 'plano/136/conferencia' } });
    await page.getByRole('dialog', { name: 'O plano #136 espera sua conferência. Abrir agora?' }).waitFor();
    await tocar(page, 'Sim');
    await page.getByRole('button', { name: 'Iniciar conferência' }).waitFor();
    await page.goBack();
    await page.getByRole('button', { name: 'Iniciar conferência' }).waitFor({ state: 'detached' });
  }
});

test('a chat message is shown on every screen', async ({ backend, openApp }) => {
  const page = await openApp();
  await entrar(page, 'ana');
  await page.getByRole('tab', { name: 'Planos' }).click();
  await expect.poll(() => backend.temAppAberto(ANA)).toBe(true);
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
  await page.context().clearPermissions();
  await page.reload();
  await page.getByText(/^Permita as notificações e os lembretes para saber/).waitFor();
  await tocar(page, 'Ok');
  await expect.poll(() => page.evaluate(() => Notification.permission)).toBe('denied');
  await page.reload();
  await chegarAHome(page);
  await page.waitForTimeout(500);
  expect(await page.getByRole('dialog').count()).toBe(0);
});
