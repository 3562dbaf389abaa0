import { expect, test } from 'vitest';
import { VersaoAppLabel } from './VersaoAppLabel';

test.each([
  ['1.2.3', '45', false, 'v1.2.3+45'],
  ['1.2.3', '45', true, 'Versão: 1.2.3+45'],
  ['1.2.3', '', false, 'v1.2.3'],
  ['', '45', true, ''],
])('version %j and build %j read, labelled: %s, %j', (versao, build, comRotulo, texto) => {
  expect(VersaoAppLabel({ versao, build }, { comRotulo })).toBe(texto);
});
