/*
 * Checks which colour and text a status gets from the back-end's word, and that expense statuses
 * also have English texts.
 */
import { expect, onTestFinished, test } from 'vitest';
import { usarIdioma } from '#/core/i18n/traducoes';
import { corDoStatus, textoDoStatus } from './status';

// Colours need the exact word, while texts ignore capitals: "aberto" is grey but still reads
// "Aberto".
test.each([
  ['Aberto', '#5BC0DE', 'Aberto'],
  ['Autorizacao', '#E78D1E', 'Em autorização'],
  ['aberto', '#757575', 'Aberto'],
  ['Arquivado', '#757575', 'Arquivado'],
  ['constructor', '#757575', 'constructor'],
])('%s is %s and reads %j', (status, cor, texto) => {
  expect([corDoStatus(status), textoDoStatus(status)]).toEqual([cor, texto]);
});

test('people who read English get no Portuguese word for an expense', () => {
  usarIdioma('en-gb');
  // Puts Portuguese back even if the expectation fails.
  onTestFinished(() => usarIdioma('pt-br'));
  const palavras = ['Criado', 'Autorizacao', 'Conferencia', 'Autorizado', 'Pago', 'Negado'];
  expect(palavras.map(textoDoStatus)).toEqual([
    'Created',
    'Awaiting approval',
    'Audit',
    'Approved',
    'Paid',
    'Rejected',
  ]);
});
