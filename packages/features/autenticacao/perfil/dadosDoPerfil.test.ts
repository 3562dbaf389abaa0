import { expect, test } from 'vitest';
import { CAMPOS } from './dadosDoPerfil';

test.each([
  ['sobrenome', "D'Ávila Sant-Anna", "D'Ávila Sant-Anna"],
  ['sobrenome', 'Ávila 3', 'Ávila '],
  ['rg', '12.345.678-X', '12.345.678-X'],
  ['passaporte', 'FN123456', 'FN123456'],
  ['cpf', '529.982.247-25', '52998224725'],
] as const)('%s keeps of "%s" what belongs there', (campo, digitado, esperado) => {
  const { mascara = (_: string, novo: string) => novo } = CAMPOS[campo] as {
    mascara?: (anterior: string, novo: string) => string;
  };
  expect(mascara('', digitado)).toBe(esperado);
});
