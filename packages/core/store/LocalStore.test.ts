/*
 * Runs the operations that stores inherit from `LocalStore` against a new store in memory for each
 * test. Records are written through one store object and read back through it or through a second
 * one on the same `armazem`, which shows that the content belongs to the box and not to the
 * object.
 */
import { expect, test } from 'vitest';
import { Licenciado, ParametroDoLicenciado } from '#/models/licenciado';
import { Sessao } from '#/models/sessao';
import { armazemEmMemoria } from './armazemEmMemoria';
import { LicenciadoStore, SessaoStore } from './caixas';

const licenciado = (id: number, nome = 'Empresa') =>
  new Licenciado({ id, nome, nomeCurto: nome, expense: true, parametros: [] });

test('all stores of a box see the same records, and a given key prevails over that of the record', async () => {
  const armazem = armazemEmMemoria();
  const store = new LicenciadoStore(armazem);
  expect([await store.fetch(), await store.fetchAll()]).toEqual([undefined, []]);
  await store.add([licenciado(2), licenciado(1), licenciado(2, 'Outra')]);
  // The record says 3 but is stored under 9, so deleting key 3 below removes nothing and
  // `fetchByKey(9)` still finds it.
  await store.put(licenciado(3), 9);
  const outro = new LicenciadoStore(armazem);
  expect((await outro.fetchAll()).map(({ id, nome }) => [id, nome])).toEqual([
    [1, 'Empresa'],
    [2, 'Outra'],
    [3, 'Empresa'],
  ]);
  await outro.deleteItem(licenciado(2));
  await outro.excluirPorChave(3);
  expect([await store.fetchByKey(2), await store.fetchByKey(9)]).toEqual([undefined, licenciado(3)]);
});

test('in a box for a single record, the new one replaces the old', async () => {
  const store = new SessaoStore(armazemEmMemoria());
  const sessao = new Sessao({ accessToken: 'a', licenciado: 121 });
  for (const accessToken of ['a', 'b']) await store.put(sessao.copyWith({ accessToken }));
  expect((await store.fetchAll()).map(({ accessToken }) => accessToken)).toEqual(['b']);
  expect((await store.fetch())?.accessToken).toBe('b');
});

test('a record that can’t be written is a fault of our code, and nothing written with it is stored', async () => {
  const store = new LicenciadoStore(armazemEmMemoria());
  // The faulty value lies inside the second record, after a good one, so the empty list at the end
  // proves that the good one wasn't written alone.
  const parametros = [new ParametroDoLicenciado({ id: 1.5, chave: 'a' })];
  await expect(store.add([licenciado(1), licenciado(2).copyWith({ parametros })])).rejects.toMatchObject({
    name: 'StoreError',
    acao: 'add',
    area: 'LicenciadoStore',
  });
  expect(await store.fetchAll()).toEqual([]);
});
