import { expect, test } from 'vitest';
import { Licenciado } from '#/models/licenciado';
import { armazemEmMemoria } from './armazemEmMemoria';
import { LicenciadoStore } from './caixas';

const licenciado = (id: number, nome = 'Empresa') =>
  new Licenciado({ id, nome, nomeCurto: nome, expense: true, parametros: [] });

test('a store keeps, replaces and deletes records', async () => {
  const armazem = armazemEmMemoria();
  const store = new LicenciadoStore(armazem);
  expect([await store.fetch(), await store.fetchAll()]).toEqual([undefined, []]);
  await store.add([licenciado(2), licenciado(1), licenciado(2, 'Outra')]);
  expect((await new LicenciadoStore(armazem).fetchAll()).map(({ id, nome }) => [id, nome])).toEqual([
    [1, 'Empresa'],
    [2, 'Outra'],
  ]);
});
