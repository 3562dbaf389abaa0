/*
 * Puts the store through full disks, changed bits, cut files, missing keys and restarts, and
 * checks what can still be read and what lies in the files. An `Aparelho` owns the files and
 * secrets, and an armazem opened on its `ambiente` finds what the one before left there. The first
 * test compares a box with a plain `Map` over random operations; the later ones mostly build one
 * unusual state and read it back, often after a reopening.
 */
import fc from 'fast-check';
import { afterEach, expect, test, vi } from 'vitest';
import { GeneralException, type StoreException } from '#/base/falhas';
import { type Modelo, modelo, texto } from '#/base/modelo';
import { Moeda } from '#/models/planos';
import { ArquivosEmMemoria } from '#/platform/ArquivosEmMemoria';
import type { Ambiente } from './Armazem';
import { armazemEmMemoria, segredosEmMemoria } from './armazemEmMemoria';
import { Conteudo } from './Conteudo';
import { Escritor } from './Escritor';
import { caixa } from './LocalStore';
import { lerQuadros } from './lerQuadros';
import { type Chave, escreverQuadros } from './quadros';
import { type ClasseArmazenavel, TabelaDeTipos } from './TabelaDeTipos';

vi.spyOn(console, 'log').mockReturnValue();

/** Keys that consist of digits are stored as numbers. */
const keyOf = ({ codigo }: Moeda): Chave => (/^\d+$/.test(codigo) ? Number(codigo) : codigo);
class ClaraStore extends caixa('Clara', Moeda, { keyOf }) {}
class CifradaStore extends caixa('Cifrada', Moeda, { keyOf, encrypted: true }) {}

const moeda = (codigo: string, nome = 'Real') => new Moeda({ codigo, nome });
const nomes = async (store: ClaraStore) => (await store.fetchAll()).map(({ codigo, nome }) => codigo + nome);

/**
 * A disk that can be full, and whose bits can change by themselves. As on a real disk, a part of a
 * failed write may be there.
 */
class Disco extends ArquivosEmMemoria {
  cheio = false;

  /**
   * Nine tenths of the bytes arrive before the failure: of 35 bytes, `subarray` takes 31, as it
   * drops the fraction of 31.5. The box then has to cope with a torn frame.
   */
  override async anexar(nome: string, bytes: Uint8Array) {
    await super.anexar(nome, this.cheio ? bytes.subarray(0, 0.9 * bytes.length) : bytes);
    this.conferir();
  }
  /**
   * Unlike `anexar`, this refuses before it touches the file, so a failed rewrite leaves the
   * former content whole.
   */
  override async gravar(nome: string, bytes: Uint8Array) {
    this.conferir();
    await super.gravar(nome, bytes);
  }
  /**
   * A refused cut keeps the length but leaves zeros from `tamanho` on. It needs `super.gravar`,
   * since the override would throw on a full disk.
   */
  override async cortar(nome: string, tamanho: number) {
    if (this.cheio) await super.gravar(nome, ((await this.ler(nome)) ?? new Uint8Array()).fill(0, tamanho));
    this.conferir();
    await super.cortar(nome, tamanho);
  }
  /**
   * Flips `bits` in one byte. `onde` is a share of the length, from 0 to just under 1: in a file
   * of 90 bytes, 0.5 hits byte 45. A full disk doesn't prevent it.
   */
  async trocar(nome: string, onde: number, bits: number) {
    const bytes = (await this.ler(nome)) ?? new Uint8Array();
    const byte = Math.floor(onde * bytes.length);
    bytes[byte] = (bytes[byte] ?? 0) ^ bits;
    await super.gravar(nome, bytes);
  }
  private conferir(): void {
    if (this.cheio) throw new GeneralException('O disco está cheio');
  }
}

/** A device whose files and secrets outlive the runs of its app. */
class Aparelho {
  readonly arquivos = new Disco();
  readonly segredos = new Map<string, string>();
  readonly relatar = vi.fn<Ambiente['relatar']>();
  /**
   * One object serves all runs, so a test that adds to `cifradas` or mocks `segredos.ler` also
   * reaches the armazens opened later.
   */
  readonly ambiente = {
    arquivos: this.arquivos,
    relatar: this.relatar,
    segredos: segredosEmMemoria(this.segredos),
    cifradas: ['Cifrada'],
  };
  readonly dados: string;
  #armazem = armazemEmMemoria(this.ambiente);
  store: ClaraStore;

  constructor(private readonly Store: typeof ClaraStore | typeof CifradaStore) {
    this.dados = `${Store.boxName.toLowerCase()}.box`;
    this.store = new Store(this.#armazem);
  }

  /**
   * An arrow function, so tests can take it out of the object. A store taken out earlier still
   * belongs to the closed armazem; go on with the one that this returns.
   */
  readonly reabrir = async () => {
    await this.#armazem.fechar();
    this.#armazem = armazemEmMemoria(this.ambiente);
    this.store = new this.Store(this.#armazem);
    return this.store;
  };
}

/**
 * So few keys that writes often hit the same record. '2' and '10' are ordered differently as
 * numbers and as text.
 */
const chave = fc.constantFrom('0', '1', '2', '10', 'a', 'b', 'ação');
const item = fc.record({ codigo: chave, nome: fc.string({ unit: 'grapheme', maxLength: 60 }) });
const operacao = fc.oneof(
  // Mostly writes, so that the files are also compacted.
  { weight: 20, arbitrary: fc.record({ tipo: fc.constant('put' as const), item }) },
  fc.record({
    tipo: fc.constantFrom('add' as const, 'save' as const),
    itens: fc.array(item, { maxLength: 5 }),
  }),
  fc.record({ tipo: fc.constant('excluir' as const), chave }),
  fc.record({
    tipo: fc.constantFrom('clear' as const, 'ler' as const, 'reabrir' as const, 'disco' as const),
  }),
);

/** Calculates in the simplest way what the box should contain. */
function emMapa(mapa: Map<string, string>, op: typeof operacao extends fc.Arbitrary<infer O> ? O : never) {
  // `save` replaces the whole content, so the map is emptied before the items go in below.
  if (op.tipo === 'clear' || op.tipo === 'save') mapa.clear();
  if (op.tipo === 'put') mapa.set(op.item.codigo, op.item.nome);
  if (op.tipo === 'excluir') mapa.delete(op.chave);
  if ('itens' in op) for (const { codigo, nome } of op.itens) mapa.set(codigo, nome);
}

test.each([
  ['open', ClaraStore],
  ['encrypted', CifradaStore],
])('rules 2 to 5: an %s box behaves like a map, even with full disks and restarts', async (_, Store) => {
  // `size: 'max'` lets sequences come near 300 operations, enough to pass the 50 obsolete values
  // after which a file is compacted. Ends after 30 sequences, or about 4 seconds if that is
  // sooner.
  await fc.assert(
    fc.asyncProperty(fc.array(operacao, { maxLength: 300, size: 'max' }), async (operacoes) => {
      const device = new Aparelho(Store);
      const mapa = new Map<string, string>();
      for (const op of operacoes) {
        const { store } = device;
        const feito = async () => {
          switch (op.tipo) {
            case 'put':
              return store.put(new Moeda(op.item));
            case 'add':
            case 'save':
              return store[op.tipo](op.itens.map((dados) => new Moeda(dados)));
            case 'excluir':
              return store.excluirPorChave(keyOf(moeda(op.chave)));
            case 'clear':
              return store.clear();
            case 'reabrir':
              await device.reabrir();
              return;
            case 'disco':
              device.arquivos.cheio = !device.arquivos.cheio;
          }
        };
        // The map follows only when the box has succeeded. If a write throws, the map stays as it
        // was, and the checks below then demand that the torn write has left no trace.
        try {
          await feito();
          emMapa(mapa, op);
        } catch (erro) {
          if (!device.arquivos.cheio) throw erro;
        }
        // The order in which a box gives its records: numbers by value, then text by code unit.
        // The codes b, 10, 2 become 2, 10, b.
        const chaves = [...mapa.keys()].sort((a, b) => {
          const [x, y] = [keyOf(moeda(a)), keyOf(moeda(b))];
          return typeof x === typeof y ? (x < y ? -1 : 1) : typeof x === 'number' ? -1 : 1;
        });
        if (op.tipo === 'ler') {
          expect(await nomes(device.store)).toEqual(chaves.map((nome) => nome + mapa.get(nome)));
        }
        // Checked after failed operations, too. With an empty map, '0' is looked up, and both
        // sides must give undefined.
        const alguma = chaves[0] ?? '0';
        expect((await device.store.fetchByKey(keyOf(moeda(alguma))))?.nome).toBe(mapa.get(alguma));
      }
      await device.reabrir();
      const final = await device.store.fetchAll();
      expect(new Map(final.map(({ codigo, nome }) => [codigo, nome]))).toEqual(mapa);
    }),
    { numRuns: 30, interruptAfterTimeLimit: 4000 },
  );
});

test('rule 6: a file that is cut at any byte opens with everything before that, and the rest is kept in a copy', async () => {
  const inteira = new Aparelho(ClaraStore);
  for (const codigo of ['1', 'a', '2']) await inteira.store.put(moeda(codigo));
  const bytes = (await inteira.arquivos.ler(inteira.dados)) ?? new Uint8Array();
  const { quadros } = lerQuadros(Conteudo.de(bytes));

  for (let tamanho = 0; tamanho <= bytes.length; tamanho++) {
    const { store, arquivos, dados, relatar, reabrir } = new Aparelho(ClaraStore);
    await arquivos.gravar(dados, bytes.slice(0, tamanho));
    // A frame survives if its end lies within the cut. One byte past the first frame, that gives
    // 1Real, one report and a copy of a single byte; exactly at its end, there is no report and no
    // copy.
    const inteiros = quadros.filter(({ fim }) => fim <= tamanho);
    const esperados = ['1Real', 'aReal', '2Real'].slice(0, inteiros.length);
    expect(new Set(await nomes(store))).toEqual(new Set(esperados));

    const fim = inteiros.at(-1)?.fim ?? 0;
    expect(relatar).toHaveBeenCalledTimes(fim < tamanho ? 1 : 0);
    expect(await arquivos.ler(`${dados}.danificado1`)).toEqual(
      fim < tamanho ? bytes.slice(fim, tamanho) : undefined,
    );
    await store.put(moeda('3'));
    expect(new Set(await nomes(await reabrir()))).toEqual(new Set([...esperados, '3Real']));
  }
});

test('rule 6: a damaged frame costs only its own record, and is copied once there is room', async () => {
  const device = new Aparelho(ClaraStore);
  for (const codigo of ['1', '2', '3']) await device.store.put(moeda(codigo));
  // The three frames are equally long, so the middle of the file lies in the second one.
  await device.arquivos.trocar(device.dados, 0.5, 0xff);
  const bytes = (await device.arquivos.ler(device.dados)) ?? new Uint8Array();
  const quadro = bytes.length / 3;
  device.arquivos.cheio = true;
  expect(await nomes(await device.reabrir())).toEqual(['1Real', '3Real']);
  // Opened twice: without room for the copy, the damaged frame has to stay in the file, or it
  // would be lost.
  expect(await nomes(await device.reabrir())).toEqual(['1Real', '3Real']);
  device.arquivos.cheio = false;
  await device.reabrir();
  await device.store.put(moeda('4'));
  expect(await nomes(await device.reabrir())).toEqual(['1Real', '3Real', '4Real']);
  expect(await device.arquivos.ler(`${device.dados}.danificado1`)).toEqual(bytes.slice(quadro, 2 * quadro));
  expect(await device.arquivos.tamanho(device.dados)).toBe(3 * quadro);
});

/** Writes a frame as an app with another table of types would. */
function quadroDe(classe: ClasseArmazenavel, registro: Modelo): Uint8Array {
  const escritor = new Escritor(new TabelaDeTipos([classe]));
  const [bytes = new Uint8Array()] = escreverQuadros([[1, registro]], escritor, undefined);
  return bytes;
}

test('rule 7: an unreadable record is taken out of the box alone, and copied once there is room', async () => {
  const device = new Aparelho(ClaraStore);
  // A record of another version of the app, in which the name was missing.
  class MoedaAntiga extends modelo('Moeda', { codigo: texto() }, { tipo: 26 }) {}
  const antiga = quadroDe(MoedaAntiga, new MoedaAntiga({ codigo: '1' }));
  await device.arquivos.gravar(device.dados, antiga);
  await device.store.put(moeda('2'));
  const antes = await device.arquivos.ler(device.dados);

  // As long as the copy can't be written, the record is left out of the result but stays in the
  // file, byte for byte.
  device.arquivos.cheio = true;
  expect(await nomes(device.store)).toEqual(['2Real']);
  expect(await device.arquivos.ler(device.dados)).toEqual(antes);
  device.arquivos.cheio = false;
  expect(await nomes(await device.reabrir())).toEqual(['2Real']);
  // One report for the opening on the full disk and one for the opening that could copy the
  // record. The next finds it gone, so the count stays at 2.
  expect(device.relatar).toHaveBeenCalledTimes(2);
  expect(await device.arquivos.ler(`${device.dados}.danificado1`)).toEqual(antiga);
  expect(await nomes(await device.reabrir())).toEqual(['2Real']);
  expect(device.relatar).toHaveBeenCalledTimes(2);
});

/** Skips the waits for a locked phone or another tab. */
const semEsperar = () => vi.stubGlobal('setTimeout', queueMicrotask);
afterEach(() => vi.unstubAllGlobals());

test('rule 8: a box whose key, lock or types are missing fails, and keeps its file', async () => {
  semEsperar();
  const cifrada = new Aparelho(CifradaStore);
  await cifrada.store.put(moeda('1'));
  const antes = await cifrada.arquivos.ler(cifrada.dados);
  const certa = cifrada.segredos.get('box_key') ?? '';
  // Changes the first character alone, so the text still looks like a key but is another one: A
  // becomes B, and anything else becomes A.
  cifrada.segredos.set('box_key', (certa.startsWith('A') ? 'B' : 'A') + certa.slice(1));
  // If the box opens after all, the test fails with 'abriu', because the second handler of `then`
  // doesn't catch what the first one throws.
  const falha: StoreException = await (await cifrada.reabrir()).fetchAll().then(
    () => {
      throw new Error('abriu');
    },
    (erro) => erro,
  );
  expect(falha).toMatchObject({
    name: 'StoreException',
    acao: 'fetchAll',
    area: 'CifradaStore',
    package: 'Cifrada',
    key: 'store_CifradaStore',
  });
  expect(falha.rootException?.name).toBe('ChaveErradaException');
  expect(await cifrada.arquivos.ler(cifrada.dados)).toEqual(antes);
  cifrada.segredos.set('box_key', certa);
  expect(await nomes(await cifrada.reabrir())).toEqual(['1Real']);

  // Another tab of the browser has the box open.
  const outra = new ClaraStore(armazemEmMemoria(cifrada.ambiente));
  const soltar = await cifrada.arquivos.travar('clara.lock');
  const recusada = outra.put(moeda('1'));
  await expect(recusada).rejects.toMatchObject({ cause: { exception: { name: 'CaixaEmUsoException' } } });
  await soltar?.();
  await outra.put(moeda('1'));

  class Nova extends modelo('Nova', { codigo: texto() }, { tipo: 200 }) {}
  const nova = quadroDe(Nova, new Nova({ codigo: '1' }));
  const { store, arquivos, dados } = new Aparelho(ClaraStore);
  await arquivos.gravar(dados, nova);
  // An unknown type fails the whole box, where an unreadable record would be taken out alone. Type
  // 200 is in the table that `quadroDe` made, not in the store's.
  await expect(store.fetchAll()).rejects.toMatchObject({ name: 'StoreError' });
  expect(await arquivos.ler(dados)).toEqual(nova);
});

test('rule 8: what a refused write leaves of a new file is no box with another key, whichever bit changes in it', async () => {
  for (let bit = 0; bit < 8; bit++) {
    const { arquivos, dados, store, reabrir } = new Aparelho(CifradaStore);
    arquivos.cheio = true;
    await expect(store.put(moeda('1'))).rejects.toThrow();
    arquivos.cheio = false;
    await arquivos.trocar(dados, 0, 1 << bit);
    // Empty, and no failure: the write never succeeded, so there is nothing to protect, and a box
    // taken for one with another key would stay closed.
    expect(await nomes(await reabrir())).toEqual([]);
  }
});

test('rule 8: an encrypted box without a readable frame counts as damaged if its key opens other boxes', async () => {
  const { ambiente, arquivos, relatar, reabrir, dados, store } = new Aparelho(CifradaStore);
  class SessaoStore extends caixa('Sessao', Moeda, { encrypted: true }) {}
  await new SessaoStore(armazemEmMemoria(ambiente)).put(moeda('ana'));
  await store.put(moeda('1'));
  await arquivos.trocar(dados, 0.5, 0xff);
  // `cifradas` doesn't name Sessao yet, so nothing tells a wrong key from damage, and the box
  // fails.
  await expect((await reabrir()).fetchAll()).rejects.toThrow();

  // The armazens share this array. Now the key is seen to open Sessao, so it is right and Cifrada
  // must be damaged: it opens empty, is reported once and leaves a copy.
  ambiente.cifradas.push('Sessao');
  expect(await nomes(await reabrir())).toEqual([]);
  expect(relatar).toHaveBeenCalledTimes(1);
  await (await reabrir()).put(moeda('2'));
  expect(await nomes(await reabrir())).toEqual(['2Real']);
  expect(await arquivos.tamanho(`${dados}.danificado1`)).toBeGreaterThan(0);
});

test('rule 1: a box that another version has encrypted, or hasn’t, is read, and then written as this version does', async () => {
  const { ambiente, arquivos } = new Aparelho(ClaraStore);
  class AntesStore extends caixa('clara', Moeda, { keyOf, encrypted: true }) {}
  for (const Store of [ClaraStore, AntesStore, ClaraStore]) {
    const armazem = armazemEmMemoria(ambiente);
    const store = new Store(armazem);
    await store.put(moeda('novo'));
    await store.put(moeda(Store.name));
    await armazem.fechar();
    // All records have the name 'Real', so a single one left unencrypted would show up in the
    // bytes.
    const legivel = Buffer.from((await arquivos.ler('clara.box')) ?? []).includes('Real');
    expect(legivel).toBe(!Store.encrypted);
  }
  expect(await nomes(new ClaraStore(armazemEmMemoria(ambiente)))).toEqual([
    'AntesStoreReal',
    'ClaraStoreReal',
    'novoReal',
  ]);
});

test('rule 9: a key is made once, and again only if it is missing; then only the encrypted boxes are deleted', async () => {
  semEsperar();
  const device = new Aparelho(CifradaStore);
  const armazem = armazemEmMemoria(device.ambiente);
  class OutraStore extends caixa('outra', Moeda, { encrypted: true }) {}
  // Both boxes need the key at the same time, before one exists. Were two made and one stored, the
  // other box could not be read again.
  await Promise.all([new CifradaStore(armazem).put(moeda('1')), new OutraStore(armazem).put(moeda('2'))]);
  await new ClaraStore(armazem).put(moeda('3'));
  await armazem.fechar();
  const certa = device.segredos.get('box_key') ?? '';
  // 43 characters of 6 bits make 258, enough for the 256 bits of 32 bytes, and = fills the last
  // group.
  expect(certa).toMatch(/^[\w-]{43}=$/);

  // The phone was just switched on, so its secrets can't be read for a moment.
  const ler = vi
    .spyOn(device.ambiente.segredos, 'ler')
    .mockRejectedValueOnce(new GeneralException('bloqueado'));
  expect(await nomes(await device.reabrir())).toEqual(['1Real']);
  ler.mockRejectedValue(new GeneralException('bloqueado'));
  // Failing to read a key is not the same as having none: the box fails, and the key must not be
  // replaced, or the records would be lost.
  await expect((await device.reabrir()).fetchAll()).rejects.toThrow();
  ler.mockRestore();
  expect(await nomes(await device.reabrir())).toEqual(['1Real']);
  expect(device.segredos.get('box_key')).toBe(certa);

  // Now the key is really missing: the encrypted box starts empty, and the open one is kept.
  device.segredos.clear();
  expect(await nomes(await device.reabrir())).toEqual([]);
  expect(await nomes(new ClaraStore(armazemEmMemoria(device.ambiente)))).toEqual(['3Real']);
  expect(device.segredos.get('box_key')).not.toBe(certa);
});

test.each([
  ['gives nothing but failures', () => Promise.reject(new GeneralException('chave invalidada'))],
  ['is no key', async () => 'x'],
])('rule 9: if the stored key %s, the boxes that only it could read are deleted', async (_, ler) => {
  semEsperar();
  const { segredos, ambiente } = new Aparelho(CifradaStore);
  segredos.set('box_key', 'ilegível');
  // Answers with the failing case as long as 'ilegível' is stored, so the `put` further down can't
  // work until that value has been removed or replaced.
  vi.spyOn(ambiente.segredos, 'ler').mockImplementation(async (nome) =>
    segredos.get(nome) === 'ilegível' ? ler() : segredos.get(nome),
  );
  const armazem = armazemEmMemoria(ambiente);
  const store = new CifradaStore(armazem);
  await new ClaraStore(armazem).put(moeda('1'));
  await expect(store.fetchAll()).rejects.toThrow();
  await armazem.deleteEncryptedBoxes();
  await store.put(moeda('2'));
  expect([await nomes(store), await nomes(new ClaraStore(armazem))]).toEqual([['2Real'], ['1Real']]);
});

test('rule 10: nothing is left of a deleted box, whether it is open or not', async () => {
  const { arquivos, ambiente } = new Aparelho(ClaraStore);
  const armazem = armazemEmMemoria(ambiente);
  const vizinhos = ['clara2.box', 'clara.jpg'];
  for (const nome of [...vizinhos, 'clara.boxc', 'clara.box.danificado1', 'clara.lock']) {
    await arquivos.gravar(nome, new Uint8Array());
  }
  await armazem.deleteBoxes(['CLARA']);
  expect(await arquivos.listar()).toEqual(vizinhos);

  const store = new ClaraStore(armazem);
  await store.put(moeda('1'));
  // Started together without waiting, but the read must come after the deletion, so neither record
  // 1 nor 2 may appear.
  const [, , depois] = await Promise.all([
    store.put(moeda('2')),
    armazem.deleteBoxes(['Clara']),
    nomes(store),
  ]);
  expect(depois).toEqual([]);
});

test('a box that couldn’t be deleted can still be used, and the others are deleted', async () => {
  const { arquivos, ambiente } = new Aparelho(ClaraStore);
  const armazem = armazemEmMemoria(ambiente);
  const store = new ClaraStore(armazem);
  await store.put(moeda('1'));
  await new CifradaStore(armazem).put(moeda('2'));
  // Makes the first deletion fail, that of Clara. Cifrada must go all the same, and the caller
  // still gets the error.
  vi.spyOn(arquivos, 'apagar').mockRejectedValueOnce(new GeneralException('sem permissão'));
  await expect(armazem.deleteBoxes(['Clara', 'Cifrada'])).rejects.toThrow('sem permissão');
  expect(await arquivos.listar()).toEqual(['clara.box']);
  expect(await nomes(store)).toEqual(['1Real']);
});

test('a file is compacted once it has more than 50 obsolete values', async () => {
  const { store, arquivos, dados, reabrir } = new Aparelho(ClaraStore);
  await store.put(moeda('1', 'x'.repeat(100)));
  const um = (await arquivos.tamanho(dados)) ?? 0;
  // With the first write, that makes 51 frames for one key: 50 are obsolete, which is not yet more
  // than 50.
  for (let i = 0; i < 50; i++) await store.put(moeda('1', 'x'.repeat(100)));
  await store.fetch();
  expect(await arquivos.tamanho(dados)).toBe(51 * um);
  // This makes the 51st obsolete value. 'y' is as long as 'x', so the compacted file has exactly
  // the size of one frame.
  await store.put(moeda('1', 'y'.repeat(100)));
  await store.fetch();
  expect(await arquivos.tamanho(dados)).toBe(um);
  expect(await nomes(await reabrir())).toEqual([`1${'y'.repeat(100)}`]);
});

test('a box with a limit keeps the latest records', async () => {
  class CacheStore extends caixa('cache', Moeda, { keyOf, limite: 1000 }) {}
  const store = new CacheStore(armazemEmMemoria());
  // Four names of 300 letters exceed 1000. Writing 1 again makes 2 the oldest, so 2 is given up
  // and 1 stays.
  for (const codigo of ['1', '2', '1', '3']) await store.put(moeda(codigo, 'x'.repeat(300)));
  expect((await store.fetchAll()).map(({ codigo }) => codigo)).toEqual(['1', '3']);
  // Larger than the limit by itself, and yet kept: the latest record isn't dropped, the others
  // make room.
  await store.put(moeda('4', 'x'.repeat(2000)));
  expect((await store.fetchAll()).map(({ codigo }) => codigo)).toEqual(['4']);
});

test('a compaction that an earlier version didn’t finish is completed or discarded', async () => {
  const { store, arquivos, reabrir } = new Aparelho(ClaraStore);
  await store.put(moeda('1'));
  // The state in which the old file is gone and the compacted one hasn't got its name yet: it
  // holds all records, so it must be taken over.
  await arquivos.renomear('clara.box', 'clara.boxc');
  expect(await nomes(await reabrir())).toEqual(['1Real']);
  // With both files there, clara.box counts, and the other is discarded.
  await arquivos.gravar('clara.boxc', new Uint8Array(5));
  expect(await nomes(await reabrir())).toEqual(['1Real']);
  expect(await arquivos.listar()).toEqual(['clara.box']);
});

test('records without a key are numbered, and records with long keys can be found', async () => {
  class SemChaveStore extends caixa('semChave', Moeda, { keyOf: (): Chave | undefined => undefined }) {}
  const store = new SemChaveStore(armazemEmMemoria());
  await store.put(moeda('a'));
  await store.put(moeda('b'), 7);
  // Numbering goes on after the highest key: a got 0, b was put under 7, so c and d get 8 and 9.
  await store.add([moeda('c'), moeda('d')]);
  expect([await store.fetchByKey(0), await store.fetchByKey(8), await store.fetchByKey(9)]).toEqual(
    ['a', 'c', 'd'].map((codigo) => moeda(codigo)),
  );
  // Each key takes more than 400 bytes in UTF-8, as á needs two. They differ in the last letter,
  // so keys that were merely cut short would be confused.
  const longas = ['x', 'y'].map((final) => `https://quelvar.example/${'á'.repeat(200)}${final}`);
  for (const longa of longas) await store.put(moeda(longa), longa);
  expect((await store.fetchByKey(longas[0] ?? ''))?.codigo).toBe(longas[0]);
  await store.excluirPorChave(longas[0] ?? '');
  expect(await store.fetchByKey(longas[0] ?? '')).toBeUndefined();
  expect((await store.fetchByKey(longas[1] ?? ''))?.codigo).toBe(longas[1]);
});
