/*
 * Checks the search for types as users with different policies, online, offline and with a failing
 * back-end. pesquisar sends one search, waits for its end and returns the names found. The order
 * of the searches matters: an earlier one fills the store from which later ones are answered when
 * there is no network.
 */
import { expect, test, vi } from 'vitest';
import { PesquisaBloc } from '#/core/pesquisa/PesquisaBloc';
import { aparelhoComPerfil } from '#/features/testes/aparelhoComPerfil';
import type { TipoDeItemDePlano } from '#/models/politicas';
import { TipoDeItemDePlanoBloc } from './TipoDeItemDePlanoBloc';

const TIPOS = 'GET /api/core.1/expense/tiposItemPlano';

async function preparar(usuario: string) {
  const aparelho = await aparelhoComPerfil(usuario);
  const bloc = aparelho.ler(TipoDeItemDePlanoBloc);
  // Waits for the end of the event and not for a case, so a failed search returns as well, with
  // the names that the state still holds.
  const pesquisar = async (texto: string, em: PesquisaBloc<TipoDeItemDePlano> = bloc) => {
    em.enviar({ caso: 'PesquisarEvent', texto });
    await vi.waitFor(() => expect(em.emCurso('PesquisarEvent')).toBe(false));
    return em.state.achados.map(({ nome }) => nome);
  };
  return { ...aparelho, bloc, pesquisar };
}

test('a search deletes no stored types, and works offline', async () => {
  const { backend, pesquisar, mudarRede } = await preparar('ana');
  const todos = await pesquisar('');
  expect(todos.length).toBeGreaterThan(4);
  expect(await pesquisar('TÁX')).toEqual(['Táxi']);
  mudarRede('nenhuma');
  // Counted once the network is gone, so an equal number at the end shows that neither search
  // reached the back-end.
  const antes = backend.requests.length;
  expect(await pesquisar('')).toEqual(todos);
  expect(await pesquisar('REFEI')).toEqual(['Refeição']);
  expect(backend.requests.length).toBe(antes);
});

test('people whose policies block other types only see the allowed ones, also in a search and offline', async () => {
  const { pesquisar, mudarRede } = await preparar('bruno');
  const permitidos = ['Refeição', 'Táxi'];
  expect(await pesquisar('hosp')).toEqual([]);
  expect(await pesquisar('')).toEqual(permitidos);
  mudarRede('nenhuma');
  expect(await pesquisar('')).toEqual(permitidos);
});

test.each([
  ['ana', 'TÁX', ['Quilometragem'], []],
  // Bruno may choose no type with a price.
  ['bruno', 'TÁX', ['Refeição', 'Táxi'], ['Táxi']],
])(
  'for drives, %s finds types with a price per unit, if there are any',
  async (usuario, texto, todos, achados) => {
    const { bloc, pesquisar } = await preparar(usuario);
    await pesquisar('');
    // Ana has one type with a price per unit, so her list is just that and 'TÁX' finds nothing.
    // Bruno has none, so he gets all his allowed types and finds 'Táxi'.
    const deTrajetos = new PesquisaBloc(bloc.lugaresParaTrajetos);
    expect(await pesquisar('', deTrajetos)).toEqual(todos);
    expect(await pesquisar(texto, deTrajetos)).toEqual(achados);
  },
);

test('if the back-end fails, the stored types stay', async () => {
  const { backend, bloc, pesquisar } = await preparar('ana');
  const todos = await pesquisar('');
  backend.fail(TIPOS, { status: 500 });
  // The failure shows in the case alone; the names are the same as before.
  expect(await pesquisar('')).toEqual(todos);
  expect(bloc.state.caso).toBe('FalhaAoPesquisar');
});
