/*
 * Tests the home screen: its tabs and menu for different people, the agenda's scrolling and
 * refreshing, and what happens to expenses that are deleted, refused or captured offline. The
 * tests change the back-end's data or answers, move the clock or cut the network, and then watch
 * the screen. Several of them install a script in the page that samples each frame or change,
 * because a flicker would escape a check that looks only at the end. Where a test awaits a
 * response, it starts to listen before the step that causes it.
 */
import type { Page } from 'playwright-core';
import { expect, vi } from 'vitest';
import { pedidos, segmentosDe } from '../backend/dados/pedidos';
import { planos } from '../backend/dados/planos';
import { test } from './app';
import { entrar, entrarEPerderARede } from './entrar';
import { preencherDespesa, registrarDespesa } from './registrarDespesa';
import { rolarAte } from './rolarAte';
import { tocar } from './tocar';

/**
 * The expected colours of the selected tab. In the cases below, the two people without a profile
 * get VERDE and the others TEAL.
 */
const TEAL = 'rgb(66, 114, 127)';
const VERDE = 'rgb(60, 102, 58)';

const tab = (page: Page, name: string) => page.getByRole('tab', { name });
/** The labels of the tabs or of the menu's entries, without their icons. */
const rotulos = async (page: Page, papel: 'tab' | 'menuitem') =>
  (await page.getByRole(papel).allInnerTexts()).map((texto) => texto.split('\n')[1]);

// Each case holds a description for the test's name, the login, the colour, the tabs between
// "Início" and "Mais", and the menu entries between "Conversas" and "Sair".
test.for([
  ['with her own profile', 'ana', TEAL, ['Planos', 'Viagens'], []],
  ['with his company’s default profile', 'joao', TEAL, ['Planos', 'Viagens'], ['Autorizações']],
  ['without any profile', 'iara', VERDE, ['Viagens', 'QToken'], ['Pedidos de viagem']],
  ['of the agency', 'gabriela', TEAL, ['Planos'], []],
  ['of the agency without a profile', 'hugo', VERDE, ['QToken'], ['Pedidos de viagem']],
] as const)(
  'somebody %s sees exactly what they may use',
  async ([, login, cor, abas, entradas], { openApp }) => {
    const page = await openApp();
    await entrar(page, login);
    await tab(page, 'Mais').waitFor();
    // The agenda may be endless, so two keys lead past it.
    await page.keyboard.press('Tab');
    await page.keyboard.press('Enter');
    expect(await page.locator(':focus').getAttribute('role')).toBe('tab');
    expect(await rotulos(page, 'tab')).toEqual(['Início', ...abas, 'Mais']);
    const daAgencia = login === 'gabriela' || login === 'hugo';
    expect(await page.getByRole('button', { name: 'Filtrar' }).count()).toBe(daAgencia ? 1 : 0);
    // Ana is the only one of these people who may add something.
    expect(await page.getByRole('button', { name: 'Adicionar' }).count()).toBe(login === 'ana' ? 1 : 0);
    // Measures the text itself, since its computed colour is what people see. The check polls, as
    // the colour may change after the tab has appeared.
    const corDaAba = () =>
      tab(page, 'Início')
        .getByText('Início')
        .evaluate((texto) => getComputedStyle(texto).color);
    await expect.poll(corDaAba).toBe(cor);

    await tab(page, 'Mais').click();
    // "Sair" is the last entry, so the whole menu is there when it is.
    await page.getByRole('menuitem', { name: 'Sair' }).waitFor();
    const menu = await rotulos(page, 'menuitem');
    // For all others, the first entry is their profile. Agencies' people have none.
    expect(daAgencia ? menu : menu.slice(1)).toEqual(['Ranking', 'Conversas', ...entradas, 'Sair']);
  },
);

test('the agenda opens at today, loads older events as people scroll, and a tap on its tab leads to its top', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  await entrar(page, 'ana');
  await page.getByRole('heading', { name: 'Hoje' }).first().waitFor();
  const consultas = () => backend.requests.filter(({ path }) => path.endsWith('/eventos')).length;
  const antes = consultas();
  // The wheel scrolls what lies under the mouse, so the mouse must be over the agenda first.
  await page.mouse.move(190, 400);
  await expect
    .poll(async () => {
      await page.mouse.wheel(0, 3000);
      // Each poll scrolls further and counts again. At least two more requests must come, so
      // loading goes on after the first older part.
      return consultas();
    })
    .toBeGreaterThan(antes + 1);
  await tab(page, 'Início').click();
  // This flight is the latest of all events.
  await page.getByText('LA-3290').waitFor();
  await page.getByRole('button', { name: 'Hoje' }).click();
  await page.getByText('AD-4021').waitFor();
});

test('placeholders stay until the first card of the agenda is in its place', async ({ backend, openApp }) => {
  // Without a delay, the placeholders might be gone before a frame could show them.
  backend.delay('GET /api/core.1/eventos', 700);
  const page = await openApp();
  // Looks at one point of the screen in each frame and notes what lies in front: a placeholder, a
  // card, or "nada" when the element found there is so large that its text includes the heading
  // "Hoje". Nothing is noted before the first placeholder, so the login screen doesn't count. A
  // Set keeps the order in which its values first came, so the result also tells that the
  // placeholders were there before the card.
  await page.evaluate(`
    globalThis.vistos = new Set();
    function olhar() {
      const naFrente = document.elementFromPoint(195, 200);
      const espera = naFrente?.closest('[role=progressbar]');
      if (espera) vistos.add('espera');
      else if (vistos.size > 0) vistos.add(naFrente?.textContent.includes('Hoje') ? 'nada' : 'cartão');
      requestAnimationFrame(olhar);
    }
    olhar();
  `);
  await entrar(page, 'ana');
  await page.getByText('AD-4021').waitFor();
  // Gives the sampling some more frames, in which a late jump would still be noted.
  await page.waitForTimeout(300);
  expect(await page.evaluate('[...vistos]')).toEqual(['espera', 'cartão']);
});

test('at a restart, too, the first card is in its place as soon as people see its day', async ({
  openApp,
}) => {
  const page = await openApp();
  await entrar(page, 'ana');
  await page.getByText('AD-4021').waitFor();
  // A reload wipes the page's globals, so this script is registered to run at the start of the
  // next document. It samples only frames in which the heading "Hoje" is at the top; in those, a
  // card must already lie below it.
  await page.addInitScript(`
    globalThis.vistos = new Set();
    // What lies on top. New screens are under a clear shield against taps for a moment.
    const vista = (x, y) =>
      document.elementsFromPoint(x, y).find((e) => getComputedStyle(e).backgroundColor !== 'rgba(0, 0, 0, 0)');
    function olhar() {
      if (vista(30, 72)?.textContent === 'Hoje') {
        vistos.add(vista(195, 200).textContent.includes('Hoje') ? 'nada' : 'cartão');
      }
      requestAnimationFrame(olhar);
    }
    requestAnimationFrame(olhar);
  `);
  await page.reload();
  await page.getByText('AD-4021').waitFor();
  await page.waitForTimeout(300);
  // An empty list would fail, too, so this also proves that at least one frame was sampled.
  expect(await page.evaluate('[...vistos]')).toEqual(['cartão']);
});

test('cards don’t grow when the way home has been calculated', async ({ backend, openApp }) => {
  backend.delay('GET /api/core.1/CalculoTrajetoResidenciaParaEmbarque/*', 1000, 9);
  const page = await openApp();
  await entrar(page, 'ana');
  const trajeto = page.getByRole('button', { name: /^Chegada em casa por volta das .*AD-4021/ });
  // Another card serves as the measure: if the card with the flight grew, this one would move.
  const { y: antes } = (await page.getByText('Táxi até o pavilhão').boundingBox()) ?? {};
  // Proves that the first position was measured before the calculated way home had arrived.
  expect(await trajeto.count()).toBe(0);
  await trajeto.waitFor();
  const { y: depois } = (await page.getByText('Táxi até o pavilhão').boundingBox()) ?? {};
  expect(depois).toBe(antes);
});

test('a way home that can’t be calculated leaves no empty room in its card, now and offline', async ({
  backend,
  openApp,
}) => {
  backend.delay('GET /api/core.1/CalculoTrajetoResidenciaParaEmbarque/*', 1000, 9);
  backend.fail('GET /api/core.1/CalculoTrajetoResidenciaParaEmbarque/*', { status: 500 }, 99);
  const page = await openApp();
  await entrar(page, 'ana');
  // Gives the room between the bottom of the button and the heading of the next day. With a button
  // at 300 that is 40 high and a heading at 420, it is 80. If either is missing, the result is
  // NaN, which fulfils neither comparison, so the polls go on.
  const abaixo = async () => {
    const [botao, dia] = await Promise.all(
      [page.getByRole('button', { name: /^Vincular a um plano.*AD-4021/ }), page.getByText('Ontem')].map(
        (cada) => cada.boundingBox(),
      ),
    );
    return botao && dia ? dia.y - botao.y - botao.height : Number.NaN;
  };
  // The order matters. The wide gap shows that room was kept while the calculation was on its way,
  // and the narrow one that it was given up after the failure.
  await expect.poll(abaixo).toBeGreaterThan(44);
  await expect.poll(abaixo).toBeLessThan(44);
  await page.context().setOffline(true);
  // Leaving the tab and coming back shows the agenda again, now without a network.
  await page.getByRole('tab', { name: 'Planos' }).click();
  await page.getByRole('tab', { name: 'Início' }).click();
  await expect.poll(abaixo).toBeLessThan(44);
});

test('after a login the plans are fetched, too; the button fetches each thing once', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  const RECURSOS = ['eventos', 'expense/planos', 'pedidos', 'moedas'];
  // Counts the requests from a given position on, one number for each name in RECURSOS. Requests
  // for particular records, which carry "identificadores", are left out, except for "pedidos",
  // where they count as well. Within this test, the name hides the imported data of the same name.
  const pedidos = (desde = 0) =>
    RECURSOS.map((nome) => {
      const doRecurso = backend.requests.slice(desde).filter(({ path }) => path === `/api/core.1/${nome}`);
      return doRecurso.filter(({ query }) => nome === 'pedidos' || !('identificadores' in query)).length;
    });
  const sincronizar = page.getByRole('button', { name: 'Sincronizar' });
  await entrar(page, 'ana');
  await page.getByText('Ingresso da feira').first().waitFor();
  await sincronizar.waitFor();
  await expect.poll(() => pedidos()).toEqual([1, 1, 1, 1]);
  // The position at which the requests caused by the button begin, so that those of the login
  // aren't counted again.
  const antes = backend.requests.length;
  // This is the last request when plans are fetched.
  const fim = page.waitForResponse(/justificativasPlano/);
  await sincronizar.click();
  await fim;
  await sincronizar.waitFor();
  expect(pedidos(antes)).toEqual([1, 1, 1, 1]);
});

test('people who look at earlier days are still there after they were offline for a while', async ({
  openApp,
}) => {
  const page = await openApp();
  await entrar(page, 'ana');
  await page.getByRole('heading', { name: 'Hoje' }).first().waitFor();
  const antiga = page.getByText('G3-3191');
  await rolarAte(antiga, 800);
  await antiga.scrollIntoViewIfNeeded();
  // Listens before the network goes, because the app may ask for news as soon as it is back.
  const noticias = page.waitForResponse((resposta) => resposta.url().includes('/eventos'));
  await page.context().setOffline(true);
  await page.getByText('Sem internet', { exact: true }).waitFor();
  await page.context().setOffline(false);
  await noticias;
  await page.getByRole('button', { name: 'Sincronizar' }).waitFor();
  // If the card is gone, -1 takes its place and fails the next check.
  const { y = -1 } = (await antiga.boundingBox()) ?? {};
  expect(y).toBeGreaterThan(0);
  expect(y).toBeLessThan(844);
});

test('what people look at stays in its place while 30 trips arrive above it', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  await entrar(page, 'ana');
  await page.getByRole('heading', { name: 'Hoje' }).first().waitFor();
  await page.getByRole('button', { name: 'Sincronizar' }).waitFor();
  const visto = page.getByText('Plano #141').first();
  await rolarAte(visto, 200);
  await visto.scrollIntoViewIfNeeded();
  // This is the back-end's own list, so what is pushed into it below is served to the app as new
  // trips.
  const viagens = backend.dados.ler(pedidos);
  const viagem = viagens.find(({ id }) => id === 501);
  for (let i = 0; viagem && i < 30; i++) {
    const { reservaEscolhida: reserva } = viagem;
    // New ids keep the copies apart from each other and from their model. With two flights in a
    // trip, the first copy gets 9000 and 9001 and the last one 9058 and 9059; a third flight would
    // collide with the next copy.
    const itens = reserva?.itens.map((voo, trecho) => ({ ...voo, id: 9000 + 2 * i + trecho })) ?? [];
    const reservaEscolhida = reserva && { ...reserva, itens };
    viagens.push({ ...viagem, id: 2000 + i, itensSolicitados: itens, reservaEscolhida });
  }
  // If the card has gone, -1000 makes the difference at the end far too large.
  const lugar = async () => (await visto.boundingBox())?.y ?? -1000;
  const antes = await lugar();
  // 2029 is the id of the last of the 30 copies.
  const chegada = page.waitForResponse(/identificadores=.*2029/);
  await page.context().setOffline(true);
  await page.getByText('Sem internet', { exact: true }).waitFor();
  await page.context().setOffline(false);
  await chegada;
  // The new cards still grow for a moment.
  await page.waitForTimeout(2000);
  // Small shifts are tolerated, but 30 new cards that pushed the content down would move it much
  // further.
  expect(Math.abs((await lugar()) - antes)).toBeLessThan(100);
});

test('an expense can be pulled aside and deleted', async ({ backend, openApp }) => {
  const page = await openApp();
  await entrar(page, 'ana');
  await page.getByRole('heading', { name: 'Hoje' }).first().waitFor();
  const despesa = page.getByText('Apostilas');
  await page.mouse.move(190, 400);
  // Scrolls in small steps until the card is well inside the screen. While it isn't there yet, the
  // value is undefined, which keeps the poll going.
  await expect
    .poll(async () => {
      await page.mouse.wheel(0, 300);
      return (await despesa.count()) > 0 ? (await despesa.boundingBox())?.y : undefined;
    })
    .toBeLessThan(600);
  // Waits until the list doesn't move any more.
  await despesa.click({ trial: true });
  const { y = 0 } = (await despesa.boundingBox()) ?? {};
  // Playwright's mouse sends no touches, so the finger is moved through Chromium's own protocol.
  const dedo = await page.context().newCDPSession(page);
  const mover = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
    dedo.send('Input.dispatchTouchEvent', { type, touchPoints });
  // As long as the list still scrolls, it keeps the finger for itself.
  await expect
    .poll(async () => {
      await mover('touchStart', { x: 300, y });
      // Pulls from 300 to 110 in steps of 10, so that the app sees a movement and not a jump.
      for (let x = 290; x > 100; x -= 10) await mover('touchMove', { x, y });
      await mover('touchEnd');
      // Until the card has come to rest, it may still cover what is tapped next.
      await page.waitForTimeout(500);
      return (await despesa.boundingBox())?.x;
    })
    .toBeLessThan(-90);
  // The card has moved left, so a tap near the right edge hits what it covered before.
  await page.mouse.click(300, y);
  await page.getByText('Item excluído').waitFor();
  await despesa.waitFor({ state: 'detached' });
  expect(backend.requests.filter(({ method }) => method === 'DELETE')).toHaveLength(1);
});

test('with a screen reader, people can delete the expense that they have just heard, after a question', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  await entrar(page, 'ana');
  await page.getByRole('heading', { name: 'Hoje' }).first().waitFor();
  const cartoes = page.getByRole('button').filter({ visible: true });
  // The names come in the order of the document, which is the order in which a screen reader meets
  // the buttons.
  const nomes = () =>
    cartoes.evaluateAll((botoes) => botoes.map((botao) => botao.ariaLabel ?? botao.textContent ?? ''));
  const despesa = 'Ingresso da feira';
  const excluir = page.getByRole('button', { name: `Excluir despesa: ${despesa}` });
  await excluir.waitFor();
  const emOrdem = await nomes();
  // The button to delete must directly follow its own expense, or people couldn't tell which one
  // they are about to delete.
  expect(emOrdem[emOrdem.indexOf(`Excluir despesa: ${despesa}`) - 1]).toContain(despesa);

  await excluir.focus();
  await page.keyboard.press('Enter');
  const pergunta = page.getByRole('dialog', { name: 'Excluir despesa?' });
  await pergunta.getByText(despesa).waitFor();
  // Nothing may be deleted before the question has been answered.
  expect(backend.requests.filter(({ method }) => method === 'DELETE')).toEqual([]);
  await pergunta.getByRole('button', { name: 'Sim' }).click();
  await page.getByText('Item excluído').waitFor();
  expect(await excluir.count()).toBe(0);
});

test('people hear on the home that a plan has refused an expense, and choose another plan', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  await entrar(page, 'ana');
  await page.getByRole('heading', { name: 'Hoje' }).first().waitFor();
  // Refuse each attempt: the app makes several.
  backend.fail('POST /api/core.1/expense/planos/134/processadespesasoffline', { status: 412, body: {} }, 9);
  await tocar(page, 'Adicionar');
  await tocar(page, /Preencha os dados/);
  // The plans must have arrived before the network goes, as the form needs them offline.
  await page.getByRole('button', { name: /^Feira de máquinas/ }).waitFor();
  await page.context().setOffline(true);
  await preencherDespesa(page, { plano: /^Feira de máquinas/, nome: 'Crachá', digitos: '1500' });
  await page.getByRole('button', { name: /^Crachá/ }).waitFor();
  await page.context().setOffline(false);
  await page.getByText('Toque na despesa para escolher outro plano.').waitFor();
  const recusadas = page.getByRole('dialog');
  // Searches within the dialog, because the same expense may also have a card in the agenda behind
  // it.
  await recusadas.getByRole('button', { name: /^Crachá/ }).click();
  await tocar(page, /^Treinamento em Curitiba/);
  await page.getByText('Alterações em Crachá salvas').waitFor();
  const planosDela = [...backend.dados.ler(planos).values()];
  // Searches all plans, so the check also fails if the refused plan has got the expense or if two
  // plans have it.
  const emQual = () => planosDela.filter((plano) => plano.despesas.some(({ nome }) => nome === 'Crachá'));
  expect(emQual().map(({ nome }) => nome)).toEqual(['Treinamento em Curitiba']);
});

test('if an expense is refused while people read that it is being sent, they hear that right afterwards', async ({
  openApp,
}) => {
  const page = await openApp();
  await entrar(page, 'ana');
  await tocar(page, 'Adicionar');
  await tocar(page, /Preencha os dados/);
  // No failure is set in this test: the test back-end itself refuses expenses for this plan.
  await tocar(page, /^Manutenção em Betim/);
  await page.getByText('Escolha um tipo para os seus comprovantes').waitFor();
  await page.keyboard.press('Escape');
  await page.getByRole('textbox', { name: 'Descrição' }).fill('Pedágio');
  await page.keyboard.press('Enter');
  await page.getByRole('textbox', { name: 'Valor' }).pressSequentially('1000');
  await page.keyboard.press('Enter');
  const resposta = page.waitForResponse(/processadespesasoffline/);
  await tocar(page, 'Salvar');
  await page.getByText('Pedágio vai para o seu plano').waitFor();
  // The refusal must arrive while the message about sending is still open. Only then does closing
  // it show whether the app has kept the news for that moment.
  await resposta;
  await tocar(page, 'Fechar');
  await page.getByText('Toque na despesa para escolher outro plano.').waitFor();
});

test('the dialog with refused expenses closes if their plan accepts them after all', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  await entrarEPerderARede(page);
  await registrarDespesa(page, 'Crachá', '1500');
  backend.fail('POST /api/core.1/expense/planos/*/processadespesasoffline', { status: 412, body: {} });
  await page.context().setOffline(false);
  const lista = page.getByText('Toque na despesa para escolher outro plano.');
  await lista.waitFor();
  // Losing the network and getting it back makes the app send the expense again, and this time the
  // plan accepts it. Waiting for "Sem internet" ensures that the app has noticed the loss.
  await page.context().setOffline(true);
  await page.getByText('Sem internet').first().waitFor();
  await page.context().setOffline(false);
  await lista.waitFor({ state: 'detached' });
});

test('offline the agenda is there, and says that it may be out of date', async ({ openApp }) => {
  const page = await openApp();
  await entrarEPerderARede(page);
  await page.getByRole('status').getByText('Sem internet').waitFor();
  await page.getByText('AD-4021').waitFor();
  await page.context().setOffline(false);
  // The exact text leaves out longer messages that merely contain these words.
  await page.getByText('Sem internet', { exact: true }).waitFor({ state: 'detached' });
});

test('an agenda that couldn’t be fetched isn’t called empty, and people can fetch it again', async ({
  backend,
  openApp,
}) => {
  backend.fail('GET /api/core.1/eventos', { status: 500, body: { message: 'Falhou.' } });
  const page = await openApp();
  await entrar(page, 'ana');
  await page.getByRole('button', { name: 'Tentar novamente' }).click();
  await page.getByText('Táxi até o pavilhão').waitFor();
});

test('if the records of the events can’t be fetched, the agenda isn’t called empty either', async ({
  openApp,
}) => {
  const page = await openApp();
  const registros = /\/(planos|pedidos|corridas)\b/;
  // Answers in the browser, before the requests reach the back-end. The events themselves still
  // arrive, but not the records that they refer to.
  await page.route(registros, (rota) => rota.fulfill({ status: 500, body: '{}' }));
  await entrar(page, 'ana');
  const repetir = page.getByRole('button', { name: 'Tentar novamente' });
  // The list of all plans is fetched a moment later. With it, a part of the agenda would come by itself.
  await Promise.all([repetir.waitFor(), page.waitForResponse(/planos\?\$top/)]);
  // The route must go before the tap, or the second attempt would fail like the first.
  await page.unroute(registros);
  await repetir.click();
  await page.getByText('Táxi até o pavilhão').waitFor();
});

test('an expense that was captured offline stays in the agenda while it is sent to its plan', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  await entrarEPerderARede(page);
  await registrarDespesa(page, 'Pão de queijo', '850');
  const naoEnviada = page.getByText('Offline', { exact: true });
  await naoEnviada.waitFor();
  // Counts how often the name occurs in the page's text after each change: splitting at it gives
  // one part more than there are occurrences. "fora" grows when the expense is missing and
  // "repetida" when it is there twice. The observer starts after the card has appeared, so both
  // begin at 0.
  await page.evaluate(() => {
    const vezes = { fora: 0, repetida: 0 };
    const olhar = () => {
      const cartoes = (document.body.textContent ?? '').split('Pão de queijo').length - 1;
      if (cartoes === 0) vezes.fora++;
      if (cartoes > 1) vezes.repetida++;
    };
    const mudancas = { childList: true, subtree: true, characterData: true };
    new MutationObserver(olhar).observe(document.body, mudancas);
    Object.assign(globalThis, { vezes });
  });
  await page.context().setOffline(false);
  await naoEnviada.waitFor({ state: 'detached' });
  await page.getByRole('button', { name: 'Sincronizar' }).waitFor();
  expect(await page.evaluate('vezes')).toEqual({ fora: 0, repetida: 0 });
  // A card that looks right could still hide an expense that was sent twice.
  expect(backend.requests.filter(({ path }) => path.includes('processadespesasoffline'))).toHaveLength(1);
});

test('people who come back the next morning see that day’s events', async ({ openApp }) => {
  const page = await openApp();
  await entrar(page, 'ana');
  const hoje = page.getByRole('heading', { name: 'Hoje' });
  const amanha = page.getByText('Hotel Coqueiral do Recife');
  await hoje.first().waitFor();
  // An earlier trip went to the same hotel. Its card may be there too, far below.
  const naTela = () =>
    amanha.evaluateAll((cartoes) =>
      cartoes.some((cartao) => {
        const { top } = cartao.getBoundingClientRect();
        return top > 0 && top < innerHeight;
      }),
    );
  expect(await naTela()).toBe(false);
  // Only the page's clock moves. The event in the next line makes the app notice it, as when
  // people come back.
  await page.clock.setFixedTime(Date.now() + 24 * 60 * 60 * 1000);
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect.poll(naTela).toBe(true);
  await hoje.first().waitFor();
});

test('people who come back after a while see what others have decided meanwhile', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  // They are fetched after the plans. As long as these are on their way, coming back waits for the same answer.
  const moedas = page.waitForRequest(/\/moedas/);
  await entrar(page, 'ana');
  const taxi = page.getByRole('button', { name: /^Táxi até o pavilhão/ });
  await taxi.getByText('Em autorização').waitFor();
  await moedas;
  const despesa = backend.dados
    .ler(planos)
    .get(134)
    ?.despesas.find(({ nome }) => nome === 'Táxi até o pavilhão');
  // Changes the stored expense in place, as if somebody had decided elsewhere. The app has to ask
  // again to learn of it.
  Object.assign(despesa ?? {}, { status: 'Autorizado' });
  await page.clock.setFixedTime(Date.now() + 10 * 60 * 1000);
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await taxi.getByText('Autorizado').waitFor();
});

// The two ways to come back run through the same test; the function receives the page and does
// what its description says.
test.for([
  ['come back', (page: Page) => page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))],
  ['start the app again', (page: Page) => page.reload()],
] as const)(
  'a flight of tonight that was moved to the morning has its new time when people %s',
  async ([, abrir], { backend, openApp }) => {
    const { hoje } = backend.dados;
    // Takes the first flight of trip 502 from the back-end's data. As marcar changes this very
    // object, later answers contain the new times.
    const [voo] = backend.dados
      .ler(pedidos)
      .filter(({ id }) => id === 502)
      .flatMap(segmentosDe);
    const marcar = (dataInicio: typeof hoje) =>
      Object.assign(voo ?? {}, { dataInicio, dataFim: dataInicio.mais({ horas: 3 }) });
    // Set before the app opens, so that it first learns of the old time and keeps it.
    marcar(hoje.mais({ horas: 23, minutos: 50 }));
    const page = await openApp();
    await entrar(page, 'ana');
    const cartao = page.getByRole('button', { name: 'LA-3477' }).first();
    await cartao.getByText('23:50').waitFor();
    await page.getByRole('button', { name: 'Sincronizar' }).waitFor();
    marcar(hoje.mais({ dias: 1, horas: 9 }));
    // From about eight in the evening, 14 hours lead to about ten the next morning, so the day has
    // changed as well.
    await page.clock.setFixedTime(Date.now() + 14 * 60 * 60 * 1000);
    await abrir(page);
    await cartao.getByText('09:00').waitFor();
  },
);

test('the agenda keeps all of its cards during each refresh, and after a restart offline', async ({
  openApp,
}) => {
  // So high that all cards are on the screen.
  const page = await openApp({ viewport: { width: 390, height: 40_000 } });
  // Counts in each frame the buttons that show an amount in R$ or a distance in Km, and notes the
  // number only when it differs from the last one. The list is thus a history: an unchanged agenda
  // adds nothing, and a card that vanishes for one frame adds two entries.
  await page.addInitScript(`
    globalThis.vistos = [];
    function contar() {
      const cartoes = [...document.querySelectorAll('[role=button]')];
      const quantos = cartoes.filter((cartao) => /R\\$|\\d Km/.test(cartao.textContent)).length;
      if (quantos !== vistos.at(-1)) vistos.push(quantos);
      requestAnimationFrame(contar);
    }
    contar();
  `);
  // The script runs only in documents that load after it was registered, hence the reload before
  // the login.
  await page.reload();
  await entrar(page, 'ana');
  const fim = page.getByText(/^Você chegou ao fim/);
  await fim.waitFor();
  const sincronizar = page.getByRole('button', { name: 'Sincronizar' });
  await sincronizar.waitFor();
  // Drops the history of the first loading and keeps its last count. From 0, 40, 160 only 160
  // remains, and later changes would be added after it.
  const [todos] = await page.evaluate<number[]>('vistos.splice(0, vistos.length - 1), vistos');
  expect(todos).toBeGreaterThan(150);
  let minutos = 0;
  const sincronizarDeNovo = async () => {
    // If this comes before the end of the last refresh, which the screen doesn't tell, the next one leaves the plans out.
    await page.clock.setFixedTime(Date.now() + ++minutos * 60_000);
    // The short timeout makes an attempt fail if the plans were left out, and vi.waitFor then
    // tries again with a later clock.
    const ultima = page.waitForResponse(/justificativasPlano/, { timeout: 5000 });
    await sincronizar.click();
    await ultima;
    await sincronizar.waitFor();
  };
  // Two refreshes must succeed, each within 20 seconds and with as many attempts as fit.
  for (let vez = 0; vez < 2; vez++) await vi.waitFor(sincronizarDeNovo, 20_000);
  // Still a single entry: the number of cards hasn't changed in any sampled frame of the
  // refreshes.
  expect(await page.evaluate('vistos')).toEqual([todos]);
  // Makes the app believe that it is offline from its start, while the browser can still load the
  // page.
  await page.addInitScript("Object.defineProperty(navigator, 'onLine', { value: false })");
  await page.reload();
  // The reload has begun a new history, so its latest count must reach the old number again.
  await expect.poll(() => page.evaluate('vistos.at(-1)')).toBe(todos);
});
