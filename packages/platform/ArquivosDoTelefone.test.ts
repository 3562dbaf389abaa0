import * as disco from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { beforeEach, expect, test, vi } from 'vitest';
import { SemEspacoException } from '#/base/falhas';
import { ArquivosDoTelefone } from './ArquivosDoTelefone';

/** How many more changes of the disk the app makes before it is killed. */
const vida = vi.hoisted(() => ({ passos: Number.POSITIVE_INFINITY }));
/** How many bytes still fit on the disk. */
const espaco = vi.hoisted(() => ({ livre: Number.POSITIVE_INFINITY }));

// The phone's files, on the disk of this machine. It changes the disk in the same small steps as on phones.
vi.mock('./sistemaDeArquivos', () => {
  const mudar = <T>(mudanca: () => T): T => {
    // With 2 steps left, two changes succeed and the third throws. The counter then stays at or
    // below zero, so clean-up fails too, as in an app that is dead. Infinity minus one is still
    // Infinity, so by default nothing is stopped.
    if (vida.passos-- <= 0) throw new Error('O app foi morto');
    return mudanca();
  };

  class Escrita {
    constructor(
      private readonly descritor: number,
      public offset: number,
    ) {}
    readBytes(tamanho: number) {
      const bytes = new Uint8Array(tamanho);
      const lidos = disco.readSync(this.descritor, bytes, 0, tamanho, this.offset);
      this.offset += lidos;
      return bytes.subarray(0, lidos);
    }
    writeBytes(bytes: Uint8Array) {
      // Two halves make two steps, so the app can also be killed with a write half done.
      const metade = Math.ceil(bytes.length / 2);
      for (const parte of [bytes.subarray(0, metade), bytes.subarray(metade)]) {
        // Only bytes beyond the present end take room; overwriting is free. With 4 bytes left,
        // appending 8 stores the first half and uses up the room, then the second half stores
        // nothing and throws.
        const novos = Math.max(0, this.offset + parte.length - disco.fstatSync(this.descritor).size);
        const cabem = parte.subarray(0, parte.length - Math.max(0, novos - espaco.livre));
        mudar(() => disco.writeSync(this.descritor, cabem, 0, cabem.length, this.offset));
        this.offset += cabem.length;
        espaco.livre -= novos - (parte.length - cabem.length);
        if (cabem.length < parte.length) throw new Error('Não cabe');
      }
    }
    close() {
      disco.closeSync(this.descritor);
    }
  }

  class FileSystemFile {
    constructor(public uri: string) {}
    get exists() {
      return disco.existsSync(this.uri);
    }
    get size() {
      return disco.statSync(this.uri).size;
    }
    async bytes() {
      return new Uint8Array(disco.readFileSync(this.uri));
    }
    create({ overwrite = false } = {}) {
      mudar(() => disco.writeFileSync(this.uri, '', { flag: overwrite ? 'w' : 'wx' }));
    }
    open(modo: string) {
      // `r+` keeps the content when the file is opened for writing, where Node's own `w` would
      // empty it. Only `wa` starts at the end.
      return new Escrita(disco.openSync(this.uri, modo === 'r' ? 'r' : 'r+'), modo === 'wa' ? this.size : 0);
    }
    delete() {
      mudar(() => disco.unlinkSync(this.uri));
    }
    moveSync(destino: FileSystemFile, { overwrite = false } = {}) {
      // Deleting the target and renaming are two separate steps, so a kill in between leaves
      // nothing under the target's name.
      if (destino.exists) {
        if (!overwrite) throw new Error('Já existe');
        destino.delete();
      }
      mudar(() => disco.renameSync(this.uri, destino.uri));
      this.uri = destino.uri;
    }
  }

  class FileSystemDirectory {
    constructor(readonly uri: string) {}
    listAsRecords() {
      return disco.readdirSync(this.uri).map((nome) => ({ uri: this.uri + nome, isDirectory: false }));
    }
  }
  const sistemaDeArquivos = {
    FileSystemFile,
    FileSystemDirectory,
    get availableDiskSpace() {
      return espaco.livre;
    },
  };
  return { sistemaDeArquivos };
});

let pasta: string;
beforeEach(() => {
  pasta = disco.mkdtempSync(join(tmpdir(), 'arquivos-'));
  espaco.livre = Number.POSITIVE_INFINITY;
  return () => disco.rmSync(pasta, { recursive: true });
});
/**
 * Names are appended directly to the address, hence the slash. Each call gives an instance that
 * has yet to recover the folder and knows of no earlier cuts.
 */
const abrir = () => new ArquivosDoTelefone(`${pasta}/`);

const bytes = (texto: string) => new TextEncoder().encode(texto);
const texto = async (arquivos: ArquivosDoTelefone, nome: string) => {
  const leitura = await arquivos.abrir(nome);
  return leitura && new TextDecoder().decode(leitura.ler(0, leitura.tamanho));
};

test('files are written, added to, cut, renamed over others and deleted', async () => {
  const arquivos = abrir();
  expect([await texto(arquivos, 'a'), await arquivos.tamanho('a')]).toEqual([undefined, undefined]);
  await arquivos.anexar('a', bytes('um'));
  // `subarray` gives a view that starts one byte into its buffer: the space before it must not be
  // written.
  await arquivos.anexar('a', bytes(' dois').subarray(1));
  expect(await texto(arquivos, 'a')).toBe('umdois');
  await arquivos.cortar('a', 4);
  await arquivos.anexar('a', bytes('!'));
  expect([await texto(arquivos, 'a'), await arquivos.tamanho('a')]).toEqual(['umdo!', 5]);
  await arquivos.gravar('b', bytes('novo'));
  await arquivos.renomear('b', 'a');
  expect([await texto(arquivos, 'a'), await arquivos.listar()]).toEqual(['novo', ['a']]);
  // Renaming a missing file fails at its first move, before the existing target is deleted.
  await expect(arquivos.renomear('falta', 'a')).rejects.toThrow();
  expect(await texto(arquivos, 'a')).toBe('novo');
  await arquivos.apagar('a');
  await arquivos.apagar('a');
  expect(await arquivos.listar()).toEqual([]);
});

test('a large file is read and written in parts, also after another one has taken its place', async () => {
  const arquivos = abrir();
  const parte = (letra: string) => bytes(letra.repeat(700_000));
  expect(await arquivos.abrir('a')).toBeUndefined();
  await arquivos.gravar('a', ['1', '2'].map(parte));
  // At 1,400,000 bytes the file is above the size that is loaded whole, so this reading keeps it
  // open. It therefore sees the third part appended later, and still reads the old file after
  // `gravar` has replaced it.
  const leitura = await arquivos.abrir('a');
  await arquivos.anexar('a', parte('3'));
  await arquivos.gravar('a', [parte('4')]);
  // From the last "1" up to the last "3": 2,100,000 − 699,999 = 1,400,001 bytes, which takes two
  // reads.
  const lidos = new TextDecoder().decode(leitura?.ler(699_999, 2_100_000));
  expect([lidos.length, lidos.slice(0, 2), lidos.at(-1)]).toEqual([1_400_001, '12', '3']);
  expect(await arquivos.tamanho('a')).toBe(700_000);

  // This file is too large to be copied. Instead of being cut, it gets zeros, which the next piece replaces.
  const grande = Array.from({ length: 25 }, () => parte('5'));
  // 25 × 700,000 = 17,500,000 bytes. The cut keeps 17,000,000, more than the 16,777,216 that may
  // be copied.
  await arquivos.gravar('a', grande);
  await arquivos.cortar('a', 17_000_000);
  await arquivos.anexar('a', bytes('fim'));
  const fim = new TextDecoder().decode((await arquivos.abrir('a'))?.ler(16_999_999, 17_000_005));
  expect(fim).toBe('5fim\0\0');
});

test.each([
  ['gravar', (arquivos: ArquivosDoTelefone) => arquivos.gravar('a', bytes('depois'))],
  ['cortar', (arquivos: ArquivosDoTelefone) => arquivos.cortar('a', 2)],
  ['renomear', (arquivos: ArquivosDoTelefone) => arquivos.renomear('b', 'a')],
])('killed at any step of %s, the app finds the old file or the new one', async (_, mudar) => {
  const achados = new Set<string | undefined>();
  // Allows one more step per round until the change succeeds. For `gravar` that takes six: create,
  // two half writes, rename aside, delete the old file, rename into place.
  for (let passos = 0, viveu = false; !viveu; passos++) {
    vida.passos = Number.POSITIVE_INFINITY;
    const preparo = abrir();
    await preparo.gravar('a', bytes('antes'));
    await preparo.gravar('b', bytes('depois'));
    vida.passos = passos;
    viveu = await mudar(abrir()).then(
      () => true,
      () => false,
    );
    vida.passos = Number.POSITIVE_INFINITY;
    // Recovery runs once per instance, at its first operation, so only a new one tidies up what
    // the killed one left.
    const reaberto = abrir();
    achados.add(await texto(reaberto, 'a'));
    expect(disco.readdirSync(pasta).filter((nome) => nome.includes('~'))).toEqual([]);
  }
  const novo = await texto(abrir(), 'a');
  expect(novo).not.toBe('antes');
  expect([...achados].sort()).toEqual(['antes', novo].sort());
});

test('what a full disk refused can’t be read later, and the next bytes take its place', async () => {
  const arquivos = abrir();
  await arquivos.anexar('a', bytes('antes'));
  // Of the 8 refused bytes 4 still fit, so the file grows to 9. No room is left for a shortened
  // copy, so `cortar` writes zeros from 5 to 9 and remembers 5 as the end.
  espaco.livre = 4;
  await expect(arquivos.anexar('a', bytes('recusado'))).rejects.toBeInstanceOf(SemEspacoException);
  await arquivos.cortar('a', 5);
  expect(await texto(abrir(), 'a')).toBe('antes\0\0\0\0');
  await arquivos.anexar('a', bytes('+'));
  await arquivos.anexar('a', bytes('1'));
  expect(await texto(abrir(), 'a')).toBe('antes+1\0\0');

  // With room again, the copy of 7 bytes succeeds and the remembered end is dropped, so "!" goes
  // to the real end.
  espaco.livre = 100;
  await arquivos.cortar('a', 7);
  await arquivos.anexar('a', bytes('!'));
  expect(await texto(arquivos, 'a')).toBe('antes+1!');
});

test('only one opener at a time gets a name, and no name leads out of the folder', async () => {
  const arquivos = abrir();
  const soltar = await arquivos.travar('a.lock');
  expect(await arquivos.travar('a.lock')).toBeUndefined();
  await soltar?.();
  expect(await arquivos.travar('a.lock')).toBeDefined();
  // This is the first holder's release, called again: it must not free the lock that the second
  // holder has now.
  await soltar?.();
  expect(await arquivos.travar('a.lock')).toBeUndefined();
  for (const nome of ['../a', 'b/../../a', '..', '']) {
    await expect(arquivos.gravar(nome, bytes('x'))).rejects.toThrow('inválido');
  }
});
