/*
 * Times how long plans take to become records and expenses to go through toMap and fromMap, each
 * beside JSON.parse of the same reply.
 */
import { Despesa } from '#/models/despesas';
import { despesa, plano } from '#/models/exemplos';
import { Plano } from '#/models/planos';
import { compare, time } from './compare';

/**
 * Expense ids don't repeat across plans: plan 2 has 60 to 89.
 */
const reply = JSON.stringify(
  Array.from({ length: 1000 }, (_, id) => ({
    ...plano,
    id,
    despesas: Array.from({ length: 30 }, (_, i) => ({ ...despesa, id: id * 30 + i })),
  })),
);
/**
 * Parsed once, outside the timed work, so the conversions are measured without it.
 */
const json = JSON.parse(reply) as unknown[];
const parsing = time(() => JSON.parse(reply));
const besideParsing = (what: string, work: () => unknown): void =>
  compare(what, time(work), 'JSON.parse of the same reply', parsing);

besideParsing('A back-end reply of 1,000 full plans with 30 expenses each, into records', () =>
  json.map((item) => Plano.fromJson(item)),
);
const expenses = json.flatMap((item) => Plano.fromJson(item).despesas);
besideParsing('Their expenses into what the store keeps, and back', () =>
  expenses.map((expense) => Despesa.fromMap(expense.toMap())),
);
