/*
 * Compares the merged tables with the JSON files on disk, and the languages with each other, for
 * what the compiler can't see: duplicate keys, blank texts and differing placeholders.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { tabelas } from './tabelas';
import type { ChaveDeTraducao } from './traducoes';

const pasta = join(import.meta.dirname, '../assets/i18n');
const arquivos = readdirSync(pasta, { recursive: true, encoding: 'utf8' });
const chaves = Object.keys(tabelas['pt-br']) as ChaveDeTraducao[];

test.each(Object.entries(tabelas))('no two files in %s have the same key', (idioma, tabela) => {
  // The listing is recursive, so this matches the root file as well as those in the folders.
  const nosArquivos = arquivos
    .filter((arquivo) => arquivo.endsWith(`${idioma}.json`))
    .flatMap((arquivo) => Object.keys(JSON.parse(readFileSync(join(pasta, arquivo), 'utf8'))));
  // A key in two files is twice in this list but once in the table.
  expect(nosArquivos.sort()).toEqual(Object.keys(tabela).sort());
});

test('each text says something, with the same placeholders in all languages', () => {
  // Order and repetition don't count: "{1} de {0}" and "{0} {1} {0}" both give "{0},{1}".
  const lacunas = (texto: string) => [...new Set(texto.match(/\{\d+\}/g))].sort().join();
  const erradas = chaves.filter((chave) => {
    const textos = Object.values(tabelas).map((tabela) => tabela[chave]);
    return textos.some((texto) => !texto.trim()) || new Set(textos.map(lacunas)).size > 1;
  });
  expect(erradas).toEqual([]);
});
