/*
 * Drives the payments screen in a browser and compares what it shows with the records of the test
 * backend, which the tests read directly. Each test signs in as elisa through abrirPagamentos and
 * works on plan 138; acertosDe reads the first payment and the first refund of that plan from the
 * store. Failures, delays and held answers are registered on the backend before the click that
 * causes the request. A message on screen is usually awaited before the store is read, because
 * those reads don't retry.
 */
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import { SILENCIO } from '#/core/http/silencio';
import { comprovantes } from '../backend/dados/comprovantes';
import { planos } from '../backend/dados/planos';
import type { Backend } from '../backend/servidor';
import { test } from './app';
import { entrar } from './entrar';
import { tocar } from './tocar';

/**
 * Returns only once the amount is on screen, so callers can act on a loaded list. The first test
 * later takes the disappearance of this amount as the sign that the payment has left the list.
 */
async function abrirPagamentos(page: Page): Promise<void> {
  await entrar(page, 'elisa');
  await page.getByRole('tab', { name: 'Mais' }).click();
  await page.getByRole('menuitem', { name: 'Pagamentos' }).click();
  await page.getByText('R$ 840,00').waitFor();
}

/**
 * Looks the plan up at each call, so an assertion sees the state after the latest request. A
 * missing plan or an empty list gives undefined instead of an exception.
 */
const acertosDe = ({ dados }: Backend) => {
  const { pagamentos = [], devolucoes = [] } = dados.ler(planos).get(138) ?? {};
  return { pagamento: pagamentos[0], devolucao: devolucoes[0] };
};

test('somebody who may only pay schedules a payment, cancels that, and pays', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  await abrirPagamentos(page);
  await tocar(page, 'Buscar');
  await page.keyboard.type('138');
  // The list narrows some time after the typing, so this polls until the neighbouring plan has
  // gone. Before that, a pattern such as /^Agendar: / could also fit a row of another plan.
  await expect.poll(() => page.getByText('Plano #139').count()).toBe(0);
  await tocar(page, /^Agendar: /);
  // Choose a day of next month, since this month may be nearly over.
  await page
    .getByRole('button', { name: /^[a-zç]+ de \d{4}$/ })
    .last()
    .click();
  // Every month has a 28th, so the choice works in February, too.
  await page.getByRole('button', { name: /^28 / }).click();
  await tocar(page, 'OK');
  await page.getByText(/^Pagamento agendado para 28 de /).waitFor();
  // Month and year are left out because they depend on the day of the run. The hour is pinned to
  // 0: a scheduled payment carries a day, not the time at which it was chosen.
  expect(acertosDe(backend).pagamento).toMatchObject({
    status: 'Agendado',
    dataPagamento: { dia: 28, hora: 0 },
  });

  await tocar(page, /^Cancelar: /);
  await page.getByRole('dialog').getByRole('button', { name: 'Sim' }).click();
  await page.getByText('Agendamento cancelado').waitFor();
  // Answering Não first shows that the question alone changes nothing: the status is still the
  // Pendente that cancelling the schedule brought back.
  await tocar(page, /^Confirmar: /);
  await page.getByRole('dialog').getByRole('button', { name: 'Não' }).click();
  expect(acertosDe(backend).pagamento?.status).toBe('Pendente');
  await tocar(page, /^Confirmar: /);
  await page.getByRole('dialog').getByRole('button', { name: 'Sim' }).click();
  await page.getByText('Pagamento confirmado').waitFor();
  await expect.poll(() => page.getByText('R$ 840,00').count()).toBe(0);
  // Both records are checked at once, since paying mustn't settle the refund of the same plan. The
  // failing confirmation below needs it to be open still.
  expect(acertosDe(backend)).toMatchObject({
    pagamento: { status: 'Pago' },
    devolucao: { status: 'Pendente' },
  });

  backend.fail('POST /api/core.1/expense/planos/138/devolucoes/52/confirmacao', { status: 503 });
  await tocar(page, /^Confirmar: Devolução/);
  await page.getByRole('dialog').getByRole('button', { name: 'Sim' }).click();
  await page.getByText(/^A devolução não foi confirmada/).waitFor();
  // The earlier success message has to be gone by now, or people would read a confirmation beside
  // the failure.
  expect(await page.getByText('Pagamento confirmado').count()).toBe(0);
});

/** A photo that is only upright if the note of its camera is followed. */
async function fotoDeitada(page: Page): Promise<Buffer> {
  // The canvas exists only in the browser, while the file is put together in Node. A plain array
  // of numbers survives the way between the two.
  const jpeg = await page.evaluate(async () => {
    const tela = new OffscreenCanvas(80, 40);
    tela.getContext('2d')?.fillRect(0, 0, 80, 40);
    const blob = await tela.convertToBlob({ type: 'image/jpeg' });
    return [...new Uint8Array(await blob.arrayBuffer())];
  });
  const orientacao = [0x4d, 0x4d, 0, 42, 0, 0, 0, 8, 0, 1, 1, 0x12, 0, 3, 0, 0, 0, 1, 0, 6, 0, 0, 0, 0, 0, 0];
  const exif = [0x45, 0x78, 0x69, 0x66, 0, 0, ...orientacao];
  // The length of the segment counts its own two bytes: 6 + 26 bytes of content give 34. Its high
  // byte is fixed at 0, so the content can't grow beyond 253 bytes. The slice drops the start
  // marker of the canvas image, which is already written in front of the segment.
  return Buffer.from([0xff, 0xd8, 0xff, 0xe1, 0, exif.length + 2, ...exif, ...jpeg.slice(2)]);
}

test('a receipt that was photographed sideways arrives upright, and can be replaced and removed', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  await abrirPagamentos(page);
  const foto = await fotoDeitada(page);
  // The callback runs between choosing the file and waiting for success, which lets the first call
  // press the button for another try. The result is the id of the receipt in the store, or 0 if
  // none is attached.
  const escolherFoto = async (depois = async () => {}) => {
    // The wait begins before the click, since an event that nobody listens for is lost. Awaiting
    // it right here would block the very click that opens the chooser.
    const escolha = page.waitForEvent('filechooser');
    await page.getByRole('menuitem', { name: 'Galeria' }).click();
    await (await escolha).setFiles({ name: 'IMG_1.jpg', mimeType: 'image/jpeg', buffer: foto });
    await depois();
    await page.getByText('Comprovante anexado').waitFor();
    await tocar(page, 'Fechar');
    const { id = 0 } = acertosDe(backend).pagamento?.comprovante ?? {};
    return id;
  };
  // The first upload is refused, and the retry has to succeed without the photo being chosen
  // again.
  backend.fail('POST /api/core.1/expense/comprovantes', { status: 500 });
  await tocar(page, /^Anexar comprovante: /);
  const primeiro = await escolherFoto(() => tocar(page, 'Tentar novamente'));
  const bytes = [...(backend.dados.ler(comprovantes).get(primeiro)?.bytes ?? [])];
  // The option asks for the pixels as they are stored, without applying an orientation note. The
  // photo left as 80 by 40, so 40 by 80 means that the pixels themselves were turned.
  const medidas = await page.evaluate(async (imagem) => {
    const { width, height } = await createImageBitmap(new Blob([new Uint8Array(imagem)]), {
      imageOrientation: 'none',
    });
    return [width, height];
  }, bytes);
  expect(medidas).toEqual([40, 80]);

  const opcao = async (name: string) => {
    await tocar(page, /^Ver comprovante: /);
    await tocar(page, 'Mais opções');
    await page.getByRole('menuitem', { name }).click();
  };
  await opcao('Trocar comprovante');
  // A replacement is stored under an id of its own; the same id would mean that the old receipt is
  // still attached.
  expect(await escolherFoto()).not.toBe(primeiro);
  await opcao('Remover comprovante');
  await page.getByRole('dialog').getByRole('button', { name: 'Sim' }).click();
  await page.getByText('Comprovante removido').waitFor();
  expect(acertosDe(backend).pagamento?.comprovante).toBeUndefined();
});

test('people hear which payment has gone out without its receipt, also on a web page', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  await abrirPagamentos(page);
  backend.fail('POST /api/core.1/expense/comprovantes', { status: 503 }, 2);
  await tocar(page, /^Anexar comprovante: Reembolso/);
  const escolha = page.waitForEvent('filechooser');
  await page.getByRole('menuitem', { name: 'Galeria' }).click();
  await (await escolha).setFiles({
    name: 'IMG_1.jpg',
    mimeType: 'image/jpeg',
    buffer: await fotoDeitada(page),
  });
  await page.getByText('O comprovante não foi anexado').waitFor();
  // The slow answer leaves time to open another plan. The message must then name the payment and
  // its plan, as neither is in front of people any more.
  backend.delay('POST /api/core.1/expense/planos/138/pagamentos/51/confirmacao', 1000);
  await tocar(page, /^Confirmar: Reembolso/);
  await page.getByRole('dialog').getByRole('button', { name: 'Sim' }).click();
  await page.getByText('Plano #139').first().click();
  const semComprovante = 'Reembolso, Plano #138: Confirmado, mas o comprovante não foi anexado';
  await page.getByText(semComprovante).filter({ visible: true }).waitFor();
});

test('people who leave during a payment hear when nobody knows whether it was made', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  // Installed before the payment starts, so that its timers run on the replaced clock and
  // fastForward can skip the waiting time.
  await page.clock.install();
  await abrirPagamentos(page);
  const PAGAR = '/api/core.1/expense/planos/138/pagamentos/51/confirmacao';
  backend.hold(`POST ${PAGAR}`);
  await tocar(page, /^Confirmar: /);
  await page.getByRole('dialog').getByRole('button', { name: 'Sim' }).click();
  // Leaving is only of interest once the request has reached the backend. Moving the clock earlier
  // could test a payment that was never sent.
  await expect.poll(() => backend.requests.some(({ path }) => path === PAGAR)).toBe(true);
  await tocar(page, 'Voltar');
  await page.clock.fastForward(SILENCIO.envio);
  await page.getByText('Reembolso, Plano #138: A resposta não chegou').waitFor();
});
