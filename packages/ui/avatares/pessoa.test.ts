/*
 * Runs the pure functions that turn a person's names into initials, a first and last name and a
 * colour, and a photo's address into a cache key. Nothing is rendered.
 */
import { expect, test } from 'vitest';
import { chaveDeCacheDaFoto, corDoAvatar, iniciaisDoNome, primeiroEUltimo } from './pessoa';

// Letters become capitals only when both names are given, so 'ana' alone stays 'a'. An emoji with
// a skin tone and joiner, or a flag, counts as one character.
test.each([
  ['ana', 'silva', 'AS'],
  ['ana', '', 'a'],
  ['', 'silva', 's'],
  ['', '', 'Erro'],
  ['👩🏽‍💻 Bia', 'E\u0301rica', '👩🏽‍💻E\u0301'],
  ['🇧🇷 Rui', 'Sá', '🇧🇷S'],
])('%j %j is shown as %j', (nome, sobrenome, iniciais) => {
  expect(iniciaisDoNome(nome, sobrenome)).toBe(iniciais);
});

test('a person looks the same whichever way a record gives the name', () => {
  for (const [nome, sobrenome] of [
    ['Ana', 'Moreira'],
    ['Ana Beatriz Moreira', 'Moreira'],
    ['Ana Beatriz Moreira', ''],
    ['Ana', 'Beatriz Moreira'],
  ] as const) {
    expect(primeiroEUltimo(nome, sobrenome)).toEqual(['Ana', 'Moreira']);
  }
  expect(primeiroEUltimo('Ana')).toEqual(['Ana', '']);
});

test('the colour depends only on the length of the names', () => {
  expect(corDoAvatar('Ana', 'Silva')).toBe(corDoAvatar('Silva', 'Ana'));
  // Lengths 0 to 29 are thirty different seeds, and no two may give the same colour.
  const cores = Array.from({ length: 30 }, (_, letras) => corDoAvatar('a'.repeat(letras)));
  expect(new Set(cores).size).toBe(30);
  for (const cor of cores) expect(cor).toMatch(/^#[\dA-F]{6}$/);
});

// Leading zeros go, so '00123' gives '123', while '12a' fails the digits-only check.
test.each([
  ['https://x/api/core.1/expense/comprovantes/00123/imagem?', '123'],
  ['https://x/api/core.1/expense/comprovantes/12a/imagem?', undefined],
  ['https://x/foto.png', undefined],
])('%s is stored as %s', (url, chave) => {
  expect(chaveDeCacheDaFoto(url)).toBe(chave);
});
