/*
 * Checks that a back-end that keeps silent neither blocks people nor makes things arrive twice.
 * One drive is stored without an answer, and one message is held, while a second message goes
 * through in another conversation. The fake clock then jumps past the time limit for sending, so
 * that the app gives the held message up and it can be sent again. At the end, what the back-end
 * has stored is compared with the number of requests that it received.
 */
import { expect } from 'vitest';
import { SILENCIO } from '#/core/http/silencio';
import { conversas } from '../backend/dados/conversas';
import { planos } from '../backend/dados/planos';
import { test } from './app';
import { comecarTrajeto } from './comecarTrajeto';
import { chegarAHome, entrar } from './entrar';
import { tocar } from './tocar';

const TRAJETO = 'POST /api/core.1/tracking/NovaDespesaPorTracking';
const MENSAGEM = 'POST /api/core.1/blogs';

test('if the back-end doesn’t answer, people can still record drives and write messages, and all arrive once', async ({
  backend,
  openApp,
}) => {
  const page = await openApp({
    geolocation: { latitude: -23.5614, longitude: -46.6559 },
    permissions: ['geolocation'],
  });
  // The app has to start with the fake clock already there, hence the reload. Only then does the
  // jump below reach the app's own timers.
  await page.clock.install();
  await page.reload();
  const recebidos = (rota: string) =>
    backend.requests.filter(({ method, path }) => `${method} ${path}` === rota).length;
  // Looks through all plans, so a drive that was stored twice counts even if the copies are in
  // different plans.
  const trajetos = () =>
    [...backend.dados.ler(planos).values()].flatMap((plano) =>
      plano.despesas.filter(({ unidade, idOffline }) => unidade === 'km' && idOffline),
    ).length;
  // Gives undefined if there is no such conversation, and a poll for 1 then fails.
  const mensagens = (id: number, texto: string) =>
    backend.dados
      .ler(conversas)
      .get(id)
      ?.mensagens.filter(({ mensagem }) => mensagem === texto).length;

  const conversar = async (numero: RegExp) => {
    await page.getByRole('tab', { name: 'Mais' }).click();
    await page.getByRole('menuitem', { name: 'Conversas' }).click();
    await page.getByRole('button', { name: numero }).first().click();
  };
  const campo = page.getByRole('textbox', { name: 'Escreva uma mensagem' }).filter({ visible: true });
  // Goes back twice because `conversar` opens two screens: the list, and the conversation in it.
  const voltar = async () => {
    await page.goBack();
    await page.goBack();
  };

  await entrar(page, 'ana');
  await chegarAHome(page);
  await comecarTrajeto(page);
  await page.getByText('Registrando seu trajeto').waitFor();
  // The drive gets stored, but the app doesn't learn of it.
  backend.holdAfterStoring(TRAJETO);
  await tocar(page, 'Encerrar trajeto');
  await expect.poll(() => recebidos(TRAJETO)).toBe(1);
  await tocar(page, 'Fechar');

  backend.hold(MENSAGEM);
  await conversar(/#501 Recife/);
  await campo.fill('Cheguei');
  await tocar(page, 'Enviar');
  await expect.poll(() => recebidos(MENSAGEM)).toBe(1);
  await voltar();
  await conversar(/#503 Recife/);
  await campo.fill('Já saí');
  await tocar(page, 'Enviar');
  // This message arrives while the one in #501 is still without an answer, so one silent request
  // doesn't hold up the next.
  await expect.poll(() => mensagens(503, 'Já saí')).toBe(1);
  await voltar();
  await page.getByRole('tab', { name: 'Planos' }).click();
  await page.getByText('Treinamento em Curitiba').waitFor();

  await page.clock.fastForward(SILENCIO.envio);
  await page.getByText('Sua mensagem na conversa #501 não foi enviada. O texto continua lá.').waitFor();
  await conversar(/#501 Recife/);
  // The text must have survived leaving the conversation and the failure, as it is sent again
  // without being typed.
  await expect.poll(() => campo.inputValue()).toBe('Cheguei');
  await tocar(page, 'Enviar');
  await expect.poll(() => mensagens(501, 'Cheguei')).toBe(1);
  await page.reload();
  await page.getByText('G3-1414').waitFor();
  await expect.poll(() => page.getByText(/km em 0 min$/).count()).toBe(0);
  // One drive is stored, from one request, even after the reload. The three messages are the held
  // one, the one in #503, and the second attempt in #501.
  expect([trajetos(), recebidos(TRAJETO), recebidos(MENSAGEM)]).toEqual([1, 1, 3]);
});
