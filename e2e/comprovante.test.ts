/*
 * Follows photographed receipts from the file chooser to the expense that the back-end makes of
 * them. The tests make the upload fail in different ways, or cut the network, and check what
 * people can do with a receipt that waits. In the end they count the expenses in the back-end's
 * data, since a receipt must neither get lost nor be sent twice. They find these expenses by the
 * photo's file name, so it has to contain IMG_1.
 */
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import { imagem } from '../backend/dados/imagens';
import { planos } from '../backend/dados/planos';
import { tiposDeItem } from '../backend/dados/tiposDeItem';
import type { Backend } from '../backend/servidor';
import { test } from './app';
import { entrar, entrarEPerderARede } from './entrar';
import { preencherDespesa } from './registrarDespesa';
import { tocar } from './tocar';

const CRIAR = 'POST /api/core.1/expense/comprovantes/CriarDespesaComComprovante';

/**
 * Starts on a screen with the button “Adicionar” and ends when the file is chosen; callers wait
 * for the outcome themselves.
 */
async function fotografar(page: Page, name = 'IMG_1.png'): Promise<void> {
  await tocar(page, 'Adicionar');
  await tocar(page, /^Fotografar comprovante/);
  // The first time, people have to choose the type of expense that photographed receipts become.
  const galeria = page.getByRole('menuitem', { name: 'Galeria' });
  const tipos = page.getByRole('dialog', { name: 'Escolha um tipo para os seus comprovantes' });
  const tipo = tipos.getByRole('button', { name: /^Refeição/ });
  // Either the menu or the question for a type comes first. `isVisible` doesn't wait, so one of
  // the two must be there before it is asked; `first` allows for both being found.
  await galeria.or(tipo).first().waitFor();
  if (await tipo.isVisible()) await tipo.click();
  // Listens before the click, as the event could otherwise pass unnoticed.
  const escolha = page.waitForEvent('filechooser');
  await galeria.click();
  const foto = { name, mimeType: 'image/png', buffer: Buffer.from(imagem('pessoa-8')) };
  await (await escolha).setFiles(foto);
}

/** The expenses that the back-end has made from photographed receipts. */
const fotografadas = ({ dados }: Backend) =>
  [...dados.ler(planos).values()]
    .flatMap(({ despesas }) => despesas)
    .filter(({ comprovante }) => comprovante?.nome.includes('IMG_1'));

test('a receipt whose date can’t be read becomes an expense with the day that people choose', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  await entrar(page, 'ana');
  await page.getByText('Ingresso da feira').first().waitFor();
  await fotografar(page, 'IMG_1 ilegível.png');
  await tocar(page, /^Data/);
  await tocar(page, /^1 /);
  await tocar(page, 'OK');
  await tocar(page, 'Confirmar');
  await page.getByText('Despesa adicionada').waitFor();
  const [nova, ...outras] = fotografadas(backend);
  // Type, chosen day, and the number of further expenses: one receipt has become exactly one
  // expense.
  expect([nova?.tipo?.nome, nova?.data.dia, outras.length]).toEqual(['Refeição', 1, 0]);
});

test('people without a plan create one, and their receipt is sent to it', async ({ backend, openApp }) => {
  // The refusal applies once. The receipt waits while people create a plan, and the next attempt
  // gets through.
  backend.fail(CRIAR, { status: 412, body: { message: 'Nenhum plano aberto recebe esta despesa.' } });
  const page = await openApp();
  await entrar(page, 'ana');
  await page.getByText('Ingresso da feira').first().waitFor();
  await fotografar(page);
  await tocar(page, 'Criar plano');
  await page.getByRole('textbox', { name: 'Título' }).fill('Visita a Belém');
  await page.keyboard.press('Enter');
  await tocar(page, 'Viagem internacional');
  await tocar(page, /^Período/);
  await tocar(page, /^15 /);
  await tocar(page, 'OK');
  await tocar(page, /^Moeda/);
  await page.getByRole('textbox', { name: 'Buscar por nome ou código' }).fill('brl');
  await tocar(page, /^BRL/);
  await tocar(page, 'Criar plano');
  await page.getByText('Plano criado').waitFor();
  // Leaves the new plan. The receipt is then sent without being photographed again.
  await page.goBack();
  await page.getByText('Despesa adicionada').waitFor();
  expect(fotografadas(backend)).toHaveLength(1);
});

test('a receipt that was photographed offline appears on the home, and is sent once, even if the app is killed meanwhile', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  await entrarEPerderARede(page);
  await fotografar(page);
  await page.getByText(/^Comprovante guardado/).waitFor();
  await tocar(page, 'Fechar');
  const cartao = page.getByText('Comprovante 0');
  await cartao.waitFor();

  // The back-end stores the expense, but its answer gets lost. The app can't tell this from a
  // failed upload and keeps the receipt, so a second attempt must not create a second expense.
  backend.dropAfterStoring(CRIAR);
  await page.context().setOffline(false);
  await expect.poll(() => fotografadas(backend).length).toBe(1);
  // The next start sends the rest, unless it was sent already.
  await page.reload();
  await page.getByText('Ingresso da feira').first().waitFor();
  await tocar(page, 'Sincronizar');
  // The card goes once the app knows that the receipt has arrived. Counting before that could miss
  // a duplicate from the repeated upload.
  await cartao.waitFor({ state: 'detached' });
  expect(fotografadas(backend)).toHaveLength(1);
});

test('a receipt that waits gets another type once the company has dropped the one of all receipts', async ({
  backend,
  openApp,
}) => {
  // The first attempt fails, so that the receipt still waits when its type disappears.
  backend.fail(CRIAR, { status: 404, body: { message: 'Registro não encontrado.' } });
  const page = await openApp();
  await entrar(page, 'ana');
  await page.getByText('Ingresso da feira').first().waitFor();
  await fotografar(page);
  await page.getByText('Registro não encontrado.').last().waitFor();
  // Removes the type from the data that the back-end serves; the next start fetches a list without
  // it.
  Reflect.deleteProperty(backend.dados.ler(tiposDeItem), 'refeicao');
  // Set up before the reload, so that the answer can't be missed. Waiting until it has finished
  // makes sure that the new list has reached the browser before people try again.
  const tipos = page.waitForResponse(/\/tiposItemPlano\?top/);
  await page.reload();
  await (await tipos).finished();
  await page.getByText('Comprovante 0').click();
  await tocar(page, 'Mais opções');
  await page.getByRole('menuitem', { name: 'Tentar novamente' }).click();
  await tocar(page, /^Táxi/);
  await page.getByText('Despesa adicionada').waitFor();
  // One expense, with the type chosen now and not the one that was chosen for all receipts.
  expect(fotografadas(backend).map(({ tipo }) => tipo?.nome)).toEqual(['Táxi']);
});

test('a refused receipt can be typed as an expense, and another one deleted', async ({
  backend,
  openApp,
}) => {
  // Refuses up to 99 uploads, so that repeated attempts by the app can't send either receipt
  // behind the test's back.
  backend.fail(CRIAR, { status: 413, body: { message: 'Foto grande demais' } }, 99);
  const page = await openApp();
  await entrar(page, 'ana');
  await page.getByText('Ingresso da feira').first().waitFor();
  // Waiting receipts are numbered from 0, and each has to be on the home before the next is
  // photographed.
  for (const nome of ['Comprovante 0', 'Comprovante 1']) {
    await fotografar(page);
    await page.getByText('Foto grande demais').last().waitFor();
    await tocar(page, 'Fechar');
    await page.getByText(nome).waitFor();
  }
  await page.getByText('Comprovante 0').click();
  await tocar(page, 'Mais opções');
  await page.getByRole('menuitem', { name: 'Preencher despesa' }).click();
  await preencherDespesa(page, { plano: /^Feira de máquinas/, nome: 'Café da feira', digitos: '1250' });
  // The typed expense takes the receipt over, so its card has to leave the home.
  await page.getByText('Comprovante 0').waitFor({ state: 'detached' });

  await page.getByText('Comprovante 1').click();
  await tocar(page, 'Mais opções');
  await page.getByRole('menuitem', { name: 'Excluir comprovante' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Excluir comprovante' }).last().click();
  await page.getByText('Comprovante excluído').waitFor();
  const digitada = () =>
    [...backend.dados.ler(planos).values()]
      .flatMap(({ despesas }) => despesas)
      .filter(({ nome }) => nome === 'Café da feira');
  // The expense carries the photo: a PNG was chosen, and a JPEG arrives. Polled, as the upload may
  // end after the card is gone.
  await expect
    .poll(() => digitada().map(({ comprovante }) => comprovante?.contentType))
    .toEqual(['image/jpeg']);
});
