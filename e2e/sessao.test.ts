/*
 * Checks which requests carry a token, what happens when that token is refused, and what the
 * browser keeps of the answers. The tests open the app, sign in, bring about one situation, and
 * then read what was sent. Most of that comes from `backend.requests`, which the first test
 * empties so that it only counts what follows the expiry. The picture's request goes to another
 * host, so a route handler collects its headers instead.
 */
import { readFile } from 'node:fs/promises';
import { expect } from 'vitest';
import { pessoas } from '../backend/dados/pessoas';
import { test } from './app';
import { chegarAHome, entrar, entrarEPerderARede } from './entrar';

const EVENTOS = '/api/core.1/eventos';
const ehDeEventos = ({ path }: { readonly path: string }) => path === EVENTOS;

test('after the token has expired, all requests wait for one new login, and are then repeated once', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  await entrarEPerderARede(page);
  await page.getByText('Sem internet', { exact: true }).waitFor();

  // Must be read before the record is emptied below. It is what tells first attempts from repeats
  // later.
  const vencido = backend.requests.findLast(ehDeEventos)?.headers['securitytoken'];
  // Lists the requests with the expired token, or those with a different one, as path and query.
  // Requests without a token are left out. Sorting makes two lists comparable, in whatever order
  // the requests came in.
  const feitos = (comVencido: boolean) =>
    backend.requests
      .filter(({ headers: { securitytoken: token } }) => token && (token === vencido) === comVencido)
      .map(({ path, query }) => `${path} ${JSON.stringify(query)}`)
      .sort();
  backend.expireTokens();
  backend.requests.length = 0;
  // Holds the login back until at least three requests have gone out with the expired token. If it
  // were answered at once, the others might start with the new token, and nothing would have to
  // wait.
  await page.route('**/api/core.1/acesso', async (login) => {
    await expect.poll(() => feitos(true).length).toBeGreaterThanOrEqual(3);
    await login.continue();
  });
  await page.context().setOffline(false);

  await expect.poll(() => feitos(false).length).toBeGreaterThan(0);
  const recusados = feitos(true);
  // Requests that are new since the login are ignored. One that was repeated twice would stand in
  // the filtered list twice, and the lists would differ.
  await expect.poll(() => feitos(false).filter((pedido) => recusados.includes(pedido))).toEqual(recusados);
  expect(backend.requests.filter(({ path }) => path === '/api/core.1/acesso')).toHaveLength(1);
  expect(await page.getByText(/Não conseguimos|Algo deu errado/).count()).toBe(0);
});

test('a request that is refused after a new login, too, has failed, and isn’t repeated', async ({
  backend,
  openApp,
}) => {
  backend.fail(`GET ${EVENTOS}`, { status: 401, body: { message: 'Sessão expirada.' } }, 99);
  const page = await openApp();
  await entrar(page, 'ana');
  await page.getByRole('button', { name: 'Tentar novamente' }).waitFor();
  // One is the first attempt, the other its repeat after the new login.
  expect(backend.requests.filter(ehDeEventos)).toHaveLength(2);
  await chegarAHome(page);
});

test('a picture on another host is fetched without the token', async ({ backend, openApp }) => {
  const foto = 'https://fotos.example/fabio.png';
  const fabio = backend.dados.ler(pessoas).find(({ login }) => login === 'fabio');
  // Has to be in place before fabio signs in and the app asks for his picture.
  Object.assign(fabio?.imagemPerfil ?? {}, { imagem: foto });
  const png = await readFile(new URL('../backend/imagens/pessoa-12.png', import.meta.url));
  const page = await openApp();
  const pedidos: Record<string, string>[] = [];
  await page.route(foto, async (pedido) => {
    pedidos.push(await pedido.request().allHeaders());
    const headers = { 'access-control-allow-origin': '*' };
    await pedido.fulfill({ body: png, contentType: 'image/png', headers });
  });
  await entrar(page, 'fabio');
  await page.getByRole('tab', { name: 'Mais' }).click();
  await page.getByRole('menu').locator('img').first().waitFor();
  expect(pedidos).toHaveLength(1);
  expect(pedidos[0]).not.toHaveProperty('securitytoken');
});

test('apart from the company’s logo, the browser stores no answers of the back-end', async ({ openApp }) => {
  const page = await openApp();
  await entrar(page, 'ana');
  await page.getByText('Ingresso da feira').first().waitFor();
  const [feitos, guardados] = await page.evaluate(async () => {
    const pedidos = performance.getEntriesByType('resource').filter(({ name }) => name.includes('/api/'));
    // With `only-if-cached`, the browser answers from its cache and never asks the network. A miss
    // becomes null or an answer that isn't ok, and both drop out below.
    const respostas = await Promise.all(
      pedidos.map(({ name }) =>
        fetch(name, { cache: 'only-if-cached', mode: 'same-origin' }).catch(() => null),
      ),
    );
    return [pedidos.length, respostas.flatMap((resposta) => (resposta?.ok ? resposta.url : []))];
  });
  // Without this, an empty list of requests would pass the next check, too.
  expect(feitos).toBeGreaterThan(5);
  expect(guardados.filter((endereco) => !endereco.endsWith('/logotipo'))).toEqual([]);
});
