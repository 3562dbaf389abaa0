import { expect, test, vi } from 'vitest';
import { ClienteAberto } from '#/core/http/ClienteAberto';
import { armazemEmMemoria } from '#/core/store/armazemEmMemoria';
import { SessaoStore } from '#/core/store/caixas';
import { AutenticacaoDataSource } from '#/features/autenticacao/dados/AutenticacaoDataSource';
import { AutenticacaoRepository } from '#/features/autenticacao/dados/AutenticacaoRepository';
import { Sessao } from '#/models/sessao';
import { relatorios } from '#/platform/relatorios';
import { AutenticacaoBloc } from './AutenticacaoBloc';

const sessao = new Sessao({ accessToken: 'a+b=', licenciado: 121, idUsuario: 45 });

function iniciar(sessoes: SessaoStore) {
  const fonte = new AutenticacaoDataSource(new ClienteAberto('https://x'));
  const autenticacao = new AutenticacaoRepository(fonte, sessoes, () => sessoes.clear());
  const bloc = new AutenticacaoBloc(autenticacao);
  const estados: string[] = [];
  bloc.ouvir(({ caso }) => estados.push(caso));
  return { autenticacao, bloc, estados };
}

test('the state follows the first start, a login and a logout', async () => {
  const identificado = vi.spyOn(relatorios, 'identificarUsuario').mockReturnValue();
  const { autenticacao, bloc, estados } = iniciar(new SessaoStore(armazemEmMemoria()));
  expect(bloc.state).toEqual({ caso: 'desconhecido' });
  await vi.waitFor(() => expect(estados).toEqual(['naoAutenticado']));

  await autenticacao.salvarSessao(sessao);
  autenticacao.informarAutenticado();
  await vi.waitFor(() => expect(bloc.state).toMatchObject({ caso: 'autenticado', sessao }));
  expect(identificado).toHaveBeenCalledWith('licenciado:121; usuario: 45 ');

  await autenticacao.encerrarSessao();
  await vi.waitFor(() => expect(estados).toEqual(['naoAutenticado', 'autenticado', 'naoAutenticado']));
});

test('people who were logged in still are at the next start, without a request', async () => {
  const sessoes = new SessaoStore(armazemEmMemoria());
  await sessoes.put(sessao);
  const { estados } = iniciar(sessoes);
  await vi.waitFor(() => expect(estados).toEqual(['autenticado']));
});
