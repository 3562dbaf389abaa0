/*
 * Covers the company records in their different roles, the access profiles they carry and the
 * user's roles in the expense module. One profile and one company serve as fixtures, and cases
 * override single keys of them. Two paths are kept apart throughout: JSON from the back-end, which
 * is checked strictly, and maps from the store, which are read more leniently and may hold derived
 * values.
 */
import { expect, test } from 'vitest';
import {
  Empresa,
  EmpresaDoUsuario,
  EmpresaDoUsuarioLogado,
  PapeisNoExpense,
  PerfilDeAcesso,
  possuiPermissaoEscrita,
} from './empresas';

/**
 * "go" has its read permission before its write permission, so the order of this list matters to
 * the first test.
 */
const perfil = {
  id: 4,
  nome: 'Gestores',
  permissoes: [
    { id: 1, recurso: 'go', tipo: 'Leitura' },
    { id: 2, recurso: 'go', tipo: 'Escrita' },
    { id: 3, recurso: 'autorizacao', tipo: 'Escrita' },
  ],
};

const daUsuaria = {
  id: 12,
  nome: 'Tamarindo Serviços',
  razaoSocial: 'Tamarindo Serviços Ltda.',
  parametros: { usaProjeto: 'true', diasRetroativos: 30 },
  perfilAcessoDefault: perfil,
  grupo: { id: 2, nome: 'Tamarindo', idLicenciadoExpense: 7 },
  perfilPolitica: { id: 9, nome: 'Padrão' },
};

test('the first permission for exactly this resource decides', () => {
  const lido = PerfilDeAcesso.fromJson(perfil);
  // "go" is false although a write permission follows, because the read one is found first.
  // "Autorizacao" fails on its capital letter, and "pagamentos" has no entry.
  expect(
    ['autorizacao', 'go', 'Autorizacao', 'pagamentos'].map((r) => possuiPermissaoEscrita(lido, r)),
  ).toEqual([true, false, false, false]);
  expect(possuiPermissaoEscrita(PerfilDeAcesso.fromJson({ id: 1, nome: 'Sem nada' }), 'go')).toBe(false);
});

test("the user's company goes to the back-end as it came, and to the store with its expense licensee", () => {
  const empresa = EmpresaDoUsuario.fromJson(daUsuaria);
  expect(empresa.toJson()).toEqual(daUsuaria);
  // The 7 comes from `grupo`. It is added to the map only, since the JSON above must equal the
  // input exactly.
  expect(empresa.toMap()).toMatchObject({ idLicenciadoExpense: 7, parametros: daUsuaria.parametros });
  expect(EmpresaDoUsuario.fromMap(empresa.toMap()).igualA(empresa)).toBe(true);
});

// The company's own id wins unless it is null or 0; then the group's is used, where 0 again means
// none. A changed `grupo` replaces the whole group, because the spread is shallow.
test.each([
  [{ idLicenciadoExpense: 3 }, 3],
  [{ idLicenciadoExpense: null }, 7],
  [{ idLicenciadoExpense: 0 }, 7],
  [{ grupo: { idLicenciadoExpense: 0 } }, undefined],
  [{ grupo: {} }, undefined],
  [{ grupo: null }, undefined],
])('with %j the expense licensee is %s', (mudanca, id) => {
  expect(EmpresaDoUsuario.fromJson({ ...daUsuaria, ...mudanca }).idLicenciadoExpense).toBe(id);
});

test("a plan's company", () => {
  const completa = { ...daUsuaria, grupo: { id: 2 }, perfilAcessoDefault: undefined };
  const empresa = Empresa.fromJson(completa);
  expect(empresa.toJson()).toMatchObject({
    id: 12,
    grupo: { id: 2 },
    perfilPolitica: { id: 9, nome: 'Padrão' },
  });
  expect(Empresa.fromMap(empresa.toMap()).igualA(empresa)).toBe(true);

  // An empty group is read as no group and written back as null, not as an empty object.
  const minima = Empresa.fromJson({ id: 1, nome: 'Ipê', grupo: {} });
  expect([minima.grupo, minima.parametros, minima.toJson()['grupo']]).toEqual([undefined, {}, null]);
  expect(() => Empresa.fromJson({ id: 1, nome: 'Ipê', perfilPolitica: 'Padrão' })).toThrow('perfilPolitica');
});

test('a company needs a name from the back-end, not from the store', () => {
  for (const classe of [Empresa, EmpresaDoUsuario, EmpresaDoUsuarioLogado] as (typeof Empresa)[]) {
    expect(() => classe.fromJson({ id: 1 })).toThrow('nome');
    // A stored record without a name gets an empty one instead of failing.
    expect(classe.fromMap({ id: 1 }).nome).toBe('');
  }
});

test("an order's company carries a profile of its own", () => {
  const empresa = EmpresaDoUsuarioLogado.fromJson(daUsuaria);
  expect(
    empresa.perfilAcessoDefault && possuiPermissaoEscrita(empresa.perfilAcessoDefault, 'autorizacao'),
  ).toBe(true);
});

test('roles in the expense module are off unless the back-end says so', () => {
  // Null and a missing key both give false, but `recebeSolicitacaoPagamento` has no default, so
  // undefined still shows that nothing was said.
  const papeis = PapeisNoExpense.fromJson({ financeiro: true, solicitante: null });
  expect(papeis).toMatchObject({ financeiro: true, solicitante: false, autorizador: false });
  expect(papeis.recebeSolicitacaoPagamento).toBeUndefined();
});
