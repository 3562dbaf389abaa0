/*
 * Checks how policy verdicts, profiles and justifications are read from JSON, and when a verdict
 * blocks. Tests of a verdict lay the few keys they are about over one example, which supplies the
 * other required fields. Two round trips through the store show that converted and derived values
 * survive it.
 */
import { expect, test } from 'vitest';
import { empresa, politicaDoPlano as json } from './exemplos';
import {
  Justificativa,
  PerfilDePolitica,
  PoliticaDoPlano,
  politicaBloqueadaSemDesbloqueio,
} from './politicas';

// The number is the kind's place in `TipoDePolitica`, so a kind inserted before these two would
// shift them.
test.each([
  ['MenorTarifa', 8],
  ['PoliticaNotificaPrestacaoDeContaDias', 16],
])('the kind %s is kept as %i', (tipo, id) => {
  expect(PoliticaDoPlano.fromJson({ ...json, tipo }).tipoDePoliticaId).toBe(id);
});

test('the back-end’s word for no justification is none', () => {
  expect(PoliticaDoPlano.fromJson({ ...json, justificativa: 'NaoInformada' }).justificativa).toBeUndefined();
});

test('an unknown kind is refused', () => {
  expect(() => PoliticaDoPlano.fromJson({ ...json, tipo: 'Outra' })).toThrow('Outra não é um TipoDePolitica');
});

// Each row is a list of arguments, so `[[]]` passes one empty list. That one is turned into
// undefined by the field's own reader; the other spellings of nothing pass through it unchanged.
test.each([[[]], [null], ['null'], [undefined]])('violated items %j are none', (itensPoliticaViolada) => {
  const politica = PoliticaDoPlano.fromJson({ ...json, itensPoliticaViolada });
  expect([politica.itensPoliticaViolada, politica.temTermosEncontrados]).toEqual([undefined, false]);
});

test('a verdict on a plan takes found terms as texts and has no trip', () => {
  // `idViagem` is closed to JSON, so the 77 is ignored without an error.
  const politica = PoliticaDoPlano.fromJson({ ...json, idViagem: 77 });
  expect(politica.itensPoliticaViolada?.[0]?.termosEncontrado).toEqual(['vinho', '51']);
  expect([politica.temTermosEncontrados, politica.idViagem]).toEqual([true, undefined]);
  expect(PoliticaDoPlano.fromMap(politica.toMap())).toEqual(politica);
});

// Case makes no difference to the treatment, and a block needs all three: violated, blocking and
// unlocked by nobody.
test.each([
  ['Violada', 'BLOQUEIA', null, true],
  ['Violada', 'bloqueia', { id: 8, nome: 'Bruno Leal' }, false],
  ['Violada', 'Justifica', null, false],
  ['Cumprida', 'bloqueia', null, false],
])('%s, %s, unlocked by %j: blocks is %j', (status, tratamento, desbloqueadoPor, bloqueia) => {
  const politica = PoliticaDoPlano.fromJson({ ...json, status, tratamento, desbloqueadoPor });
  expect(politicaBloqueadaSemDesbloqueio(politica)).toBe(bloqueia);
});

test('a profile lists the expense types of its policies, and keeps both', () => {
  const perfil = PerfilDePolitica.fromJson(empresa.perfilPolitica);
  expect(perfil.politicas.map(({ id }) => id)).toEqual([1, 2]);
  // Two policies give one type, since a policy without `tipoItemPlano` adds nothing to the list.
  expect(perfil.tiposDeItemDePlano.map(({ nome }) => nome)).toEqual(['Almoço']);
  expect(PerfilDePolitica.fromMap(perfil.toMap())).toEqual(perfil);
  expect(PerfilDePolitica.fromJson({ id: 1, nome: 'Sem' })).toMatchObject({
    politicas: [],
    tiposDeItemDePlano: [],
  });
});

test('only the device says that a justification was typed, and the back-end is told', () => {
  const lida = Justificativa.fromJson({ descricao: 'Urgente', isDigitada: true });
  // The true from JSON is dropped and the default false holds; only `copyWith` can set the flag,
  // which is then sent.
  expect(lida.isDigitada).toBe(false);
  expect(lida.copyWith({ isDigitada: true }).toJson()).toMatchObject({
    descricao: 'Urgente',
    isDigitada: true,
  });
});
