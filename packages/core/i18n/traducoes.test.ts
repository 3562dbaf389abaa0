/*
 * Covers the choice of a language, the lookup of texts and the filling of placeholders. The
 * language in use is shared by the module, so it is reset after each test.
 */
import { afterEach, expect, test } from 'vitest';
import { idiomaDoSistema, preencherParametros, traducaoSeHouver, translate, usarIdioma } from './traducoes';

afterEach(() => usarIdioma('pt-br'));

// Only a hyphen separates the language from the region, so "pt_br" matches nothing and falls back
// to English.
test.each([
  ['pt-br', 'pt-br'],
  ['pt', 'pt-br'],
  ['es-mx', 'es-es'],
  ['en-us', 'en-gb'],
  ['fr-fr', 'en-gb'],
  ['pt_br', 'en-gb'],
])('a device in %s speaks %s', (codigo, idioma) => {
  expect(idiomaDoSistema(codigo)).toBe(idioma);
});

test('texts follow the language in use', () => {
  usarIdioma('es-es');
  expect(translate('tentar_novamente')).toBe('Reintentar');
  usarIdioma('pt-br');
  expect(translate('tentar_novamente')).toBe('Tentar novamente');
});

// "constructor" is inherited by every plain object; only a check for own keys gives undefined for
// it.
test.each([
  ['pago', 'Pago'],
  ['estornado', undefined],
  ['constructor', undefined],
])('the word "%s" of the back-end reads %s', (palavra, texto) => {
  expect(traducaoSeHouver(palavra)).toBe(texto);
});

test('placeholders are filled in order; a value may hold anything', () => {
  expect(preencherParametros('{0} de {1}', ['3', '5'])).toBe('3 de 5');
  expect(preencherParametros('{1}', ['a'])).toBe('{1}');
  // The first value turns the text into "{1}{1}", and the second then fills both.
  expect(preencherParametros('{0}{1}', ['{1}', 'x'])).toBe('xx');
  expect(preencherParametros('{0}', ['$& R$ 10'])).toBe('$& R$ 10');
});
