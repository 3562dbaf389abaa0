/*
 * Follows expenses from the form to the plans that the test back-end holds. The tests type as
 * people do, disturb the app by a reload, a closed page or a lost answer, and then read the stored
 * plan directly. Since expenses may be sent after the form has closed, such checks on stored data
 * poll or first wait for a message on the screen.
 */
import { expect } from 'vitest';
import { imagem } from '../backend/dados/imagens';
import { planos } from '../backend/dados/planos';
import { test } from './app';
import { entrar, entrarEPerderARede } from './entrar';
import { registrarDespesa } from './registrarDespesa';
import { tocar } from './tocar';

/**
 * The id of the plan "Treinamento em Curitiba", under which the tests look up expenses in the
 * back-end's data.
 */
const CURITIBA = 132;

test('an expense that was typed offline is sent once, even if the app is killed and an answer is lost', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  await entrarEPerderARede(page);
  // The last two digits are cents: 12345 becomes 123.45 in the check below.
  await registrarDespesa(page, 'Taxi do porto', '12345');

  const enviadas = () =>
    backend.requests.filter(({ path }) => path.includes('processadespesasoffline')).length;
  const noPlano = () =>
    (backend.dados.ler(planos).get(CURITIBA)?.despesas ?? []).filter(({ nome }) => nome === 'Taxi do porto');
  // The back-end stores the expense but its answer gets lost, so the app can't know whether
  // sending has worked.
  backend.dropAfterStoring('POST /api/core.1/expense/planos/*/processadespesasoffline');
  await page.context().setOffline(false);
  await expect.poll(enviadas).toBe(1);
  await page.reload();
  await page.getByRole('tab', { name: 'Planos' }).click();
  await page.getByText('Treinamento em Curitiba').click();
  await page.getByRole('tab', { name: 'Despesas' }).click();
  await page.getByText('Taxi do porto').waitFor();
  // An array in toMatchObject must also have the same length, so a second copy of the expense
  // would fail here.
  expect(noPlano()).toMatchObject([{ formaPagto: 'CartaoPessoal', valor: { totalConvertido: 123.45 } }]);
  expect(enviadas()).toBe(1);
});

test('an expense that people fill in when the app is killed keeps its way of payment and its receipt', async ({
  backend,
  openApp,
}) => {
  let page = await openApp();
  await entrar(page, 'ana');
  // Runs once before the app is killed and once after. Pressing Escape at the question about
  // receipts isn't taken as an answer, so the second run waits for the question again.
  const comecar = async () => {
    await page.getByText('Ingresso da feira').first().waitFor();
    await tocar(page, 'Adicionar');
    await tocar(page, /Preencha os dados de uma nova despesa/);
    await tocar(page, /^Treinamento em Curitiba/);
    await page.getByText('Escolha um tipo para os seus comprovantes').waitFor();
    await page.keyboard.press('Escape');
  };
  await comecar();
  await page.getByRole('textbox', { name: 'Descrição' }).fill('Taxi do porto');
  await page.keyboard.press('Enter');
  await page.getByRole('textbox', { name: 'Valor' }).pressSequentially('12345');
  await page.keyboard.press('Enter');
  await tocar(page, /^Forma de pagamento/);
  await page.getByRole('radio', { name: 'Faturado' }).click();
  await tocar(page, /^Comprovante/);
  // Has to listen before the tap, or the event could pass unnoticed.
  const escolha = page.waitForEvent('filechooser');
  await page.getByRole('menuitem', { name: 'Galeria' }).click();
  await (await escolha).setFiles({
    name: 'a.png',
    mimeType: 'image/png',
    buffer: Buffer.from(imagem('pessoa-8')),
  });
  await page.getByText('Ver comprovante').waitFor();
  // Drafts are written after half a second.
  await page.waitForTimeout(1000);

  // The browser context keeps its storage when the page closes. A new page in it is like the app
  // started again on the same phone: still logged in, with its draft.
  const phone = page.context();
  await page.close();
  page = await phone.newPage();
  await page.goto('/');
  await comecar();
  // Nothing is typed again: the steps for the description and the value are passed with what the
  // draft has kept.
  await tocar(page, 'Continuar');
  await tocar(page, 'Continuar');
  await page.getByRole('button', { name: /Faturado/ }).waitFor();
  await tocar(page, 'Salvar');
  await page.getByText('Taxi do porto vai para o seu plano').waitFor();
  const salva = () =>
    backend.dados
      .ler(planos)
      .get(CURITIBA)
      ?.despesas.find(({ nome }) => nome === 'Taxi do porto');
  // The picture was chosen as image/png, but the stored receipt is expected to be image/jpeg.
  await expect.poll(salva).toMatchObject({
    ...{ valor: { total: 123.45 }, formaPagto: 'Faturado' },
    comprovante: { contentType: 'image/jpeg' },
  });
});

test('from the sheet of an expense, people can change it, move it to another plan and see its receipt', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  await entrar(page, 'ana');
  await page.getByRole('tab', { name: 'Planos' }).click();
  await page.getByText('Treinamento em Curitiba').click();
  await page.getByRole('tab', { name: 'Despesas' }).click();
  const taxi = page.getByRole('button', { name: /^Táxi aeroporto/ });
  // Looks in this one plan only, so it gives undefined once the expense has moved to another.
  const despesa = () =>
    backend.dados
      .ler(planos)
      .get(CURITIBA)
      ?.despesas.find(({ id }) => id === 1001);
  const recibo = despesa()?.comprovante?.id;

  await taxi.click();
  await tocar(page, 'Comprovante');
  await tocar(page, 'Girar para a direita');
  await tocar(page, 'Voltar');
  await tocar(page, 'Sim');
  await page.getByText('Comprovante salvo').waitFor();
  // Saving the turned picture gives the expense a new receipt, with another id.
  expect(despesa()?.comprovante?.id).not.toBe(recibo);

  await tocar(page, 'Editar despesa');
  await tocar(page, 'Continuar');
  await page.getByRole('textbox', { name: 'Valor' }).fill('6000');
  await tocar(page, /^Moeda/);
  await tocar(page, /^USD/);
  await page.getByRole('textbox', { name: /câmbio/i }).fill('5,5');
  await tocar(page, 'Continuar');
  // 60.00 USD at a rate of 5.5 make 330.00 BRL. The pattern uses \s because the space between
  // currency and amount may be a non-breaking one.
  await page.getByText(/^USD\s60,00 -> BRL\s330,00$/).waitFor();
  await page.getByText('Antes: 58,90').waitFor();
  await tocar(page, 'Salvar');
  await page.getByText('Alterações em Táxi aeroporto salvas').waitFor();
  // The amount from before the change stays with the expense as valorOriginal.
  expect(despesa()).toMatchObject({
    valor: { total: 60, totalConvertido: 330 },
    valorOriginal: { total: 58.9 },
  });
  await page.keyboard.press('Escape');

  // The sheet has been closed, and the card is found by its new amount.
  await page.getByText(/60,00/).click();
  await tocar(page, 'Trocar de plano');
  await tocar(page, /^Visita a clientes em Recife/);
  await page.getByText('Alterações em Táxi aeroporto salvas').waitFor();
  await page.keyboard.press('Escape');
  await taxi.waitFor({ state: 'detached' });
  expect(despesa()).toBeUndefined();
});

test('people who don’t choose a type for their receipts now can go on, and aren’t asked again in this login', async ({
  openApp,
}) => {
  const page = await openApp();
  await entrar(page, 'ana');
  const escolherPlano = async () => {
    await tocar(page, 'Adicionar');
    await tocar(page, /Preencha os dados/);
    await tocar(page, /^Feira de máquinas/);
  };
  const descricao = page.getByRole('textbox', { name: 'Descrição' });
  await escolherPlano();
  await tocar(page, 'Agora não');
  await descricao.waitFor();
  // A reload keeps the login, so the answer "Agora não" must still hold afterwards. The second run
  // therefore reaches the description without tapping it again.
  await page.reload();
  await escolherPlano();
  await descricao.waitFor();
});

test('after a web page that changes an expense, the agenda asks for news', async ({ backend, openApp }) => {
  const page = await openApp();
  await entrar(page, 'ana');
  await page.getByText('Ingresso da feira').first().click();
  await tocar(page, 'Editar despesa');
  await tocar(page, 'Continuar');
  await tocar(page, 'Continuar');
  await tocar(page, 'Editar mais dados');
  await page.locator('iframe').waitFor();
  const pedidos = () => backend.requests.filter(({ path }) => path === '/api/core.1/eventos').length;
  // Counted while the web page is still open, so that a later request can only come after this
  // point.
  const antes = pedidos();
  await tocar(page, 'Voltar');
  await expect.poll(pedidos).toBeGreaterThan(antes);
});
