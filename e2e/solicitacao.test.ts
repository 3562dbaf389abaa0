/*
 * Follows a plan from its expenses or its planned items to the request for approval. The tests
 * start with `abrir`, which signs in and opens one plan, and then work through the screens. They
 * compare the app with the back-end's data, which they read again at each check and also change,
 * to play the part of the web application. `quaseSair` is called after each choice, to show that
 * an attempt to leave doesn't lose it.
 */
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import { planos } from '../backend/dados/planos';
import { test } from './app';
import { entrar } from './entrar';
import { tocar } from './tocar';

/** Leaves a screen, but stays when the app asks whether to lose the choices there. */
const quaseSair = async (page: Page) => {
  await tocar(page, 'Voltar');
  await tocar(page, 'Continuar editando');
};
const abrir = async (page: Page, plano: string) => {
  await entrar(page, 'ana');
  await page.getByRole('tab', { name: 'Planos' }).click();
  await page.getByText(plano).click();
};

test('a traveller says how she has paid, and sends her expenses to the approver that she chooses', async ({
  backend,
  openApp,
}) => {
  // Read again at each call, so it shows what is stored at that moment. A missing plan counts as
  // one without expenses.
  const despesas = () => backend.dados.ler(planos).get(132)?.despesas ?? [];
  const page = await openApp();
  await abrir(page, 'Treinamento em Curitiba');
  await tocar(page, 'Prestar contas');
  // Each pass tries to save too early, is told that a field is empty, and fills in one. A field
  // with a choice has another name, so the same name leads to the next empty one.
  for (const forma of ['Faturado', 'Cartão pessoal']) {
    await tocar(page, 'Salvar');
    await page.getByText('Preencha este campo').first().waitFor();
    await tocar(page, 'Forma de pagamento: Escolha a forma de pagamento');
    await page.getByRole('radio', { name: forma }).click();
    await quaseSair(page);
  }
  // Still one: the two choices exist only in the app until they are saved.
  expect(despesas().filter(({ formaPagto }) => formaPagto)).toHaveLength(1);
  await tocar(page, 'Salvar');
  await page.getByText('Enviar as despesas deste plano para prestação de contas?').waitFor();
  expect(despesas().map(({ formaPagto }) => formaPagto)).toContain('CartaoPessoal');
  await tocar(page, 'Sim');

  const enviar = page.getByRole('button', { name: 'Enviar' });
  // One pass for each expense. The button must stay disabled until the last one has its approver,
  // so it is checked before each choice.
  for (const _ of despesas()) {
    expect(await enviar.isDisabled()).toBe(true);
    await tocar(page, 'Autorizador: Escolha quem vai autorizar');
    await tocar(page, 'Carla Nogueira');
    await quaseSair(page);
  }
  await enviar.click();
  await page.getByText('Prestação de contas realizada com sucesso').waitFor();
  // A set has one entry for equal values, so this proves that all expenses have the same status.
  expect(new Set(despesas().map(({ status }) => status))).toEqual(new Set(['Autorizacao']));
  await tocar(page, 'Fechar');
  await tocar(page, 'Prestar contas novamente');
  // The second time, no approver has to be chosen again.
  await enviar.click();
  await page.getByText('Lembrete de autorização enviado').waitFor();
});

test('what only the web application can do opens there, and people come back to the changed plan', async ({
  backend,
  openApp,
}) => {
  const plano = backend.dados.ler(planos).get(131);
  if (!plano) throw new Error('there is a plan 131');
  // Changed before the app opens, so that it loads the plan like this.
  plano.modoFluxoAutorizacao = 'Paralela';
  const page = await openApp();
  await abrir(page, 'Visita a clientes em Recife');
  // People read a notice until the answer is there.
  const FLUXO = 'GET /api/core.1/expense/planos/131/itensDePlanejamento/*/autorizadoresElegiveis';
  backend.delay(FLUXO, 3000);
  // Starts to listen before the tap that causes the request. It isn't awaited here, because the
  // answer must come while another screen is open.
  const resposta = page.waitForResponse(/autorizadoresElegiveis/);
  await tocar(page, 'Solicitar autorização');
  // The push is only sent once the back-end knows of an open app for this person.
  await expect.poll(() => backend.temAppAberto(7)).toBe(true);
  backend.push(7, { data: { eventoDeNotificao: 'Autorizacao', url: 'plano/144/autorizacao' } });
  await tocar(page, 'Sim');
  await page.getByText('Nenhum plano espera sua autorização').waitFor();
  // The late answer arrives behind the screen that the push has opened. Going back must then show
  // the web application there.
  await (await resposta).finished();
  await page.goBack();
  await page.locator('iframe').waitFor();
  // Stands for what people do in the web application. The app only finds out if it loads the plan
  // again on the way back.
  for (const item of plano.itensDePlanejamento) item.status = 'Autorizacao';
  await tocar(page, 'Voltar');
  await page.getByRole('button', { name: 'Solicitar autorização novamente' }).waitFor();
});

test('policies that prevent the request are shown first', async ({ openApp }) => {
  const page = await openApp();
  await abrir(page, 'Inspeção em Macaé');
  await tocar(page, 'Solicitar autorização');
  await page.getByText('Há políticas que bloqueiam este plano').waitFor();
  await tocar(page, 'Sim');
  await page.getByText('Bloqueia o plano').first().waitFor();
  await tocar(page, 'Voltar');
  await page.getByText('Meus planos').waitFor();
});
