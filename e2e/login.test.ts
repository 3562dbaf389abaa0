/*
 * Tests the ways into the app: with a password, with a stored code, after changing an expired
 * password, and through the company's login in the browser. They act on the login form and then
 * read `backend.requests` to see what was sent and in which order, which is why that list is
 * emptied just before the part that counts. Several tests end with a new start, since only that
 * shows what the app has really kept.
 */
import { createHash } from 'node:crypto';
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import { SILENCIO } from '#/core/http/silencio';
import { pessoas } from '../backend/dados/pessoas';
import type { Backend } from '../backend/servidor';
import { test } from './app';
import { chegarAHome, entrar } from './entrar';

/** Starts the app anew with an expired token, and waits for the last request on the user. */
async function recomecarSemToken(page: Page, backend: Backend): Promise<void> {
  // Leave the app: requests that it still sends must not count.
  await page.goto('about:blank');
  // Both steps come before the app is opened again: its first request must already meet the
  // expired token, and the list must hold nothing but the requests of the new start.
  backend.expireTokens();
  backend.requests.length = 0;
  await page.goto(backend.endereco);
  await chegarAHome(page);
  await expect.poll(() => backend.requests.map(({ path }) => path)).toContain('/api/core.1/licenciados/121');
}

test('the first login sends its requests in order, and later ones need no password', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  await entrar(page, 'ana', 'Senha2');
  await page.getByText('Usuário ou senha incorretos').waitFor();
  // The refused attempt also went to `/acesso`. Without emptying the list, the sequence below
  // would start with one request too many.
  backend.requests.length = 0;
  await page.getByRole('textbox', { name: 'Senha' }).fill('Senha1');
  // The second tap must not send another request.
  await page.getByRole('button', { name: 'Login' }).dblclick();
  await chegarAHome(page);

  // `acesso` appears twice: the first request carries the password, the second exchanges the code.
  // A second login from the double tap would add an entry and break the equality.
  const passos = [
    'POST /api/core.1/acesso',
    'POST /api/core.1/authorize',
    'POST /api/core.1/acesso',
    'GET /api/core.1/usuarios/7',
    'GET /api/core.1/licenciados/121',
    'POST /api/core.1/acesso/ultimoAcesso',
  ];
  const pedidos = () => backend.requests.filter(({ method, path }) => passos.includes(`${method} ${path}`));
  await expect.poll(() => pedidos().map(({ method, path }) => `${method} ${path}`)).toEqual(passos);
  // The first entry, the login with the password, is skipped. The next two are `authorize`, which
  // carries the challenge, and the exchange, which carries the verifier.
  const [, desafio, troca] = pedidos().map(({ body }) => body as Record<string, string>);
  expect(troca).toMatchObject({ idLicenciado: 121, tipo: 'Pkce' });
  // This is the S256 rule of PKCE: the challenge is the SHA-256 hash of the verifier in base64url
  // without padding. The app must therefore have sent both from the same pair.
  const resumo = createHash('sha256').update(troca?.['codeVerifier'] ?? '');
  expect(resumo.digest('base64url')).toBe(desafio?.['codeChallenge']);

  await recomecarSemToken(page, backend);
  const logins = pedidos().filter(({ path }) => path.endsWith('/acesso'));
  // Matching an array also compares its length, so there was exactly one login, and it used the
  // code. `ultimoAcesso` isn't among them, because its path doesn't end in `/acesso`.
  expect(logins).toMatchObject([{ body: { tipo: 'Pkce' } }]);
});

test('each refusal has its own message, and nobody is logged in', async ({ backend, openApp }) => {
  const page = await openApp();
  // Each call needs the login form to be there still, so the next attempt also shows that the one
  // before logged nobody in.
  const tentar = async (usuario: string, senha: string, mensagem: string) => {
    await entrar(page, usuario, senha);
    const dito = page.getByRole('alert').getByText(mensagem);
    await dito.waitFor();
    // The message disappears as soon as people type again.
    await page.getByRole('textbox', { name: 'Senha' }).fill('');
    await dito.waitFor({ state: 'detached' });
  };
  await tentar('ana', 'Senha2', 'Usuário ou senha incorretos.');
  await tentar('marta', 'Senha1', 'Seu acesso foi bloqueado após várias tentativas.');
  for (const resposta of [
    { status: 500, body: { message: 'Erro interno do servidor.' } },
    { status: 502, body: '<html><h1>Bad Gateway</h1></html>' },
    { status: 401, body: '' },
    // A successful answer without a token.
    { status: 200 },
  ]) {
    backend.fail('POST /api/core.1/acesso', resposta);
    await tentar('ana', 'Senha1', 'Algo deu errado. Tente novamente.');
  }
  await page.context().setOffline(true);
  await tentar('ana', 'Senha1', 'Você está sem internet. Conecte-se para entrar.');
  await page.context().setOffline(false);

  // A new start would open a session that had been stored by mistake, for example after the answer
  // without a token.
  await page.reload();
  await page.getByRole('button', { name: 'Login' }).waitFor();
});

test('an expired password is changed once, and refusals say why', async ({ backend, openApp }) => {
  const page = await openApp();
  await entrar(page, 'lucas');
  await page.getByText('Sua senha expirou').waitFor();
  // Without `exact`, “Nova senha” would also match “Repita a nova senha”, as names are otherwise
  // compared by substring and without regard to case.
  const campo = (nome: string) => page.getByRole('textbox', { name: nome, exact: true });
  const confirmar = () => page.getByRole('button', { name: 'Confirmar' }).click();

  // The current password is wrong from the start, but the unequal new ones are reported first.
  // Only once they match does the wrong one come up.
  await campo('Senha atual').fill('Senha9');
  await campo('Nova senha').fill('Nova2025');
  await campo('Repita a nova senha').fill('Nova2026');
  await confirmar();
  await page.getByText('As senhas não são iguais').waitFor();
  await campo('Repita a nova senha').fill('Nova2025');
  await confirmar();
  await page.getByText('A senha atual não está certa').waitFor();
  await campo('Senha atual').fill('Senha1');
  await confirmar();
  await page.getByText('Senha alterada').waitFor();
  await page.getByRole('button', { name: 'Fechar' }).click();
  await chegarAHome(page);

  await recomecarSemToken(page, backend);
  expect(await page.getByText('Sua senha expirou').count()).toBe(0);
});

test('who has changed an expired password on the company’s page isn’t asked for a new one any more', async ({
  backend,
  openApp,
}) => {
  const page = await openApp();
  await entrar(page, 'lucas');
  await page.getByText('Sua senha expirou').waitFor();
  await page.getByRole('textbox', { name: 'Senha atual' }).fill('Senha');
  // Stands for people coming back to the app from another tab, which makes it ask for the user
  // again.
  const voltar = () => page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  const conferida = page.waitForResponse(/usuarios\/19/);
  await voltar();
  await (await conferida).finished();
  // The answer still says that the password has expired. The app gets half a second to react to
  // it, and the form must stay.
  await page.waitForTimeout(500);
  expect(await page.getByText('Sua senha expirou').count()).toBe(1);

  // Changes the record in place, as the company's page would. If nobody had the id 19, the change
  // would go to a throwaway object and the home would never appear.
  Object.assign(backend.dados.ler(pessoas).find(({ id }) => id === 19) ?? {}, { senhaExpirada: false });
  await voltar();
  await chegarAHome(page);
});

test('the company’s login in the browser leads back into the app, and leaves no cookie behind', async ({
  backend,
  openApp,
}) => {
  const pedidas = () => backend.requests.filter(({ path }) => path.endsWith('singlesignon')).length;
  // Two requests are held: one from the first opening and one from the reload. The test waits for
  // the first before reloading, so that the second is held as well.
  backend.hold('GET /api/core/singlesignon', 2);
  const page = await openApp({ permissions: ['notifications'] });
  await expect.poll(pedidas).toBe(1);
  // The clock is replaced before the reload so that the timers of the new start run on it.
  // `fastForward` can then skip the whole waiting time at once.
  await page.clock.install();
  await page.reload();
  await expect.poll(pedidas).toBe(2);
  await page.clock.fastForward(SILENCIO.login);
  await page.getByRole('button', { name: 'Tentar novamente' }).click();
  // The wait for the new tab is set up before the click that opens it, or the event could be
  // missed.
  const aba = page.context().waitForEvent('page');
  await page.getByRole('button', { name: 'Conta Tamarindo' }).click();
  await (await aba).getByText('Ana Beatriz Moreira').click();
  await chegarAHome(page);
  expect(await page.context().cookies()).toEqual([]);
});
