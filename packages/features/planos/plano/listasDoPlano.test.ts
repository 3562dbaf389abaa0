/*
 * Checks the lists and category sums that `listasDoPlano` derives from a plan. Both tests spread
 * the example objects, override the few fields that matter, and pass the result through
 * `Plano.fromJson`, so the plan is built from data as a real one would be. The first compares only
 * ids, the second the finished totals with their order.
 */
import { expect, test } from 'vitest';
import { despesa, itemDePlanejamento, plano, servico } from '#/models/exemplos';
import { Plano } from '#/models/planos';
import { listasDoPlano } from './listasDoPlano';

/**
 * The base amount stays at 1, so a sum that took it instead of the converted one would show at
 * once.
 */
const valor = (totalConvertido: number) => ({ valorBase: 1, totalConvertido });
const voo = { ...servico, id: 301, tipo: 'Aereo' };
const hotel = { ...servico, id: 302, tipo: 'Hotel' };

test('items of a travel service are listed only there, and once', () => {
  const { despesas, planejamentos, itensDeServico } = listasDoPlano(
    Plano.fromJson({
      ...plano,
      despesas: [
        { ...despesa, id: 1, servico: null },
        { ...despesa, id: 2, servico: voo },
      ],
      itensDePlanejamento: [
        { ...itemDePlanejamento, id: 3, servico: null },
        { ...itemDePlanejamento, id: 4, servico: voo },
        { ...itemDePlanejamento, id: 5, servico: hotel },
        { ...itemDePlanejamento, id: 6, servico: hotel },
      ],
    }),
  );
  const ids = (itens: readonly { readonly id: number }[]) => itens.map(({ id }) => id);
  // Expense 2 stands for the flight, so planned item 4 is dropped. No expense has the hotel: item
  // 5 enters, and item 6 with the equal service is then a duplicate.
  expect([ids(despesas), ids(planejamentos), ids(itensDeServico)]).toEqual([[1], [3], [2, 5]]);
});

test('expenses are added up with the auditor’s amounts by service or type, the largest sum first; refused ones don’t count', () => {
  // Same name but different ids: the two must stay separate categories.
  const taxi = { id: 32, nome: 'Táxi', categoria: 'Transporte' };
  const outroTaxi = { ...taxi, id: 33 };
  // Type 32 gets 10 + 25 = 35, as the checked 25 replaces 40 and the refused 900 is skipped. The
  // expense with neither service nor type has no converted amount and counts as 0 under the key
  // `servico `.
  const despesas = [
    { servico: null, tipo: taxi, valor: valor(10) },
    { servico: null, tipo: taxi, valor: valor(40), valorConferido: valor(25), status: 'Pago' },
    { servico: null, tipo: outroTaxi, valor: valor(20) },
    { servico: voo, valor: valor(500) },
    { servico: null, tipo: null, valor: { valorBase: 7 } },
    { servico: null, tipo: taxi, valor: valor(900), status: 'Negado' },
  ].map((cada) => ({ ...despesa, ...cada }));
  expect(listasDoPlano(Plano.fromJson({ ...plano, despesas })).despesasPorCategoria).toEqual([
    { chave: 'servico Aereo', nome: 'Aereo', icone: 'Aereo', total: 500 },
    { chave: '32', nome: 'Táxi', icone: 'Transporte', total: 35 },
    { chave: '33', nome: 'Táxi', icone: 'Transporte', total: 20 },
    { chave: 'servico ', nome: '', icone: '', total: 0 },
  ]);
});
