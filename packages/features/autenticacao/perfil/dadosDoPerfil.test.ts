import { expect, test } from 'vitest';
import type { Campos } from '#/core/formularios/Formulario';
import { CAMPOS } from './dadosDoPerfil';

test.each([
  ['sobrenome', "D'Ávila Sant-Anna", "D'Ávila Sant-Anna"],
  ['sobrenome', 'Ávila 3', 'Ávila '],
  ['rg', '12.345.678-X', '12.345.678-X'],
  ['passaporte', 'FN123456', 'FN123456'],
  ['cpf', '529.982.247-25', '52998224725'],
  // A login name with a space at the end wouldn't work.
  ['login', 'anab ', 'anab'],
] as const)('%s takes only the allowed characters of "%s"', (campo, digitado, esperado) => {
  const { mascara = (_: string, novo: string) => novo } = CAMPOS[campo] as {
    mascara?: (anterior: string, novo: string) => string;
  };
  expect(mascara('', digitado)).toBe(esperado);
});

test('only fields that must be filled in are marked', () => {
  const campos: Partial<Campos<Record<string, unknown>>> = CAMPOS as object;
  const recusaVazio = Object.entries(campos).filter(([, campo]) => campo?.regra?.('', {}));
  const marcados = Object.entries(campos).filter(([, campo]) => campo?.obrigatorio);
  expect(marcados).toEqual(recusaVazio);
});
