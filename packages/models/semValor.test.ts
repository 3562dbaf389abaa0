/*
 * Checks that a zero or an empty text which only stands for "nothing" is read as undefined. Each
 * row gives a title, a class, its JSON and the field that must come out undefined, and one shared
 * body reads them all. Rows built on a fixture override just the field in question.
 */
import { expect, test } from 'vitest';
import { registro } from '#/base/modelo';
import { Aeroporto } from './assistencia';
import { ResultadoDaBuscaUniversal } from './busca';
import { Despesa } from './despesas';
import { despesa, politicaDoPlano } from './exemplos';
import { ParametroDoLicenciado } from './licenciado';
import { PoliticaDoPlano, TipoDeItemDePlano } from './politicas';
import { ServicoDoPlano } from './servicosDoPlano';

/**
 * Three rows share this search result, each looking at another of its zero ids.
 */
const achado = { idRegistro: 9, tipo: '', tipoServico: '', idPlano: 0, idPedido: 0, idDespesa: 0 };

/** What people would see if nothing were taken for a value. */
test.each([
  ['expense of 0,00', TipoDeItemDePlano, { ...despesa.tipo, valorUnitario: 0 }, 'valorUnitario'],
  ['expense in a currency without a name', Despesa, { ...despesa, moeda: '' }, 'moeda'],
  ['expense in plan #0', Despesa, { ...despesa, idPlano: 0 }, 'idPlano'],
  ['search that leads to plan #0', ResultadoDaBuscaUniversal, achado, 'idPlano'],
  ['search that leads to trip #0', ResultadoDaBuscaUniversal, achado, 'idPedido'],
  ['plan taken for an expense', ResultadoDaBuscaUniversal, achado, 'idDespesa'],
  [
    'policy violated by plan #0',
    PoliticaDoPlano,
    { ...politicaDoPlano, planoReferencia: 0 },
    'planoReferencia',
  ],
  ['plan cancelled with its order', ServicoDoPlano, { id: 1, idViagem: 0, idPedido: 900 }, 'idViagem'],
  ['setting for company 0 alone', ParametroDoLicenciado, { id: 1, chave: 'a', idEmpresa: 0 }, 'idEmpresa'],
  ['airport in the Atlantic', Aeroporto, { latitude: 0, longitude: 0 }, 'latitude'],
])('no %s', (_, classe, json, campo) => {
  // The explicit `undefined` matters: without a second argument the check would accept whatever
  // value the field has.
  expect(registro<object>(() => classe).deJson(json)).toHaveProperty(campo, undefined);
});
