/*
 * Runs the repository with its real data source against a test back-end and a store in memory.
 * What counts is which requests reach the token route: one for each change of token or user, and
 * another after a failure.
 */
import { expect, test } from 'vitest';
import { textoDaFalha } from '#/base/falhas';
import { armazemEmMemoria } from '#/core/store/armazemEmMemoria';
import { TokenDePushStore } from '#/core/store/caixas';
import { apiDe } from '#/features/autenticacao/testes/apiDe';
import { backendDeTeste } from '../../../backend/testes/cliente';
import { PushTokenRepository } from './PushTokenRepository';
import { TokenDePushDataSource } from './TokenDePushDataSource';

const ROTA = '/api/core.1/pushNotification/0/registrarToken';

async function preparar() {
  const backend = await backendDeTeste();
  // Both users' repositories share this store, as two people do who log in on the same phone one
  // after the other.
  const store = new TokenDePushStore(armazemEmMemoria());
  return {
    backend,
    /** One device, whoever uses it. */
    de: async (usuario: string) =>
      new PushTokenRepository(store, new TokenDePushDataSource(await apiDe(usuario, backend))),
    enviados: () => backend.requests.filter(({ path }) => path === ROTA).map(({ body }) => body),
  };
}

test('the back-end is told of a token that is new, or now somebody else’s', async () => {
  const { de, enviados } = await preparar();
  const [ana, bruno] = [await de('ana'), await de('bruno')];
  await ana.sendPushTokenIfChanged('t1', 7, 'v1.0.0+12');
  // A new version alone sends nothing, since token and user are compared and the version isn't.
  await ana.sendPushTokenIfChanged('t1', 7, 'v1.0.1+13');
  await ana.sendPushTokenIfChanged('t2', 7);
  // The token is still `t2`, but the stored record names user 7, so it is sent for 8.
  await bruno.sendPushTokenIfChanged('t2', 8);
  const sempre = { plataforma: 'web', navegador: 'AppMobile' };
  expect(enviados()).toEqual([
    { ...sempre, idUsuario: 7, token: 't1', versaoNavegador: 'v1.0.0+12' },
    { ...sempre, idUsuario: 7, token: 't2', versaoNavegador: null },
    { ...sempre, idUsuario: 8, token: 't2', versaoNavegador: null },
  ]);
});

test.each([
  ['was refused', 'fail'],
  ['never got an answer', 'dropAfterStoring'],
] as const)('a token that %s is sent again, and its failure doesn’t tell it', async (_, falha) => {
  const { backend, de, enviados } = await preparar();
  const ana = await de('ana');
  if (falha === 'fail') backend.fail(`POST ${ROTA}`, { status: 500, body: { message: 'Tente mais tarde' } });
  else backend.dropAfterStoring(`POST ${ROTA}`);

  // The rejection is caught as a value, so that its text and context can be searched for the
  // token.
  const erro = await ana.sendPushTokenIfChanged('aparelho-da-ana', 7).catch((erro: unknown) => erro);
  expect(erro).toBeInstanceOf(Error);
  const { context } = erro as { readonly context?: unknown };
  expect(textoDaFalha(erro) + String(context)).not.toContain('aparelho-da-ana');

  await ana.sendPushTokenIfChanged('aparelho-da-ana', 7);
  // Three calls make two requests: the first failed before anything was stored, the second was
  // sent and stored, and this one finds its own token and user there.
  await ana.sendPushTokenIfChanged('aparelho-da-ana', 7);
  expect(enviados()).toHaveLength(2);
});
