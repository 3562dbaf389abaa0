/*
 * Tests the data behind the pie chart: dadosDoGrafico turns category totals into at most five
 * named slices, and emPorcentagens turns fractions into the texts of the legend.
 */
import { expect, test } from 'vitest';
import { dadosDoGrafico, emPorcentagens } from './dadosDoGrafico';

const categorias = (...totais: readonly (readonly [string, number])[]) =>
  totais.map(([nome, total]) => ({ chave: nome, nome, icone: '', total }));

test('the four largest categories have a slice each, and all others share one; no cent gets lost', () => {
  const fatias = dadosDoGrafico(
    categorias(['A', 50.1], ['B', 40.2], ['C', 30.3], ['D', 20], ['E', 10.15], ['F', 5.15]),
  );
  // E and F merge into 10.15 + 5.15 = 15.30. Totals are compared as text with two decimals,
  // because sums of floats may be slightly off.
  expect(fatias.map(({ nome, total }) => [nome, total.toFixed(2)])).toEqual([
    ['A', '50.10'],
    ['B', '40.20'],
    ['C', '30.30'],
    ['D', '20.00'],
    ['Outros', '15.30'],
  ]);
});

test('categories without expenses have no slice; names that begin in the same way stay separate', () => {
  // Names are cut after 15 characters; one of exactly 15 stays whole.
  expect(
    dadosDoGrafico(
      categorias(
        ['Hospedagem no Brasil', 30],
        ['Hospedagem no exterior', 20],
        ['Quinze letras..', 5],
        ['Táxi', 0],
      ),
    ),
  ).toEqual([
    { nome: 'Hospedagem no B…', total: 30 },
    { nome: 'Hospedagem no e…', total: 20 },
    { nome: 'Quinze letras..', total: 5 },
  ]);
  expect(dadosDoGrafico(categorias(['Táxi', 0]))).toEqual([]);
});

// Rounding each share alone would give 33 + 33 + 33 = 99, or 68 + 33 = 101.
test.each([
  [
    [1 / 3, 1 / 3, 1 / 3],
    ['34%', '33%', '33%'],
  ],
  [
    [0.675, 0.325],
    ['68%', '32%'],
  ],
  [
    [0.998, 0.002],
    ['100%', '<1%'],
  ],
  [[1], ['100%']],
])('shares of %j add up', (fracoes, esperado) => {
  expect(emPorcentagens(fracoes)).toEqual(esperado);
});
