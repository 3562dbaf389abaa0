/*
 * Tries searches on short texts: accents and case don't count, and a leading `#` goes only before
 * a digit.
 */
import { expect, test } from 'vitest';
import { contemTexto } from './contemTexto';

test.each([
  ['Táxi até o pavilhão', 'taxi ATE', true],
  ['Refeicao', 'refeição', true],
  ['Táxi', 'táxis', false],
  ['501 Recife', '#501', true],
  ['Curso de C# avançado', 'c#', true],
  ['Curso de C', 'c#', false],
])('"%s" has "%s": %s', (texto, busca, esperado) => {
  expect(contemTexto(texto, busca)).toBe(esperado);
});
