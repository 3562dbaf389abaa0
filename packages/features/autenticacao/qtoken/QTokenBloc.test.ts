/*
 * Runs `QTokenBloc` on a simulated device with its own back-end and storage. Each test opens a
 * bloc, which first loads what is stored, and then follows its states through registration.
 * Opening another bloc on the same storage shows what outlasts the first one and what belongs to
 * one person only.
 */
import { expect, test, vi } from 'vitest';
import { AutenticacaoRepository } from '#/features/autenticacao/dados/AutenticacaoRepository';
import { QTokenRepository } from '#/features/autenticacao/dados/QTokenRepository';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import { QTokenBloc } from './QTokenBloc';

type Aparelho = Awaited<ReturnType<typeof aparelhoDeTeste>>;

async function abrir({ escopo }: Aparelho) {
  const bloc = escopo.criar(QTokenBloc);
  // Sends the event, waits until it is no longer running, and gives the state that it led to.
  const fazer = async (caso: 'CarregarQTokenEvent' | 'RegistrarQTokenEvent') => {
    bloc.enviar({ caso });
    await vi.waitFor(() => expect(bloc.emCurso(caso)).toBe(false));
    return bloc.state.caso;
  };
  return { bloc, fazer, inicio: await fazer('CarregarQTokenEvent') };
}

test('a device is registered once for each person, and shows the same codes from then on', async () => {
  const aparelho = await aparelhoDeTeste('ana');
  const { bloc, fazer, inicio } = await abrir(aparelho);
  expect(inicio).toBe('QTokenNaoRegistrado');
  expect(await fazer('RegistrarQTokenEvent')).toBe('QTokenRegistrado');
  const codigo = bloc.codigoEm(Date.now());
  expect(codigo).toMatch(/^\d{6}$/);

  // A new bloc in the same scope must find the registration by loading alone.
  const depois = await abrir(aparelho);
  expect(depois.inicio).toBe('QTokenRegistrado');
  // A fixed instant for both blocs: with two calls of `Date.now()`, the code could change in
  // between.
  const instante = 1_800_000_000_000;
  expect(depois.bloc.codigoEm(instante)).toBe(bloc.codigoEm(instante));
  // States go into reports, so they must not contain the PIN.
  const pin = await aparelho.ler(QTokenRepository).lerPin();
  expect(JSON.stringify(depois.bloc.state)).not.toContain(pin);

  const { backend, armazem } = aparelho;
  // Ana's session ends before Bruno starts with the same back-end and storage, so only the person
  // differs. Her registration must not count for him.
  await aparelho.ler(AutenticacaoRepository).encerrarSessao();
  aparelho.desligar();
  expect((await abrir(await aparelhoDeTeste('bruno', { backend, armazem }))).inicio).toBe(
    'QTokenNaoRegistrado',
  );
});

test('a failed registration shows a message and can be repeated, as can one without a connection', async () => {
  const aparelho = await aparelhoDeTeste('ana');
  const { fazer } = await abrir(aparelho);
  aparelho.mudarRede('nenhuma');
  expect(await fazer('RegistrarQTokenEvent')).toBe('QTokenSemConexao');
  aparelho.mudarRede('wifi');
  // Fails one request only: the next attempt succeeds on the same bloc without any reset.
  aparelho.backend.fail('POST /travel/Acesso.asmx/registrarQToken', { status: 500 });
  expect(await fazer('RegistrarQTokenEvent')).toBe('FalhaQToken');
  expect(await fazer('RegistrarQTokenEvent')).toBe('QTokenRegistrado');
});
