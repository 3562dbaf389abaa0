/*
 * Drives the chat screens of the app in a browser and compares what people see with what the test
 * back-end has received. Ana logs in, and once the home screen is there, the tests open the list
 * of conversations from the "Mais" tab. From there they answer, lose the network or begin a new
 * conversation. Failures and delays are set at the back-end just before the step that should meet
 * them.
 */
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import { entrar as entrarPelaApi } from '../backend/testes/cliente';
import { test } from './app';
import { chegarAHome, entrar } from './entrar';

const ANA = 7;
const ENVIAR = '/api/core.1/blogs';
/**
 * Takes the last visible match, since a name may occur more than once in the page, and Playwright
 * refuses to click when a locator matches several elements.
 */
const tocar = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name }).filter({ visible: true }).last().click();

async function abrirConversas(page: Page): Promise<void> {
  await page.getByRole('tab', { name: 'Mais' }).click();
  await page.getByRole('menuitem', { name: 'Conversas' }).click();
}
async function escrever(page: Page, texto: string): Promise<void> {
  await page.getByRole('textbox', { name: 'Escreva uma mensagem' }).fill(texto);
  await tocar(page, 'Enviar');
}

test('people read new messages, answer, and see replies at once', async ({ backend, openApp }) => {
  const page = await openApp();
  await entrar(page, 'ana');
  await chegarAHome(page);
  await abrirConversas(page);
  await page.getByRole('img', { name: 'Não lida' }).waitFor();
  await tocar(page, /#501 Recife/);
  await page.getByText('Pronto: 14C até Brasília e 9D até o Recife.').last().waitFor();
  await escrever(page, 'Obrigada, <b>Gabi</b> & <equipe>!');
  await page.getByRole('img', { name: 'Enviando' }).waitFor({ state: 'hidden' });
  await page.getByText('Obrigada, <b>Gabi</b> & <equipe>!', { exact: true }).last().waitFor();
  // By ear, nothing else tells one's own messages from those of others.
  await page.getByLabel('Você: Obrigada, <b>Gabi</b> & <equipe>!', { exact: true }).waitFor();
  // This count has to come before Gabriela's message, which goes to the same path.
  expect(backend.requests.filter(({ path }) => path === ENVIAR)).toHaveLength(1);

  await expect.poll(() => backend.temAppAberto(ANA)).toBe(true);
  const gabriela = await entrarPelaApi(backend, 'gabriela');
  await gabriela.post(ENVIAR, {
    idConversa: '501',
    mensagem: '<img src=x onerror=alert(1)>Boa &lt;viagem&gt;',
  });
  // The image tag has left no text behind, and the escaped angle brackets have become plain
  // characters.
  await page.getByText('Boa <viagem>', { exact: true }).last().waitFor();
  expect(await page.getByRole('dialog').count()).toBe(0);
  await page.goBack();
  await page.getByText('Gabriela: Boa <viagem>').waitFor();
  // The answer arrived while its conversation was open, so the list must not mark it as unread.
  expect(await page.getByRole('img', { name: 'Não lida' }).count()).toBe(0);
});

test('offline people can read; a message that couldn’t be sent is in the field again when they come back', async ({
  openApp,
}) => {
  const page = await openApp();
  await entrar(page, 'ana');
  await chegarAHome(page);
  await abrirConversas(page);
  await tocar(page, /#503 Recife/);
  await page.context().setOffline(true);
  await escrever(page, 'Alguém aí?');
  await page.getByRole('img', { name: 'Não enviada' }).waitFor();
  // A locator searches anew at each use, so this one also finds the field after the conversation
  // was left and opened again.
  const campo = page.getByRole('textbox', { name: 'Escreva uma mensagem' });
  await campo.fill('E o');
  await page.goBack();
  await tocar(page, /#503 Recife/);
  await page.getByText('O hotel já confirmou a reserva?', { exact: true }).last().waitFor();
  expect(await page.getByRole('img', { name: 'Não enviada' }).count()).toBe(0);
  // The unsent message comes first, and the unfinished draft follows on a line of its own.
  expect(await campo.inputValue()).toBe('Alguém aí?\nE o');
  await page.context().setOffline(false);
  // Filling replaces the whole field, so the draft isn't sent along with the message.
  await escrever(page, 'Alguém aí?');
  await page.getByRole('img', { name: 'Enviando' }).waitFor({ state: 'hidden' });
  expect(await page.getByText('Alguém aí?', { exact: true }).filter({ visible: true }).count()).toBe(1);
});

test('people who come back after the phone has changed networks read that their message wasn’t sent', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  const sair = (hidden: boolean) =>
    page.evaluate((value) => {
      // Without "configurable", the second call couldn't give the property its other value.
      Object.defineProperty(document, 'hidden', { value, configurable: true });
      document.dispatchEvent(new Event('visibilitychange'));
    }, hidden);
  await entrar(page, 'ana');
  await chegarAHome(page);
  await abrirConversas(page);
  await tocar(page, /#501 Recife/);
  backend.fail(`POST ${ENVIAR}`, { status: 500 });
  // The failure arrives a second late, which leaves time to go back twice and hide the page before
  // it.
  backend.delay(`POST ${ENVIAR}`, 1000);
  await escrever(page, 'Perdi o voo');
  await page.goBack();
  await page.goBack();
  await sair(true);
  const falha = page.getByText('Sua mensagem na conversa #501 não foi enviada');
  await falha.waitFor();
  for (const semRede of [true, false]) {
    await page.context().setOffline(semRede);
    // Waits until the page itself has noticed the change, so that offline and online are two
    // separate events for the app.
    await page.waitForFunction((onLine) => navigator.onLine === onLine, !semRede);
  }
  await sair(false);
  expect(await falha.isVisible()).toBe(true);
});

test('a new conversation begins with a trip that people search for', async ({ backend, openApp }) => {
  const page = await openApp();
  await entrar(page, 'ana');
  await chegarAHome(page);
  await abrirConversas(page);
  await tocar(page, 'Nova conversa');
  await tocar(page, 'Buscar');
  await page.getByRole('textbox', { name: 'Buscar' }).fill('sdu/');
  backend.fail('GET /api/core.1/blogs/conversa', { status: 500 });
  await tocar(page, /#508/);
  await page.getByText(/Nenhuma mensagem ainda/).waitFor();
  const falha = page.getByText('Não conseguimos buscar as novas mensagens');
  await falha.waitFor();
  await escrever(page, 'Posso levar mala?');
  await page.getByText('Posso levar mala?', { exact: true }).last().waitFor();
  // The answer to the new message contained the whole conversation, so the failure's message must disappear. By itself,
  // it would stay much longer.
  await falha.waitFor({ state: 'detached', timeout: 4000 });
  await page.goBack();
  await page.getByText('Você: Posso levar mala?').waitFor();
});
