/*
 * Checks that long byte fields are left on the disk until they are used, and what happens if the
 * file changes or is damaged before that. `comFotos` fills a box on a `Disco`, and `reabrir`
 * closes the store and makes another on the same files, so later records come from the disk. Each
 * photo is calculated from its id, so `temSuaFoto` can check one without a saved original. It
 * loads the photo by looking at it, so `temNaMemoria` has to be asked first.
 */
import { expect, test, vi } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { ArquivoDeImagem, Comprovante } from '#/models/despesas';
import { ArquivosEmMemoria } from '#/platform/ArquivosEmMemoria';
import { armazemEmMemoria } from './armazemEmMemoria';
import { ComprovanteStore } from './caixas';

vi.spyOn(console, 'log').mockReturnValue();

/**
 * Must stay above `LONGOS` (65,536), or the photos would be read together with their records.
 */
const TAMANHO = 600_000;
const DADOS = 'despesaComprovante.box'.toLowerCase();
/**
 * The array keeps the low eight bits of each number. The factor differs by id: at index 8, photo 0
 * has 56 >>> 3 = 7 and photo 1 has 64 >>> 3 = 8.
 */
const foto = (id: number) => Uint8Array.from({ length: TAMANHO }, (_, i) => (i * (id + 7)) >>> 3);
const comprovante = (id: number) =>
  new Comprovante({
    ...{ id, nome: `comprovante ${id}`, dataCriacao: DataHora.de(2024), imagem: '', contentType: '' },
    file: new ArquivoDeImagem({ name: `${id}.jpeg`, imagem: foto(id) }),
  });

/** A disk that counts how many bytes were read. */
class Disco extends ArquivosEmMemoria {
  lidos = 0;
  override async abrir(nome: string) {
    const leitura = await super.abrir(nome);
    return (
      leitura && {
        tamanho: leitura.tamanho,
        ler: (inicio: number, fim: number) => {
          this.lidos += fim - inicio;
          return leitura.ler(inicio, fim);
        },
      }
    );
  }
}

async function comFotos(quantas: number) {
  const arquivos = new Disco();
  const relatar = vi.fn();
  let armazem = armazemEmMemoria({ arquivos });
  const store = new ComprovanteStore(armazem);
  for (let id = 0; id < quantas; id++) await store.put(comprovante(id));
  const reabrir = async () => {
    await armazem.fechar();
    armazem = armazemEmMemoria({ arquivos, relatar });
    return new ComprovanteStore(armazem);
  };
  return { arquivos, relatar, store, reabrir };
}

const temSuaFoto = ({ id, file }: Comprovante) => Buffer.from(file?.imagem ?? []).equals(foto(id));
/**
 * Looks at the property's descriptor, because `file.imagem` would run the getter and load the
 * photo. A getter has no `value`, so a photo left on the disk gives undefined.
 */
const temNaMemoria = ({ file }: Comprovante) =>
  file && Object.getOwnPropertyDescriptor(file, 'imagem')?.value !== undefined;

test('photos stay on the disk until somebody uses them', async () => {
  const { arquivos, store, reabrir } = await comFotos(6);
  expect((await store.fetchAll()).slice(2).some(temNaMemoria)).toBe(false);

  const depois = await reabrir();
  arquivos.lidos = 0;
  const lista = await depois.fetchAll();
  expect(lista.map(({ id, file }) => [id, file?.name])).toEqual(
    [0, 1, 2, 3, 4, 5].map((id) => [id, `${id}.jpeg`]),
  );
  expect(lista.some(temNaMemoria)).toBe(false);
  expect(arquivos.lidos).toBeLessThan(6 * TAMANHO);
  expect(lista.every(temSuaFoto)).toBe(true);
  // Holding the array here matters: the getter keeps only a weak reference, and could otherwise
  // read a new array the second time.
  const vista = lista[3]?.file?.imagem;
  expect(lista[3]?.file?.imagem === vista).toBe(true);
});

test('a record’s photo can be read as long as the record exists, even if the file was rewritten', async () => {
  const { arquivos, reabrir } = await comFotos(6);
  const store = await reabrir();
  const lista = await store.fetchAll();
  const mudado = (lista[1] as Comprovante).copyWith({ motivoFalhaUltimaSincronizacao: 'ilegível' });
  await store.put(mudado);
  // Only 1 and 5 remain, so two photos of 600,000 bytes have to fit below 2.1 × 600,000 =
  // 1,260,000.
  for (const item of [0, 2, 3, 4].map((i) => lista[i] as Comprovante)) await store.deleteItem(item);
  await store.fetch();
  // Was rewritten without the deleted photos.
  expect(await arquivos.tamanho(DADOS)).toBeLessThan(2.1 * TAMANHO);
  expect([...lista, mudado].every(temSuaFoto)).toBe(true);
  expect((await (await reabrir()).fetchAll()).map(({ id }) => id)).toEqual([1, 5]);
});

test('rules 6 and 7: a damaged photo is noticed when it is used, and costs only its own record', async () => {
  const { arquivos, relatar, reabrir } = await comFotos(5);
  const bytes = (await arquivos.ler(DADOS)) ?? new Uint8Array();
  // The five records are about equally long, so this hits the middle of a photo: id 0 gives 1/10
  // of the file, id 2 gives 5/10.
  const naFoto = (id: number) => Math.floor(((2 * id + 1) * bytes.length) / 10);
  bytes[naFoto(0)] = (bytes[naFoto(0)] ?? 0) ^ 4;
  for (const id of [2, 4]) bytes.fill(0, naFoto(id), naFoto(id) + 512);
  await arquivos.gravar(DADOS, bytes);

  const store = await reabrir();
  const lista = await store.fetchAll();
  // Listing doesn't look at the photos, so all five records come and no damage is reported yet.
  expect([lista.length, relatar.mock.calls.length]).toEqual([5, 0]);
  // Photos are sent one by one, so each record is read alone.
  expect(await store.fetchByKey(4)).toBeUndefined();
  for (const id of [0, 2]) expect(() => lista[id]?.file?.imagem).toThrow('danificado');
  expect((await store.fetchAll()).map(({ id }) => id)).toEqual([1, 3]);
  expect(relatar).toHaveBeenCalled();
  expect((await (await reabrir()).fetchAll()).every(temSuaFoto)).toBe(true);
  expect(await arquivos.tamanho(`${DADOS}.danificado1`)).toBeGreaterThan(TAMANHO);
});
