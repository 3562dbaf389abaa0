/*
 * Edits profiles in a browser and checks the messages, the PATCH requests that go out and what
 * happens to people who leave halfway. All tests but the last enter through abrirPerfil, which
 * returns once the form can be saved; the last one comes in through the reminder for new users.
 * The request log of the backend tells what was sent, while changes made directly to pessoas
 * decide what the app is told next.
 */
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import { pessoas } from '../backend/dados/pessoas';
import { test } from './app';
import { chegarAHome, entrar } from './entrar';

/**
 * The menu entry is found by the name of the user, so nome must be what the app shows for usuario.
 * The texts are Portuguese, so the app must be using that language by then.
 */
async function abrirPerfil(page: Page, usuario: string, nome: string): Promise<void> {
  await entrar(page, usuario);
  await chegarAHome(page);
  await page.getByRole('tab', { name: 'Mais' }).click();
  await page.getByRole('menuitem', { name: nome }).click();
  await page.getByRole('button', { name: 'Salvar' }).waitFor();
}

test('a birthday stays the same day in every time zone, and an incomplete bank account isn’t saved', async ({
  backend,
  openApp,
}) => {
  // Tokyo is nine hours ahead of UTC: midnight on the 5th there is 15:00 on the 4th in UTC. A
  // birthday converted on its way to the server would arrive with day 04.
  const page = await openApp({ timezoneId: 'Asia/Tokyo' });
  // Done before signing in, because abrirPerfil and the texts below look for Portuguese labels.
  Object.assign(backend.dados.ler(pessoas).find(({ login }) => login === 'bruno') ?? {}, { idioma: 'pt-BR' });
  await abrirPerfil(page, 'bruno', 'Bruno Tavares Lima');
  // Reads the log at each call, so one function shows first that nothing was sent and later
  // exactly what was.
  const enviados = () => backend.requests.filter(({ method }) => method === 'PATCH').map(({ body }) => body);
  const botao = (name: string | RegExp) => page.getByRole('button', { name });
  const salvar = () => botao('Salvar').click();

  // Fold the section: it must open again to show the field that is missing.
  await botao('Dados pessoais').click();
  await salvar();
  await page.getByText('Preencha o campo Data de nascimento').waitFor();
  await botao(/^Data de nascimento/).click();
  await botao('Escolher o ano').click();
  await botao('1990').click();
  // A name given as a string matches any part of the label, so this would fit the 15th and the
  // 25th as well. Taking the first match relies on the days being in ascending order.
  await botao('5 de').first().click();
  await botao('OK').click();
  await botao(/^Nacionalidade/).click();
  await page.getByRole('button', { name: 'Chile' }).click();

  await page.getByRole('textbox', { name: 'Número da conta' }).fill('104582');
  // An account number without a bank is refused before any request goes out, hence the empty list
  // of bodies below.
  await salvar();
  await page.getByText('Preencha o campo Banco').waitFor();
  expect(enviados()).toEqual([]);
  await botao(/^Banco/).click();
  await page.getByRole('button', { name: 'Banco Ipê' }).click();
  await botao(/^Tipo/).click();
  await page.getByRole('radio', { name: 'Conta-corrente' }).click();
  await page.getByRole('textbox', { name: 'Agência' }).fill('0421');
  await salvar();
  await page.getByText('Perfil salvo').waitFor();
  // toEqual compares the whole body: besides id and login, only what was edited may be in it. The
  // month stays open because the test never picks one; year, day and midnight without a zone are
  // fixed.
  expect(enviados()).toEqual([
    {
      id: 8,
      login: 'bruno',
      dataNascimento: expect.stringMatching(/^1990-\d\d-05T00:00:00.000$/),
      nacionalidade: { codigo: 'CL', nome: 'Chile' },
      contaBancaria: { id: 61, tipo: 'ContaCorrente', agencia: '0421', banco: 'Banco Ipê', conta: '104582' },
    },
  ]);
});

test('a language that people choose on the web page of their profile is used at once, and what they typed stays', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  await abrirPerfil(page, 'iara', 'Iara Campos');
  await page.getByRole('textbox', { name: 'Sobrenome' }).fill('Campos Leal');
  await page.getByRole('button', { name: 'Editar mais dados' }).click();
  await page.locator('iframe').waitFor();
  // Stands in for a save on the embedded page. It comes after the frame has appeared and before
  // the return, which is when the app has to notice the new language.
  Object.assign(backend.dados.ler(pessoas).find(({ login }) => login === 'iara') ?? {}, { idioma: 'en-GB' });
  await page.getByRole('button', { name: 'Voltar' }).click();
  await page.getByRole('button', { name: 'Save' }).waitFor();
  // The field is now found by its English label, yet must still hold the text that was typed and
  // never saved.
  expect(await page.getByRole('textbox', { name: 'Last name' }).inputValue()).toBe('Campos Leal');
});

test('people who leave with unsaved changes are asked first, also when they use the browser’s button', async ({
  openApp,
}) => {
  const page = await openApp();
  await abrirPerfil(page, 'ana', 'Ana Beatriz Moreira');
  // A locator is resolved anew at each use, so this one also finds the field after the profile has
  // been left and opened again.
  const cargo = page.getByRole('textbox', { name: 'Cargo' });
  const antes = await cargo.inputValue();
  const botao = (name: string) => page.getByRole('button', { name });
  await cargo.fill('Gerente');
  await botao('Voltar').click();
  await botao('Continuar editando').click();
  expect(await cargo.inputValue()).toBe('Gerente');
  // Going back in a timer lets evaluate return first; a navigation in the middle of the call could
  // break it off.
  await page.evaluate(() => void setTimeout(() => history.back()));
  await botao('Sair sem salvar').click();
  await chegarAHome(page);

  await page.getByRole('tab', { name: 'Mais' }).click();
  await page.getByRole('menuitem', { name: 'Ana Beatriz Moreira' }).click();
  await expect.poll(() => cargo.inputValue()).toBe(antes);
  // Nothing has been edited this time, so leaving must lead home without a question.
  await botao('Voltar').click();
  await chegarAHome(page);
});

test('people may leave if an answer doesn’t come, and read that the change may have been saved', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  await abrirPerfil(page, 'ana', 'Ana Beatriz Moreira');
  const botao = (name: string) => page.getByRole('button', { name });
  const salvar = async () => {
    await page.getByRole('textbox', { name: 'Cargo' }).fill('Gerente');
    await botao('Salvar').click();
  };
  await botao('Voltar').click();
  await chegarAHome(page);
  // The profile was opened once before, so the form can be filled in although this new request for
  // it gets no answer. Saving then has to wait, and no PATCH goes out.
  backend.hold('GET /api/core.1/usuarios/7');
  await page.getByRole('tab', { name: 'Mais' }).click();
  await page.getByRole('menuitem', { name: 'Ana Beatriz Moreira' }).click();
  await salvar();
  // Nothing was sent yet, so the question is about unsaved changes.
  await botao('Voltar').click();
  await botao('Sair sem salvar').click();
  await chegarAHome(page);

  await page.getByRole('tab', { name: 'Mais' }).click();
  await page.getByRole('menuitem', { name: 'Ana Beatriz Moreira' }).click();
  // This time the PATCH does go out and only its answer is missing. The app can't know the
  // outcome, so it must warn that the change may have been saved instead of speaking of unsaved
  // changes.
  backend.holdAfterStoring('PATCH /api/core.1/usuarios/7');
  await salvar();
  await botao('Voltar').click();
  await page.getByText('Pode já ter sido salvo').waitFor();
  await botao('Sair sem esperar').click();
  await chegarAHome(page);
});

test('a photo is cropped and sent; a refused one changes nothing', async ({ backend, openApp }) => {
  const page = await openApp();
  await abrirPerfil(page, 'ana', 'Ana Beatriz Moreira');
  // Phones need a moment to cut out the photo. People may leave at once.
  await page.evaluate(() => {
    // The browser's own method needs the canvas as its this, so the replacement is an ordinary
    // function that passes its this on; an arrow function would have none of its own.
    const { toBlob } = HTMLCanvasElement.prototype;
    HTMLCanvasElement.prototype.toBlob = function (...args) {
      setTimeout(() => toBlob.apply(this, args), 1000);
    };
  });
  // Returns right after the crop is confirmed, without waiting for the upload, so that each caller
  // decides what people do meanwhile.
  const trocar = async () => {
    await page.getByRole('button', { name: /^Foto do perfil/ }).click();
    const arquivo = page.waitForEvent('filechooser');
    await page.getByRole('menuitem', { name: 'Galeria' }).click();
    await (await arquivo).setFiles('backend/imagens/recibo-hotel.png');
    await page.getByRole('button', { name: 'Confirmar' }).click();
  };
  // The upload is both slow and refused. Together with the delayed toBlob, this gives people time
  // to leave before the failure is known.
  backend.fail('POST /api/core.1/expense/comprovantes', { status: 500 });
  backend.delay('POST /api/core.1/expense/comprovantes', 1000);
  await trocar();
  // People who leave meanwhile must hear of the failure, too.
  await page.getByRole('button', { name: 'Voltar' }).click();
  await page.getByText('Não conseguimos atualizar sua foto').waitFor();
  // The profile may only be changed after the picture has been uploaded, so a refused upload
  // mustn't be followed by a PATCH.
  expect(backend.requests.some(({ method }) => method === 'PATCH')).toBe(false);
  await trocar();
  await page.getByText('Foto atualizada').waitFor();
  // The chosen file is a PNG, so a JPEG in the body shows that the cropped picture was sent and
  // not the file itself.
  expect(backend.requests.findLast(({ method }) => method === 'PATCH')?.body).toMatchObject({
    imagemPerfil: { contentType: 'image/jpeg' },
  });
});

test('new users are reminded once of what their profile lacks', async ({ openApp }) => {
  const page = await openApp();
  await entrar(page, 'nina');
  await page.getByText('Com uma foto, seus colegas reconhecem você').waitFor();
  await page.getByRole('button', { name: 'Completar perfil' }).click();
  await page.getByRole('button', { name: /^Foto do perfil/ }).waitFor();
  await page.getByRole('button', { name: 'Voltar' }).click();
  await chegarAHome(page);
  // A reload clears the memory of the page. The reminder would return if the app had noted only
  // there that it was shown.
  await page.reload();
  await chegarAHome(page);
  // An absence can't be awaited. Without this pause, a count of 0 could just mean that the
  // reminder hadn't appeared yet.
  await page.waitForTimeout(1500);
  expect(await page.getByText('Falta pouco para completar seu perfil').count()).toBe(0);
});
