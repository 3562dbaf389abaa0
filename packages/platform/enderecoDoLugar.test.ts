/*
 * Checks the address built from the different ways in which phones fill in a place.
 */
import { expect, test } from 'vitest';
import { enderecoDoLugar, type Lugar } from './enderecoDoLugar';

/**
 * The cases change parts of this place, where `name` repeats the number of the house.
 */
const lugar: Lugar = {
  street: 'Rua Augusta',
  streetNumber: '1508',
  name: '1508',
  city: null,
  subregion: 'São Paulo',
  region: 'SP',
};

// On iOS the text is at first "Rua Augusta, 1508, Rua Augusta, 1508,  São Paulo - SP"; then the
// second street and number are cut out.
test.each<[string, Partial<Lugar>, string]>([
  ['a house as Android names it', {}, 'Rua Augusta, 1508,  São Paulo - SP'],
  ['a house as iOS names it', { name: 'Rua Augusta, 1508' }, 'Rua Augusta, 1508,  São Paulo - SP'],
  ['a place with a name', { name: 'Cine Um' }, 'Rua Augusta, 1508, Cine Um,  São Paulo - SP'],
  ['a street without numbers', { streetNumber: null, name: 'Km 3' }, 'Rua Augusta, Km 3,  São Paulo - SP'],
  [
    'a town without a district above it',
    { subregion: null, city: 'Olinda' },
    'Rua Augusta, 1508,  Olinda - SP',
  ],
])('%s', (_, diferenca, endereco) => {
  expect(enderecoDoLugar({ ...lugar, ...diferenca })).toBe(endereco);
});
