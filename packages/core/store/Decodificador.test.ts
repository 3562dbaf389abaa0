/*
 * Checks that plans decoded only in part still act like whole ones, and what happens when their
 * later part can't be decoded. Each test saves the same two plans, closes the store and opens
 * another over the same files in memory, so the values have to come from the stored bytes. The
 * second test alters those bytes in between.
 */
import { expect, test, vi } from 'vitest';
import { plano } from '#/models/exemplos';
import { Plano } from '#/models/planos';
import { ArquivosEmMemoria } from '#/platform/ArquivosEmMemoria';
import { armazemEmMemoria, segredosEmMemoria } from './armazemEmMemoria';
import { PlanoStore } from './caixas';
import { crc32 } from './crc32';
import { caixa } from './LocalStore';

vi.spyOn(console, 'log').mockReturnValue();

const PLANOS = [1, 2].map((id) => Plano.fromJson({ ...plano, id }));

test('the parts of long records that a list doesn’t need are there when somebody uses them', async () => {
  const ambiente = { arquivos: new ArquivosEmMemoria(), segredos: segredosEmMemoria() };
  const antes = armazemEmMemoria(ambiente);
  await new PlanoStore(antes).save(PLANOS);
  await antes.fechar();

  const armazem = armazemEmMemoria(ambiente);
  const store = new PlanoStore(armazem);
  const [primeiro, segundo] = (await store.fetchAll()) as [Plano, Plano];
  expect(primeiro.titulo).toBe(plano.nome);
  expect(primeiro.copyWith({ titulo: 'Outro' }).despesas).toEqual(PLANOS[0]?.despesas);
  expect(primeiro).toEqual(PLANOS[0]);
  // Stored again, without having been decoded as a whole.
  await store.put(segundo);
  expect(await store.fetchByKey(2)).toEqual(PLANOS[1]);
  await armazem.fechar();

  // The rest is still on the disk when the box is emptied.
  const depois = new PlanoStore(armazemEmMemoria(ambiente));
  const lista = await depois.fetchAll();
  // Emptied before anything has used the later fields of `lista`; the comparison below is the
  // first to need them.
  await depois.clear();
  expect(lista).toEqual(PLANOS);
});

test('rule 7: if a long record is unreadable, lists show its beginning, until somebody needs more', async () => {
  class PlanosAbertosStore extends caixa('abertos', Plano, { keyOf: ({ id }: Plano) => id }) {}
  const arquivos = new ArquivosEmMemoria();
  const antes = armazemEmMemoria({ arquivos });
  await new PlanosAbertosStore(antes).save(PLANOS);
  await antes.fechar();
  // A record of another version of the app, in which a required field has another name.
  const bytes = Buffer.from((await arquivos.ler('abertos.box')) ?? []);
  // The first frame starts with its length, and its last four bytes hold the checksum of
  // everything before them.
  const fim = bytes.readUInt32LE(0);
  // Both names have six bytes, so no length or position shifts. Searching from `despesas` on
  // leaves the beginning of the record readable.
  bytes.write('situac', bytes.indexOf('status', bytes.indexOf('despesas')));
  // Without a matching checksum, the frame would be rejected as damaged before its fields are
  // decoded.
  bytes.writeUInt32LE(crc32(bytes, 0, fim - 4), fim - 4);
  await arquivos.gravar('abertos.box', new Uint8Array(bytes));

  const relatar = vi.fn();
  const store = new PlanosAbertosStore(armazemEmMemoria({ arquivos, relatar }));
  const [estranho, outro] = (await store.fetchAll()) as [Plano, Plano];
  expect(estranho.titulo).toBe(plano.nome);
  expect(() => estranho.despesas).toThrow('status');
  // Once the failure is known, the list leaves this record out.
  expect(await store.fetchAll()).toEqual([outro]);
  expect(relatar).toHaveBeenCalledTimes(1);
  const copia = await arquivos.ler('abertos.box.danificado1');
  expect(copia?.subarray(0, fim)).toEqual(new Uint8Array(bytes.subarray(0, fim)));
});
