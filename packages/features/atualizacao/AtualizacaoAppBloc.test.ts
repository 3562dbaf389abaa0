/*
 * Checks how versions are compared, and that the bloc comes to one answer and then stays with it.
 * The comparison is tested as a plain function, the bloc with the data source of a test device and
 * a prepared answer from the back-end.
 */
import { expect, test, vi } from 'vitest';
import { LicenciadosDataSource } from '#/features/autenticacao/dados/LicenciadosDataSource';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import { AtualizacaoAppBloc } from './AtualizacaoAppBloc';
import { versaoInstaladaEstaAtualizada } from './versaoInstaladaEstaAtualizada';

// Parts are compared as numbers, so 10 is above 2. The build counts just when the versions are
// equal and both builds are known: 39 is behind 1.2.3+40, but 999 doesn't make up for 1.2.4+1.
test.each([
  ['1.2.9', '40', '1.3.0', false],
  ['1.3.0', '40', '1.2.9', true],
  ['10.0.0', '40', '2.0.0', true],
  ['1.2.3', '1', '1.2.3', true],
  ['1.2.3', '40', '1.2.3+40', true],
  ['1.2.3', '39', '1.2.3+40', false],
  ['1.2.3', '999', '1.2.4+1', false],
  ['1.2.3', '', '1.2.3+40', true],
])(
  '%s, numeroDaBuild %s, when the latest is %s: up to date %s',
  (versao, numeroDaBuild, ultima, esperado) => {
    expect(versaoInstaladaEstaAtualizada({ versao, numeroDaBuild }, ultima)).toBe(esperado);
  },
);

const ROTA = 'GET /api/core.1/licenciados';

test.each([
  ['an older app', { status: 200, body: '2.0.0' }, 'AppDesatualizado'],
  ['the latest app', { status: 200, body: '1.2.3' }, 'AppAtualizado'],
  ['an error that reads like a version', { status: 500, body: '2.0.0' }, 'AtualizacaoAppErro'],
  ['a version that can’t be read', { status: 200, body: '1.2' }, 'AtualizacaoAppErro'],
])('%s is known after a single request in each run of the app', async (_, resposta, esperado) => {
  const { backend, ler } = await aparelhoDeTeste();
  // `fail` sets the answer of the route, here also with status 200. The body is JSON, so the
  // version arrives in quotes.
  backend.fail(ROTA, { ...resposta, body: JSON.stringify(resposta.body) });
  const instalado = { versao: '1.2.3', numeroDaBuild: '40' };
  const bloc = new AtualizacaoAppBloc(
    ler(LicenciadosDataSource),
    { isConnected: async () => true },
    instalado,
  );
  bloc.enviar({ caso: 'VerificarAtualizacaoEvent' });
  await vi.waitFor(() => expect(bloc.state.caso).toBe(esperado));
  bloc.enviar({ caso: 'VerificarAtualizacaoEvent' });
  // Checked at once, without waiting: the second event must not even pass through the loading
  // state.
  expect(bloc.state.caso).toBe(esperado);
  expect(backend.requests).toHaveLength(1);
});
