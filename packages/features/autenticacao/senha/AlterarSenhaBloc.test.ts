import { expect, test, vi } from 'vitest';
import { textoParaLog } from '#/base/textoParaLog';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { AutenticacaoRepository } from '#/features/autenticacao/dados/AutenticacaoRepository';
import { UsuarioRepository } from '#/features/autenticacao/dados/UsuarioRepository';
import { aparelhoDeTeste } from '#/features/testes/aparelhoDeTeste';
import { AlterarSenhaBloc } from './AlterarSenhaBloc';

const ROTA = 'POST /api/core.1/usuarios/19/AlterarSenha';

/** Opens the screen for Lucas, whose password has expired. */
async function preparar() {
  const { backend, ler, mudarRede } = await aparelhoDeTeste('lucas');
  const autenticacao = ler(AutenticacaoRepository);
  const sessao = await autenticacao.obterSessaoObrigatoria();
  const bloc = new AlterarSenhaBloc({
    usuarios: ler(UsuarioRepository),
    autenticacao,
    conexao: ler(ConnectivityService),
    usuario: await ler(UsuarioRepository).consultarPeloId(19),
    idLicenciado: 121,
  });
  return {
    backend,
    autenticacao,
    sessao,
    bloc,
    ficarSemRede: () => mudarRede('nenhuma'),
    alterar(senhaAtual: string, novaSenha: string) {
      bloc.formulario.alterar('senhaAtual', senhaAtual);
      bloc.formulario.alterar('novaSenha', novaSenha);
      bloc.enviar({ caso: 'SalvarSenhaEvent' });
      bloc.enviar({ caso: 'SalvarSenhaEvent' });
    },
    pedidos: () => backend.requests.filter(({ method, path }) => `${method} ${path}` === ROTA),
  };
}

test('a session that logs in again with its password gets the new one', async () => {
  const { backend, autenticacao, sessao, bloc, alterar, pedidos } = await preparar();
  alterar('Senha1', 'Nova2025');
  await vi.waitFor(() => expect(bloc.state.caso).toBe('SenhaAlterada'));
  expect(pedidos().map(({ body }) => body)).toEqual([
    { idLicenciado: 121, usuario: 'lucas', senha: 'Senha1', novaSenha: 'Nova2025', contraSenha: 'Nova2025' },
  ]);
  await vi.waitFor(async () => expect((await autenticacao.obterSessao())?.senha).toBe('Nova2025'));
  backend.expireTokens();
  expect((await autenticacao.renovarSessao()).accessToken).not.toBe(sessao.accessToken);
});

test('a session that logs in again with a code gets no password', async () => {
  const { autenticacao, sessao, bloc, alterar } = await preparar();
  const comCodigo = await autenticacao.atualizarSessaoParaPkce(sessao);
  await autenticacao.alterarSessao((atual) => atual.copyWith({ senha: undefined }));
  alterar('Senha1', 'Nova2025');
  await vi.waitFor(() => expect(bloc.state.caso).toBe('SenhaAlterada'));
  await autenticacao.alterarSessao((atual) => atual);
  expect(await autenticacao.obterSessao()).toEqual(comCodigo.copyWith({ senha: undefined }));
});

test.each([
  ['a wrong current password', 'Senha9', 'Nova2025', undefined, { senhaAtual: 'senha_atual_invalida' }],
  ['a weak new password', 'Senha1', 'novasenha', undefined, { novaSenha: 'senha_insegura' }],
  [
    'another refusal',
    'Senha1',
    'Nova2025',
    { status: 400, body: { message: 'Não.' } },
    { mensagem: 'falha_inesperada' },
  ],
  ['an error page', 'Senha1', 'Nova2025', { status: 500, body: '<html>' }, { mensagem: 'sem_resposta' }],
])('%s has its message in place, and the old password stays', async (_, atual, nova, resposta, dito) => {
  const { backend, autenticacao, sessao, bloc, alterar } = await preparar();
  if (resposta) backend.fail(ROTA, resposta);
  alterar(atual, nova);
  await vi.waitFor(() => expect(bloc.state.caso).toBe('FalhaAlterarSenha'));
  const { formulario, state } = bloc;
  expect({
    senhaAtual: formulario.falha('senhaAtual'),
    novaSenha: formulario.falha('novaSenha'),
    mensagem: state.mensagem,
  }).toEqual({ senhaAtual: undefined, novaSenha: undefined, mensagem: undefined, ...dito });
  expect(await autenticacao.obterSessao()).toEqual(sessao);
  // Blocs are part of the reports on failures.
  expect(textoParaLog(bloc)).not.toContain(nova);
});

test('without a connection nothing is sent', async () => {
  const { bloc, alterar, pedidos, ficarSemRede } = await preparar();
  ficarSemRede();
  alterar('Senha1', 'Nova2025');
  await vi.waitFor(() => expect(bloc.state.mensagem).toBe('usuario_sem_internet'));
  expect(pedidos()).toEqual([]);
});

test('if the answer to a change was lost, the next attempt finds it done', async () => {
  const { backend, autenticacao, bloc, alterar } = await preparar();
  backend.dropAfterStoring(ROTA);
  alterar('Senha1', 'Nova2025');
  await vi.waitFor(() => expect(bloc.state.mensagem).toBe('sem_resposta'));
  await vi.waitFor(() => {
    if (bloc.state.mensagem) alterar('Senha1', 'Nova2025');
    expect(bloc.state.caso).toBe('SenhaAlterada');
  });
  await vi.waitFor(async () => expect((await autenticacao.obterSessao())?.senha).toBe('Nova2025'));
});

test('after a failure, a wrong current password is still refused, and costs at most one failed login', async () => {
  const { backend, bloc, alterar } = await preparar();
  backend.fail(ROTA, { status: 500, body: '<html>' });
  alterar('Senha9', 'Nova2025');
  await vi.waitFor(() => expect(bloc.state.mensagem).toBe('sem_resposta'));
  backend.requests.length = 0;
  for (const _ of [1, 2]) {
    alterar('Senha9', 'Nova2025');
    await vi.waitFor(() => expect(bloc.formulario.falha('senhaAtual')).toBe('senha_atual_invalida'));
    await vi.waitFor(() => expect(bloc.state.caso).toBe('FalhaAlterarSenha'));
  }
  expect(backend.requests.filter(({ path }) => path.endsWith('/acesso'))).toHaveLength(1);
});
