/*
 * Runs four pairs of status and message through `podeEstarDesatualizado`: a 400 with a generic
 * text counts, while a 422 with a reason, a 401 and a 503 don't.
 */
import { expect, test } from 'vitest';
import { HttpStatusException } from '#/base/falhas';
import { podeEstarDesatualizado } from './porqueNaoFoi';

test.each([
  [400, 'The request is invalid.', true],
  [422, 'O orçamento acabou.', false],
  [401, 'Sessão expirada.', false],
  [503, 'Em manutenção.', false],
])('after %i “%s”, people are told to look for a newer app: %s', (status, message, esperado) => {
  expect(podeEstarDesatualizado(new HttpStatusException(message, status, '', ''))).toBe(esperado);
});
