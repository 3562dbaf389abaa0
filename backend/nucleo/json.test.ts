/*
 * Checks the JSON writer and reader against exact texts and values: how fractions, absent keys,
 * dates and addresses are written, what is dropped, and which message a misfit gives. The writing
 * tests share one mode, with both switches off, and change only what they need.
 */
import { expect, test } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { ErroDeForma, escreverJson, lerJson } from './json';

const normal = { wholeDoubles: false, nullForAbsent: false, endereco: 'http://localhost:1' };
/**
 * Leaves out the optional keys of a Pagamento, which the null test below then expects at the end.
 */
const pagamento = { id: 51, tipo: 'Reembolso', valor: 840, moeda: 'BRL', status: 'Pendente' };

test('real numbers keep their fraction, and absent keys are left out', () => {
  expect(escreverJson('Pagamento', pagamento, normal)).toBe(
    '{"id":51,"tipo":"Reembolso","valor":840.0,"moeda":"BRL","status":"Pendente"}',
  );
  // Only whole numbers get ".0"; 0.1 and 1e-7 aren't whole, so they stay as `JSON.stringify`
  // writes them.
  expect(escreverJson(['d'], [0, -23, 0.1, 1e-7], normal)).toBe('[0.0,-23.0,0.1,1e-7]');
});

test('tests can ask for whole numbers and for null', () => {
  const modo = { ...normal, wholeDoubles: true, nullForAbsent: true };
  expect(escreverJson('Pagamento', pagamento, modo)).toBe(
    '{"id":51,"tipo":"Reembolso","valor":840,"moeda":"BRL","status":"Pendente",' +
      '"referencia":null,"dataPagamento":null,"comprovante":null}',
  );
});

test('dates have no zone, addresses are whole, and a map has any keys', () => {
  const forma = { quando: 'dt', onde: 'url', notas: { '*': 'd' } } as const;
  const instante = DataHora.ler('2025-03-05T12:00:00Z') ?? DataHora.agora();
  const valor = { quando: instante, onde: '/imagem?', notas: { ana: 5 } };
  // Parsing turns the written 5.0 back into 5.
  expect(JSON.parse(escreverJson(forma, valor, normal))).toEqual({
    quando: instante.local.toJSON(),
    onde: 'http://localhost:1/imagem?',
    notas: { ana: 5 },
  });
});

test('only keys of the notation are sent', () => {
  const moeda = { codigo: 'BRL', nome: 'Real', senha: 'segredo' };
  expect(escreverJson('Moeda', moeda, normal)).toBe('{"codigo":"BRL","nome":"Real"}');
});

test('an incomplete record is never sent', () => {
  const semNome = { codigo: 'BRL' } as { codigo: string; nome: string };
  // The message starts with the path to the fault: item 0 of the list, then its key.
  expect(() => escreverJson(['Moeda'], [semNome], normal)).toThrow('[0].nome: esperava um texto');
  expect(() => escreverJson('i', 1.5, normal)).toThrow(ErroDeForma);
});

test('posted JSON is read with its types: null counts as absent, and unknown keys are ignored', () => {
  const json = { ...pagamento, dataPagamento: '2024-05-31 00:00:00.000', referencia: null, extra: 1 };
  // `referencia` and `extra` are gone, and the date text has become a `DataHora`.
  expect(lerJson('Pagamento', json)).toEqual({ ...pagamento, dataPagamento: DataHora.de(2024, 5, 31) });
  expect(() => lerJson('Pagamento', { ...json, valor: '840' })).toThrow('.valor: esperava um número');
});
