/*
 * Approves plans and travel orders in the built app and compares the screen with the data of the
 * test's own back-end. Most steps go through the approvals list or the home, and changes by other
 * people are played by editing the back-end's records directly. Those records are the ones that
 * the back-end serves, so an edit shows in the app's next fetch. Plan numbers and titles come from
 * the sample data, and a test that uses one depends on its status there.
 */
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import { licenciados } from '../backend/dados/licenciados';
import { pessoas } from '../backend/dados/pessoas';
import { esperaAutorizacaoDe, itensDe } from '../backend/dados/plano';
import { planos } from '../backend/dados/planos';
import { test } from './app';
import { entrar } from './entrar';

/**
 * Works from a screen that shows the tabs, so callers go back there first. It returns once the
 * list's heading is there, not when a certain plan is.
 */
const abrirAutorizacoes = async (page: Page) => {
  await page.getByRole('tab', { name: 'Mais' }).click();
  await page.getByRole('menuitem', { name: 'Autorizações' }).click();
  await page.getByText('Aguardando autorização').waitFor();
};
/** Finds a text that can be seen. Covered screens keep their texts, too. */
const visivel = (page: Page, texto: string) => page.getByText(texto).filter({ visible: true });
/**
 * One status for each expense, in order; undefined if the plan doesn't exist, which fails a
 * comparison with an array.
 */
const status = (plano: { readonly despesas: readonly { readonly status: string }[] } | undefined) =>
  plano?.despesas.map((despesa) => despesa.status);

test('an approved plan leaves the list and the agenda, and is still gone after a start offline', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  await entrar(page, 'carla');
  await abrirAutorizacoes(page);
  const autorizar = page.getByRole('button', { name: 'Autorizar' });
  const visita = visivel(page, 'Visita a fornecedores');
  await page.getByRole('button', { name: 'Buscar' }).click();
  await page.keyboard.type('fornecedores');
  // The search has to narrow the list to one plan first: Playwright refuses to click a locator
  // that matches several buttons.
  await expect.poll(() => autorizar.count()).toBe(1);
  await autorizar.click();
  await page.getByRole('button', { name: 'Não' }).click();
  await autorizar.click();
  // Neither the answer “Não” nor the second question may have sent anything: the status changes
  // after “Sim”.
  expect(status(backend.dados.ler(planos).get(143))).toEqual(['Autorizacao']);
  await page.getByRole('button', { name: 'Sim' }).click();
  await page.getByText(/O plano #143 .* foi autorizado com sucesso!/).waitFor();
  expect(status(backend.dados.ler(planos).get(143))).toEqual(['Conferencia']);

  await page.getByRole('button', { name: 'Fechar' }).click();
  await expect.poll(() => visita.count()).toBe(0);
  await page.getByRole('button', { name: 'Voltar' }).click();
  await page.getByRole('button', { name: 'Voltar' }).click();
  // Another plan is waited for first. Otherwise an agenda that is still empty would pass the check
  // for the missing one.
  await visivel(page, 'Mudança de filial').waitFor();
  await expect.poll(() => visita.count()).toBe(0);

  // Without a network, the list can't be fetched anew, so it shows what the device has kept. The
  // approved plan must be missing there, too.
  await page.context().setOffline(true);
  await page.getByText('Sem internet').waitFor();
  await abrirAutorizacoes(page);
  await visivel(page, 'Mudança de filial').waitFor();
  expect(await visita.count()).toBe(0);
});

test('a refused approval changes nothing, and leads to the web page', async ({ backend, openApp }) => {
  const AUTORIZACAO = 'POST /api/core.1/expense/planos/*/AutorizacaoPorDispositivoMovel';
  // Three attempts meet three failures in turn. The route below aborts the first request in the
  // browser, so it never reaches the back-end and uses up neither answer; the second attempt gets
  // the 422 and the third the 400.
  backend.fail(AUTORIZACAO, { status: 422, body: { message: 'O orçamento acabou.' } });
  backend.fail(AUTORIZACAO, { status: 400, body: { message: 'The request is invalid.' } });
  const page = await openApp();
  // `times: 1` removes the route after one request, so that the later attempts get through to the
  // back-end.
  await page.route('**/AutorizacaoPorDispositivoMovel', (rota) => rota.abort(), { times: 1 });
  await entrar(page, 'carla');
  await abrirAutorizacoes(page);
  const autorizar = async () => {
    await page.getByRole('button', { name: 'Autorizar' }).first().click();
    await page.getByRole('button', { name: 'Sim' }).click();
    await page.getByText('O plano #145 não foi autorizado').waitFor();
  };
  // This dialog must stay away for a broken connection and for a refusal with a reason, and come
  // after the 400.
  const aviso = page.getByRole('dialog', { name: 'Seu app pode estar desatualizado' });
  // If only the connection broke, or the back-end says why, nobody has to look for a newer app.
  for (const motivo of ['Tente novamente ou autorize pelo site.', 'O orçamento acabou.']) {
    await autorizar();
    await page.getByText(motivo).waitFor();
    // The wait has to time out: half a second without the dialog counts as its absence.
    await expect(aviso.waitFor({ timeout: 500 })).rejects.toThrow();
    await page.getByRole('button', { name: 'Fechar' }).click();
  }
  // The third attempt gets the 400. Its dialog lies over the message, so it is closed before the
  // link to the web page can be used.
  await autorizar();
  await aviso.getByRole('button', { name: 'Fechar' }).click();
  await page.getByRole('button', { name: 'Abrir autorização' }).click();
  await page.getByText('Autorização - #145').waitFor();
  await page.getByRole('button', { name: 'Voltar' }).click();
  await visivel(page, 'Projeto piloto').waitFor();
});

test('if an amount has changed since the list was fetched, people see that and are asked again', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  await entrar(page, 'carla');
  await abrirAutorizacoes(page);
  await page.getByRole('button', { name: 'Buscar' }).click();
  await page.keyboard.type('fornecedores');
  // The filter leaves out buttons of covered screens, which stay in the page.
  const autorizar = page.getByRole('button', { name: 'Autorizar' }).filter({ visible: true });
  await expect.poll(() => autorizar.count()).toBe(1);
  await autorizar.click();
  await page.getByRole('dialog').getByText('R$ 1.234,50').waitFor();
  // The app has already shown R$ 1.234,50 in its question. Changing the amount now, between
  // question and answer, is what the test is about.
  const despesas = backend.dados.ler(planos).get(143)?.despesas;
  for (const despesa of despesas ?? []) despesa.valor = { total: 9999, totalConvertido: 9999 };
  await page.getByRole('button', { name: 'Sim' }).click();
  await page.getByText('O plano #143 mudou').waitFor();
  // The first “Sim” must not approve an amount that people haven't seen. The plan still waits, and
  // the next question shows the new amount.
  expect(status(backend.dados.ler(planos).get(143))).toEqual(['Autorizacao']);
  await autorizar.last().click();
  await page.getByRole('dialog').getByText('R$ 9.999,00').waitFor();
  await page.getByRole('button', { name: 'Sim' }).click();
  await page.getByText(/O plano #143 .* foi autorizado com sucesso!/).waitFor();
});

test('travel orders are approved in the app, or on the web if the company wants that', async ({
  backend,
  openApp,
}) => {
  // Each call opens a new phone and logs in again, so the second one starts with the parameter
  // changed below and nothing kept from the first.
  const abrirPedidos = async () => {
    const page = await openApp();
    await entrar(page, 'heitor');
    await page.getByRole('tab', { name: 'Mais' }).click();
    await page.getByRole('menuitem', { name: 'Autorizações' }).click();
    return page;
  };
  const noApp = await abrirPedidos();
  await noApp.getByRole('button', { name: 'Autorizar' }).first().click();
  await noApp.getByRole('button', { name: 'Sim' }).click();
  await noApp.getByText('Pedido #919 autorizado').waitFor();
  await noApp.getByRole('button', { name: 'Fechar' }).click();
  await expect.poll(() => noApp.getByText('#919').count()).toBe(0);

  // Parameters are texts, so the switch is turned off with 'false', not with a boolean. From then
  // on, the same button leads to the order's web page.
  const parametro = backend.dados
    .ler(licenciados)
    .flatMap(({ parametros }) => parametros)
    .find(({ chave }) => chave === 'UsaAutorizacaoDePedidosPorTokenNoApp');
  if (parametro) parametro.valor = 'false';
  const naWeb = await abrirPedidos();
  // Order #919 was approved on the first phone, so the first button now belongs to #920.
  await naWeb.getByRole('button', { name: 'Autorizar' }).first().click();
  await naWeb.getByText('Pedido de viagem #920').waitFor();
});

test('when others have approved everything, the home says that nothing waits', async ({
  backend,
  openApp,
}) => {
  // Carla's id in the sample data, by which the plans that wait for her are found.
  const CARLA = 9;
  const page = await openApp();
  await entrar(page, 'carla');
  // The home has to show a waiting plan before the data changes; otherwise the empty message would
  // prove nothing.
  await page.getByRole('button', { name: 'Autorizar' }).first().waitFor();
  await page.getByRole('button', { name: 'Sincronizar' }).waitFor();
  for (const plano of backend.dados.ler(planos).values()) {
    if (esperaAutorizacaoDe(plano, CARLA)) for (const item of itensDe(plano)) item.status = 'Conferencia';
  }
  // Puts the page's clock a minute ahead, so that for the app some time has passed since its last
  // sync. Timers keep running.
  await page.clock.setFixedTime(Date.now() + 60_000);
  await page.getByRole('button', { name: 'Sincronizar' }).click();
  await page.getByText('Nenhuma autorização esperando por você').waitFor();
});

test('people who approve a plan of their own see its new status on the home at once', async ({
  backend,
  openApp,
}) => {
  const conta = (login: string) => backend.dados.ler(pessoas).find((pessoa) => pessoa.login === login);
  const [ana, carla] = [conta('ana'), conta('carla')];
  if (!ana || !carla) throw new Error('Ana and Carla have accounts');
  // Ana needs two things to approve: Carla's access profile, and her own name as the approver in
  // the authorisations of plan 134.
  ana.perfilAcesso = carla.perfilAcesso;
  for (const autorizacao of backend.dados.ler(planos).get(134)?.autorizacoes ?? []) {
    autorizacao.autorizadorNotificado = ana;
  }
  const page = await openApp();
  await entrar(page, 'ana');
  await page.getByRole('button', { name: 'Autorizar: Feira de máquinas em São Paulo' }).click();
  await page.getByRole('button', { name: 'Sim' }).click();
  await page.getByText(/O plano #134 .* foi autorizado com sucesso!/).waitFor();
  await page.getByRole('button', { name: 'Fechar' }).click();
  // No sync is asked for in between: the new status has to appear on the home from the approval
  // itself.
  await visivel(page, 'Conferência').waitFor();
});

test('what people have approved on the web page is gone as soon as they come back', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  // Opens the web page in its frame, but approves by editing the back-end's data, as if the page
  // had done it. Coming back must be enough for the plan to disappear.
  const autorizarNaWeb = async (titulo: string, id: number) => {
    await page.getByRole('button', { name: `Detalhes: ${titulo}` }).click();
    await page.locator('iframe').waitFor();
    const plano = backend.dados.ler(planos).get(id);
    for (const item of plano ? itensDe(plano) : []) item.status = 'Conferencia';
    await page.getByRole('button', { name: 'Voltar' }).click();
    // The list must be filled again before the missing title says anything.
    await visivel(page, 'Projeto piloto').waitFor();
    await expect.poll(() => visivel(page, titulo).count()).toBe(0);
  };
  await entrar(page, 'carla');
  // The first plan is approved from the home and the second from the approvals list. They have to
  // differ, since the first is gone by then.
  await autorizarNaWeb('Mudança de filial', 144);
  await abrirAutorizacoes(page);
  await autorizarNaWeb('Visita a fornecedores', 143);
});
