/*
 * Calls `atualizarTema` with licensees and users built from JSON and reads the resulting primary
 * colour from `AppPalette`. That palette is shared by the whole module, so the order of calls
 * within a test matters.
 */
import { afterEach, expect, test } from 'vitest';
import { Licenciado } from '#/models/licenciado';
import { Usuario } from '#/models/usuarios';
import { AppPalette, corDeLetras, paletaTeal, substituirPaleta } from '#/ui/paleta';
import { atualizarTema } from './tema';

// Without this, the colours set by one case would still be there in the next.
afterEach(() => substituirPaleta(paletaTeal));

const licenciado = (usa: string, cor: string) => {
  const parametros = [
    { id: 1, chave: 'usaAppCustomizavel', valor: usa },
    { id: 2, chave: 'CorPrimariaAppCustomizavel', valor: cor },
  ];
  return Licenciado.fromJson({ id: 121, nome: 'x', nomeCurto: 'x', usaExpense: true, parametros });
};

// Eight digits carry the opacity first, so '#FF0AA349' and '#0AA349' give the same colour. 'verde'
// isn't a number and ' ' is empty once trimmed; both fall back to the standard palette.
test.each([
  ['TRUE', '#FF0AA349', '#0AA349'],
  ['true', '#0AA349', '#0AA349'],
  ['false', '#FF0AA349', '#4F8898'],
  ['true', 'verde', '#4F8898'],
  ['true', ' ', '#4F8898'],
])('a licensee that says %s and %j sees %s', (usa, cor, primaria) => {
  atualizarTema({ licenciado: licenciado(usa, cor) });
  expect(AppPalette.primaria).toBe(corDeLetras(primaria));
});

const perfil = { id: 1, nome: 'Colaborador', permissoes: [] };
const pessoa = (resto: object) =>
  Usuario.fromJson({
    ...{ id: 8, nome: 'Ana Duarte', login: 'ana', primeiroNome: 'Ana', sobrenome: 'Duarte', email: 'a@x' },
    travel: { classeUsuario: 1, tipoUsuario: 'x', servicos: [] },
    ...resto,
  });

// A company's default profile counts like one's own.
test.each([
  ['no profile', {}, '#3C663A'],
  ['a profile', { perfilAcesso: perfil }, '#4F8898'],
  ['their company’s', { empresa: { id: 1, nome: 'x', perfilAcessoDefault: perfil } }, '#4F8898'],
])('people with %s', (_, resto, primaria) => {
  atualizarTema({ usuario: pessoa(resto), licenciado: licenciado('false', '') });
  expect(AppPalette.primaria).toBe(corDeLetras(primaria));
  // The licensee's colour wins, with or without a profile.
  atualizarTema({ usuario: pessoa(resto), licenciado: licenciado('true', '#8A3B5E') });
  expect(AppPalette.primaria).toBe('#8A3B5E');
  atualizarTema({});
  expect(AppPalette.primaria).toBe(corDeLetras('#4F8898'));
});
