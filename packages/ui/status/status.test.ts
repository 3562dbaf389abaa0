import { expect, test } from 'vitest';
import { corDoStatus, textoDoStatus } from './status';

test.each([
  ['Aberto', '#5BC0DE', 'Aberto'],
  ['Autorizacao', '#E78D1E', 'Em autorização'],
  ['aberto', '#757575', 'Aberto'],
  ['Arquivado', '#757575', 'Arquivado'],
  ['constructor', '#757575', 'constructor'],
])('%s is %s and reads %j', (status, cor, texto) => {
  expect([corDoStatus(status), textoDoStatus(status)]).toEqual([cor, texto]);
});
