/*
 * Checks the rules in `CAMPOS` and the way `comMudancas` writes changes into a user. Masks, phone
 * splitting and required marks are read straight from the table, so no form is drawn. Masks work
 * on what is typed, while `comMudancas` trims what is about to be sent. A phone text either yields
 * all its parts or `undefined`, never a guess at some of them.
 */
import { expect, test } from 'vitest';
import type { Campos } from '#/core/formularios/Formulario';
import { Usuario } from '#/models/usuarios';
import { CAMPOS, comMudancas } from './dadosDoPerfil';

// "Ávila 3" loses its digit but keeps the blank, because somebody may still be typing a second
// surname; the blank goes later, in `comMudancas`.
test.each([
  ['sobrenome', "D'Ávila Sant-Anna", "D'Ávila Sant-Anna"],
  ['sobrenome', 'Ávila 3', 'Ávila '],
  ['rg', '12.345.678-X', '12.345.678-X'],
  ['passaporte', 'FN123456', 'FN123456'],
  ['cpf', '529.982.247-25', '52998224725'],
  // A login name with a space at the end wouldn't work.
  ['login', 'anab ', 'anab'],
] as const)('%s takes only the allowed characters of "%s"', (campo, digitado, esperado) => {
  // `rg` and `passaporte` have no mask, so the default hands their text back unchanged. The cast
  // is needed because the entries of `CAMPOS` differ in shape.
  const { mascara = (_: string, novo: string) => novo } = CAMPOS[campo] as {
    mascara?: (anterior: string, novo: string) => string;
  };
  expect(mascara('', digitado)).toBe(esperado);
});

const travel = { classeUsuario: 6, tipoUsuario: 'Solicitante', servicos: [] };
const nomes = { nome: 'Ana', login: 'ana', primeiroNome: 'Ana', sobrenome: 'Moreira' };
const ana = Usuario.fromJson({ id: 7, ...nomes, email: 'ana@travel.example', travel });

test('blanks around pasted texts are not sent', () => {
  // The dotted name changes one part of the account through its `copyWith`. The hyphen in
  // "12.345-6" stays, since only outer blanks are removed.
  const usuario = comMudancas(ana, { nome: ' Ana Moreira ', 'contaBancaria.conta': ' 12.345-6 ' });
  expect(usuario).toMatchObject({ nome: 'Ana Moreira', contaBancaria: { conta: '12.345-6' } });
});

// In "(055) 99123-4567" the 0 is dropped and 55 becomes the area: read as a country, it would
// leave too few digits for the rest. "91234-5678" has nine digits, but an area and a number need
// at least ten.
test.each([
  ['+55 (11) 91234-5678', { codPais: '55', codArea: '11', numero: '912345678' }],
  ['5511912345678', { codPais: '55', codArea: '11', numero: '912345678' }],
  ['(11) 3234-5678', { codArea: '11', numero: '32345678' }],
  ['(055) 99123-4567', { codArea: '55', numero: '991234567' }],
  ['21987654321', { codArea: '21', numero: '987654321' }],
  ['91234-5678', undefined],
  // 98765-4321 with one or two digits too many: nobody wants another area.
  ['9876543211', undefined],
  ['98765432112', undefined],
])('the number %s fills all fields that it holds', (texto, partes) => {
  const esperado = partes && Object.fromEntries(Object.entries(partes).map(([p, v]) => [`celular.${p}`, v]));
  expect(CAMPOS['celular.numero'].repartir(texto)).toEqual(esperado);
});

// "1132345678" is accepted here because 3 may begin a landline after area 11. The mobile field
// refuses any ten bare digits. In "9876543211" a 7 would follow area 98, which fits neither kind.
test.each([
  ['1132345678', '11', '32345678'],
  ['01132345678', '11', '32345678'],
  ['21987654321', '21', '987654321'],
  // Many people have a mobile number here, too: 98765-4321 with a digit too many.
  ['9876543211', undefined, undefined],
])('where there are landlines, %s is the area %s and the number %s', (texto, codArea, numero) => {
  const partes = codArea && { 'telefone.codArea': codArea, 'telefone.numero': numero };
  expect(CAMPOS['telefone.numero'].repartir(texto)).toEqual(partes);
});

test('only fields that must be filled in are marked', () => {
  const campos: Partial<Campos<Record<string, unknown>>> = CAMPOS as object;
  // An empty value with no other values must be refused by exactly the marked fields. The bank
  // fields have a rule too, but it accepts an empty account, so they stay unmarked.
  const recusaVazio = Object.entries(campos).filter(([, campo]) => campo?.regra?.('', {}));
  const marcados = Object.entries(campos).filter(([, campo]) => campo?.obrigatorio);
  expect(marcados).toEqual(recusaVazio);
});
