/*
 * Checks how scores, category names and places are written. Apart from the English ordinals, the
 * expected texts are those of Brazilian Portuguese.
 */
import { afterEach, expect, test } from 'vitest';
import { usarIdioma } from '#/core/i18n/traducoes';
import { NomeInternacionalizado, PosicaoNoRanking } from '#/models/ranking';
import { formatarPontuacao, nomeDaCategoria, ordinal } from './textos';

// The language is shared by all tests, and the last one changes it. Resetting it here keeps that
// from leaking, even if an assertion fails midway.
afterEach(() => usarIdioma('pt-br'));

// Decimals take a comma and aren't padded, and thousands have no separator.
test.each([
  [90, '90'],
  [87.5, '87,5'],
  [7.25, '7,25'],
  [1200, '1200'],
  [0, '0'],
])('a score of %s is written %s', (valor, escrito) => {
  // Needed to build the object, but without influence on the score's text.
  const lugares = {
    posicaoRankingLicenciado: 1,
    posicaoRankingEmpresa: 1,
    posicaoRankingComunidadeQuelvar: 1,
  };
  expect(formatarPontuacao(new PosicaoNoRanking({ valor, ...lugares }))).toBe(escrito);
});

// Covers a name written as one word, which is split at the capital, and a lower-case word that
// gets one.
test.each([
  ['MaisViagens', 'Mais Viagens'],
  ['Geral', 'Geral'],
  ['Antecedência média', 'Antecedência Média'],
])('the category %s is shown as %s', (ptBR, mostrado) => {
  expect(nomeDaCategoria(new NomeInternacionalizado({ ptBR, enGB: '', esES: '' }))).toBe(mostrado);
});

test('places are numbered as each language does', () => {
  // 11, 12, 13 and 111 take "th" in English despite their last digit, while 21 and 102 follow it.
  const lugares = [1, 2, 3, 4, 11, 12, 13, 20, 21, 102, 111];
  expect(lugares.map(ordinal).join(' ')).toBe('1º 2º 3º 4º 11º 12º 13º 20º 21º 102º 111º');
  usarIdioma('en-gb');
  expect(lugares.map(ordinal).join(' ')).toBe('1st 2nd 3rd 4th 11th 12th 13th 20th 21st 102nd 111th');
});
