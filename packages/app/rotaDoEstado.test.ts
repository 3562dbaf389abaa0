/*
 * Runs `rotaDoEstado` over a table of states and compares the route it gives.
 */
import { expect, test } from 'vitest';
import type { UsuarioState } from '#/features/autenticacao/usuario/UsuarioBloc';
import { rotaDoEstado } from './rotaDoEstado';

/**
 * Empty objects are enough, since the function only asks whether the user and the licensee are
 * there.
 */
const ana = { usuario: {}, licenciado: {} } as Partial<UsuarioState>;

// The last row pins the order of the checks: a loading error wins over 'naoAutenticado', which
// would otherwise give '/login'.
test.each<[string, UsuarioState['caso'], UsuarioState['statusAutenticacao'], Partial<UsuarioState>]>([
  ['/', 'inicial', 'desconhecido', {}],
  ['/login', 'inicial', 'naoAutenticado', {}],
  ['/login', 'licenciadoAlterado', 'naoAutenticado', {}],
  ['/login', 'carregado', 'naoAutenticado', ana],
  ['/', 'inicial', 'autenticado', {}],
  ['/home', 'carregado', 'autenticado', ana],
  ['/home', 'naoSincronizado', 'autenticado', ana],
  ['/home', 'deveAlterarSenha', 'autenticado', ana],
  ['/home', 'salvaUltimoAcesso', 'autenticado', ana],
  ['/erro', 'erroAoCarregar', 'autenticado', {}],
  ['/erro', 'erroAoCarregar', 'naoAutenticado', {}],
])('%s is where people are when the state is %s, %s', (rota, tipo, statusAutenticacao, quem) => {
  expect(rotaDoEstado({ caso: tipo, statusAutenticacao, ...quem })).toBe(rota);
});
