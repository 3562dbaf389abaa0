/*
 * Reads the example's payments and returns in two ways, on their own in a plan still to be paid
 * and inside a whole Plano, since only the latter gives them the expenses and planned items that
 * they settle. It also covers the special equality of payments without a date.
 */
import { expect, test } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { plano as json } from './exemplos';
import { Pagamento, PlanoPendenteParaPagamento } from './pagamentos';
import { Plano } from './planos';

const [reembolso, adiantamento] = json.pagamentos;

test('a plan to pay is read without what its payments settle, and needs both lists', () => {
  const { id, favorecido, pagamentos, devolucoes } = json;
  const pendente = PlanoPendenteParaPagamento.fromJson({ id, favorecido, pagamentos, devolucoes });
  expect(PlanoPendenteParaPagamento.fromMap(pendente.toMap())).toEqual(pendente);
  const { idPlano, despesas, planejamento } = pendente.pagamentos[0] as Pagamento;
  expect([idPlano, despesas, planejamento]).toEqual([undefined, undefined, undefined]);
  expect(() => PlanoPendenteParaPagamento.fromJson({ id, favorecido, pagamentos })).toThrow('devolucoes');
});

test('a payment equals another only once it has a date', () => {
  const semData = Pagamento.fromJson(reembolso);
  expect(semData.igualA(semData)).toBe(true);
  // The copy has the same values but is another object, and without a date only identity counts.
  expect(semData.igualA(semData.copyWith({}))).toBe(false);
  const pago = semData.copyWith({ dataPagamento: DataHora.de(2024, 5, 30) });
  expect(pago.igualA(pago.copyWith({}))).toBe(true);
});

test('payments and returns tell what they settle', () => {
  const outroItem = { ...json.itensDePlanejamento[0], id: 603, pagamento: reembolso };
  const naoPago = { ...json.itensDePlanejamento[0], id: 604, adiantamentoPago: false };
  const plano = Plano.fromJson({
    ...json,
    despesas: [json.despesas[0], { ...json.despesas[1], reembolsavel: false }],
    itensDePlanejamento: [...json.itensDePlanejamento, outroItem, naoPago],
    pagamentos: [reembolso, adiantamento, { ...adiantamento, tipo: 'Outro' }],
  });
  const ids = [...plano.pagamentos, ...plano.devolucoes].map((acerto) =>
    [...acerto.planejamentoDoPagamento, ...acerto.itensDoPagamento].map(({ id }) => id),
  );
  // The refund takes the advanced items 602 and 603 and the refundable expense 501. The advance
  // takes only 602, whose pagamento has its id 701. The type "Outro" settles nothing, and the
  // return takes the same as the refund. Item 604 was not advanced and expense 502 is not
  // refundable.
  expect(ids).toEqual([[602, 603, 501], [602], [], [602, 603, 501]]);
});
