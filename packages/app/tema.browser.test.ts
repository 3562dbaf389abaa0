import { afterEach, expect, test } from 'vitest';
import { Licenciado } from '#/models/licenciado';
import { AppPalette, paletaTeal, substituirPaleta } from '#/ui/paleta';
import { atualizarTema } from './tema';

afterEach(() => substituirPaleta(paletaTeal));

test.each([
  ['TRUE', '#FF0AA349', '#0AA349'],
  ['true', '#0AA349', '#0AA349'],
  ['false', '#FF0AA349', '#4F8898'],
  ['true', 'verde', '#4F8898'],
  ['true', '', '#4F8898'],
])('a licensee that says %s and %j sees %s', (usa, cor, primaria) => {
  const parametros = [
    { id: 1, chave: 'usaAppCustomizavel', valor: usa },
    { id: 2, chave: 'CorPrimariaAppCustomizavel', valor: cor },
  ];
  atualizarTema(Licenciado.fromJson({ id: 121, nome: 'x', nomeCurto: 'x', usaExpense: true, parametros }));
  expect(AppPalette.primaria).toBe(primaria);
});
