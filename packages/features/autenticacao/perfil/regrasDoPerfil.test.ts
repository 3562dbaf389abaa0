/*
 * Checks two independent rules of the profile: which texts pass as e-mail addresses, and when
 * personal data is locked. The lock cases use a user of company 41 and vary only the licensee's
 * parameters.
 */
import { expect, test } from 'vitest';
import { Licenciado, ParametroDoLicenciado } from '#/models/licenciado';
import type { Usuario } from '#/models/usuarios';
import { emailValido } from './emailValido';
import { bloqueiaEdicao } from './regrasDoPerfil';

// "ana@tamarindo" fails for want of a second label. The last address has 260 characters, above the
// limit of 254.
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

/**
 * Begins with a small letter, unlike the constant in `regrasDoPerfil`, so the locked cases pass
 * only if the lookup ignores case.
 */
const chave = 'bloqueiaEdicaoDadosPessoaisTelaPerfil';
const bloqueio = (valor: string, idEmpresa?: number) =>
  new ParametroDoLicenciado({ id: 1, chave, valor, idEmpresa });

// In "all companies but theirs", the setting of company 41 is put before the general one, so its
// "false" wins.
test.each([
  ['everybody', [bloqueio('TRUE')], true],
  ['their company', [bloqueio('true', 41)], true],
  ['another company', [bloqueio('true', 42)], false],
  ['two companies', [bloqueio('true', 42), bloqueio('true', 41)], true],
  ['all companies but theirs', [bloqueio('true'), bloqueio('false', 41)], false],
  ['nobody', [bloqueio('false')], false],
])('people can’t change their data if that is locked for %s', (_, parametros, bloqueados) => {
  const licenciado = new Licenciado({ id: 1, nome: 'a', nomeCurto: 'a', expense: true, parametros });
  expect(bloqueiaEdicao({ empresa: { id: 41 } } as Usuario, licenciado)).toBe(bloqueados);
  // Without a licensee there are no parameters, and nothing is locked.
  expect(bloqueiaEdicao({ empresa: { id: 41 } } as Usuario, undefined)).toBe(false);
});
