import { expect, test } from 'vitest';
import { Licenciado, ParametroDoLicenciado } from '#/models/licenciado';
import type { Usuario } from '#/models/usuarios';
import { emailValido } from './emailValido';
import { bloqueiaEdicao } from './regrasDoPerfil';

test.each([
  ['ana@x.example', true],
  ['ana.maria+viagens@sub.x.example', true],
  ['joão@exemplo.com.br', true],
  ['"ana maria"@x.example', true],
  ['ana@[10.0.0.1]', true],
  ['ana@[IPv6:::1]', true],
  ['', false],
  ['ana', false],
  ['ana@tamarindo', false],
  ['ana@x..example', false],
  ['ana maria@x.example', false],
  ['.ana@x.example', false],
  [`${'a'.repeat(250)}@x.example`, false],
])('whether %j is a valid e-mail address: %s', (email, valido) => {
  expect(emailValido(email)).toBe(valido);
});

test.each([
  ['everybody', 'TRUE', undefined, true],
  ['their company', 'true', 41, true],
  ['another company', 'true', 42, false],
  ['nobody', 'false', undefined, false],
])('people can’t change their data if that is locked for %s', (_, valor, idEmpresa, bloqueados) => {
  const chave = 'bloqueiaEdicaoDadosPessoaisTelaPerfil';
  const parametros = [new ParametroDoLicenciado({ id: 1, chave, valor, idEmpresa })];
  const licenciado = new Licenciado({ id: 1, nome: 'a', nomeCurto: 'a', expense: true, parametros });
  expect(bloqueiaEdicao({ empresa: { id: 41 } } as Usuario, licenciado)).toBe(bloqueados);
  expect(bloqueiaEdicao({ empresa: { id: 41 } } as Usuario, undefined)).toBe(false);
});
