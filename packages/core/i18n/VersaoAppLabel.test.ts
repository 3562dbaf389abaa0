/*
 * Checks both forms of the label, that an empty build number drops the "+", and that an empty
 * version leaves nothing.
 */
import { expect, test } from 'vitest';
import { VersaoAppLabel } from './VersaoAppLabel';

test.each([
  ['1.2.3', '45', false, 'v1.2.3+45'],
  ['1.2.3', '45', true, 'Versão: 1.2.3+45'],
  ['1.2.3', '', false, 'v1.2.3'],
  ['', '45', true, ''],
])('version %j and numeroDaBuild %j read, labelled: %s, %j', (versao, numeroDaBuild, comRotulo, texto) => {
  expect(VersaoAppLabel({ versao, numeroDaBuild }, { comRotulo })).toBe(texto);
});
