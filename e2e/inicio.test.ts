/*
 * Starts the app in a browser under awkward conditions: offline, with failing or slow answers,
 * after another person's session, in a second tab or in a wide window. A test gets its page from
 * `openApp`, usually logs in with `entrar`, waits with `chegarAHome`, and then compares what the
 * page shows with what the `backend` object has recorded. That object can also be told beforehand
 * to fail or delay a request, so such calls come before the step that sends it. Checks that
 * something is absent use `count()`, which doesn't wait, so they follow a wait for something that
 * is present.
 */
import { expect } from 'vitest';
import { licenciados } from '../backend/dados/licenciados';
import { test } from './app';
import { chegarAHome, entrar } from './entrar';

test('started offline, the app shows what is stored, and fetches news once there is a connection', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  await entrar(page, 'ana');
  await chegarAHome(page);
  // The plan has to be on the screen before the connection goes, because the offline start below
  // can only show what was loaded here.
  await page.getByText('Ingresso da feira').first().waitFor();
  // The login has deleted the logos that the login page had stored.
  const logos = () => backend.requests.filter(({ path }) => path.endsWith('/logotipoBranco'));
  // One request comes from the login page and one from after the login. Without waiting for the
  // second, the reload could come before the logo is stored again, and the check for “Imagem
  // indisponível” would fail.
  await expect.poll(logos).toHaveLength(2);

  // An init script runs in each new document before the app's own code, so it takes effect at the
  // reload, not in the page that is open now. The switch is in `sessionStorage` because that
  // outlives a reload. While `rede` is unset, `getItem` gives null and the app reads `onLine` as
  // false.
  await page.addInitScript(() => {
    Object.defineProperty(navigator, 'onLine', { get: () => sessionStorage.getItem('rede') === 'sim' });
  });
  // Only calls to the API are cut off, so the reload can still fetch the page and its scripts.
  await page.route('**/api/**', (pedido) => pedido.abort());
  await page.reload();
  await chegarAHome(page);
  await page.getByText('Ingresso da feira').first().waitFor();
  const semInternet = page.getByText('Sem internet', { exact: true });
  await semInternet.waitFor();
  expect(await page.getByText('Imagem indisponível').count()).toBe(0);

  await page.unroute('**/api/**');
  // Aborted requests never reach the back-end, but those from before the reload are still in the
  // list. Emptying it makes sure that the events found below were requested after the connection
  // came back.
  backend.requests.length = 0;
  // Replacing the getter fires no event, so `online` is dispatched by hand. The switch is set
  // first, since a listener that reads `navigator.onLine` would otherwise still see false.
  await page.evaluate(() => {
    sessionStorage.setItem('rede', 'sim');
    dispatchEvent(new Event('online'));
  });
  await semInternet.waitFor({ state: 'detached' });
  await expect.poll(() => backend.requests.map(({ path }) => path)).toContain('/api/core.1/eventos');
});

test('if the first load fails, that is reported, and people can log out or try again', async ({
  backend,
  openApp,
}) => {
  // Two failures are needed: one for the first login and one for the login after “Sair”. The
  // request sent by “Tentar novamente” is then the first to succeed. The body holds a password to
  // show that answers aren't copied into reports.
  backend.fail('GET /api/core.1/usuarios/*', { status: 500, body: '<html>senha=Senha1</html>' }, 2);
  const page = await openApp();
  await entrar(page, 'ana');
  const falha = page.getByText('Ocorreu um erro no carregamento dos dados.');
  await falha.waitFor();
  await expect.poll(() => backend.relatorios).toHaveLength(1);
  const relatorio = JSON.stringify(backend.relatorios);
  // Reports name the class in which a failure happened, so the build must keep the names of classes.
  expect(relatorio).toContain('UsuarioBloc');
  expect(relatorio).not.toContain('Senha1');

  await page.getByRole('button', { name: 'Sair' }).click();
  // The button in the dialog has the same name as the one that opened it, so the search is limited
  // to the dialog.
  await page.getByRole('dialog').getByRole('button', { name: 'Sair' }).click();
  await entrar(page, 'ana');
  await falha.waitFor();
  await page.getByRole('button', { name: 'Tentar novamente' }).click();
  await chegarAHome(page);
});

test('people are asked for a new password even if the fonts load last', async ({ backend, openApp }) => {
  const page = await openApp();
  await entrar(page, 'lucas');
  await page.getByText('Sua senha expirou').waitFor();
  const acessos = () => backend.requests.filter(({ path }) => path.endsWith('/ultimoAcesso')).length;
  // The access of the login is counted before the reload. A count of 2 can then only be reached by
  // the new start.
  await expect.poll(acessos).toBe(1);
  // The fonts are held back until the restarted app has sent its second `ultimoAcesso`, which
  // forces the order that the test is about: session first, letters last.
  await page.route('**/*.ttf', async (letras) => {
    await expect.poll(acessos).toBe(2);
    await letras.continue();
  });
  await page.reload();
  await page.getByText('Sua senha expirou').waitFor();
});

test('another person on the same device sees no data of the first', async ({ backend, openApp }) => {
  const page = await openApp();
  await entrar(page, 'ana');
  await chegarAHome(page);
  await page.getByText('Ingresso da feira').first().waitFor();
  // Leave the app: requests that it still sends would count for what follows.
  await page.goto('about:blank');

  // The back-end refuses her token and her code, so she gets logged out by it.
  backend.expireTokens();
  // The refusal is used up by the app's attempt to renew Ana's session. Iara's login goes to the
  // same path and has to succeed.
  backend.fail('POST /api/core.1/acesso', { status: 401, body: { message: 'Sessão expirada.' } });
  await page.goto('/');
  await entrar(page, 'iara');
  await chegarAHome(page);
  // Waiting for a tab of Iara's home comes first, because on a page that is still empty the count
  // below would be 0 whatever the app had kept.
  await page.getByRole('tab', { name: 'QToken' }).waitFor();
  expect(await page.getByText('Ingresso da feira').count()).toBe(0);
});

test('the screens that somebody has opened are gone after their session', async ({ backend, openApp }) => {
  const page = await openApp();
  await entrar(page, 'ana');
  await chegarAHome(page);
  await page.getByRole('button', { name: 'Sincronizar' }).waitFor();
  await page.getByRole('tab', { name: 'Mais' }).click();
  // A locator is evaluated anew at each use, so the same one first finds Ana's address on the
  // “Mais” screen and later shows that it has gone.
  const email = page.getByText('ana@tamarindo.example');
  await email.waitFor();
  backend.expireTokens();
  backend.fail('POST /api/core.1/acesso', { status: 401, body: { message: 'Sessão expirada.' } });
  // The app asks for news when there is a connection again.
  await page.context().setOffline(true);
  await page.context().setOffline(false);
  await page.getByRole('button', { name: 'Login' }).waitFor();
  expect(await email.count()).toBe(0);
  await entrar(page, 'iara');
  await chegarAHome(page);
  expect(await page.getByRole('dialog').count()).toBe(0);
});

test('a second tab says that the app is open already, and works once the first is closed', async ({
  openApp,
}) => {
  const page = await openApp();
  await page.getByRole('button', { name: 'Login' }).waitFor();
  // Pages of one context share their storage like tabs of one browser. A page from a new context
  // would act as another device and wouldn't meet the first one.
  const outra = await page.context().newPage();
  await outra.goto('/');
  await outra.getByText('O Quelvar já está aberto em outra aba ou janela').waitFor();
  await page.close();
  await outra.getByRole('button', { name: 'Tentar novamente' }).click();
  await outra.getByRole('button', { name: 'Login' }).waitFor();
});

test('if the stored data can’t be opened, the app says so, and people can try again', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  await page.addInitScript(() => {
    // The real method is kept before the prototype is changed, and is later called with the
    // original `this`, which browsers require of `IDBFactory` methods. The switch is read at each
    // call, so setting `cura` heals the storage without a reload.
    const abrir = indexedDB.open;
    IDBFactory.prototype.open = function (...banco) {
      if (!sessionStorage.getItem('cura')) throw new DOMException('disco', 'UnknownError');
      return abrir.apply(this, banco);
    };
  });
  await page.reload();
  await page.getByText('Não conseguimos abrir os dados guardados neste aparelho.').waitFor();
  await expect.poll(() => backend.relatorios).toHaveLength(1);
  await page.evaluate(() => sessionStorage.setItem('cura', 'sim'));
  await page.getByRole('button', { name: 'Tentar novamente' }).click();
  await page.getByRole('button', { name: 'Login' }).waitFor();
});

test('the app has the licensee’s colour, made dark enough for white text', async ({ backend, openApp }) => {
  const parametros = backend.dados.ler(licenciados)[0]?.parametros ?? [];
  // The parameter is changed in place in the back-end's data, before the app is opened, so that
  // its first answer already has the new value.
  for (const parametro of parametros) if (parametro.chave === 'UsaAppCustomizavel') parametro.valor = 'true';
  const page = await openApp();
  await page.getByRole('button', { name: 'Login' }).waitFor();
  const cores = () =>
    page
      .locator('div, button')
      .evaluateAll((todos) => todos.map((um) => getComputedStyle(um).backgroundColor));
  // White on this green has a contrast of about 5.3 to 1, above the 4.5 to 1 that WCAG asks for
  // normal text. Browsers return computed colours in exactly this notation, spaces included.
  await expect.poll(cores).toContain('rgb(4, 125, 55)');
});

test('in a wide window, the app has the size of a phone', async ({ openApp }) => {
  const page = await openApp({ viewport: { width: 1280, height: 900 }, isMobile: false });
  await page.frameLocator('iframe').getByRole('button', { name: 'Login' }).waitFor();
  // Locators of a page don't look into its frames, so 0 shows that the login is drawn only inside
  // the iframe and not in the wide page around it.
  expect(await page.getByRole('button', { name: 'Login' }).count()).toBe(0);
});

test('scrolling elements don’t get layers of their own, which would slow down typing', async ({
  openApp,
}) => {
  const page = await openApp();
  await entrar(page, 'ana');
  await page.getByText('Ingresso da feira').first().waitFor();
  // The transforms are compared as a set, so one scrolling element with a matrix is enough to
  // fail. So is a page without scrolling elements: an empty set doesn't equal the set with `none`.
  const transformacoes = await page.evaluate(() =>
    [...document.querySelectorAll('*')]
      .map((elemento) => getComputedStyle(elemento))
      .filter(({ overflowY }) => overflowY === 'auto')
      .map(({ transform }) => transform),
  );
  // `public/index.html` prevents the layers by the name of a class of React Native Web. If this
  // fails, that name has changed.
  expect(new Set(transformacoes)).toEqual(new Set(['none']));
});

test('people hear once of a newer version, also if they look at another screen when the answer comes', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  await entrar(page, 'ana');
  await chegarAHome(page);
  backend.fail('GET /api/core.1/licenciados', { status: 200, body: '"99.0.0"' });
  // The delay leaves 1.5 seconds to change to “Planos”, so that the answer arrives while the home
  // isn't in front.
  backend.delay('GET /api/core.1/licenciados', 1500);
  // The wait is set up before the reload and awaited after the change of tab. If it were set up
  // later, the response could be missed.
  const resposta = page.waitForResponse(/ultimaVersao/);
  await page.reload();
  await page.getByRole('tab', { name: 'Planos' }).click();
  await (await resposta).finished();
  const aviso = page.getByRole('dialog').getByText('Chegou uma nova versão do Quelvar');
  await page.getByRole('tab', { name: 'Início' }).click();
  await aviso.waitFor();
  await page.getByRole('button', { name: 'Cancelar' }).click();
  await page.getByRole('tab', { name: 'Planos' }).click();
  await page.getByRole('tab', { name: 'Início' }).click();
  // An absence can't be waited for, so the notice gets some time in which it could wrongly come
  // back.
  await page.waitForTimeout(1500);
  expect(await aviso.count()).toBe(0);
});
