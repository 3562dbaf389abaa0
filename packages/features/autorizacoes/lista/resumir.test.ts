/*
 * Checks how the waiting items of several plans are added up for each currency, and which search
 * texts find a plan. Both tests copy one example plan whose expenses and planned items have been
 * emptied, so the totals come only from what each test puts in.
 */
import { expect, test } from 'vitest';
import { criarFiltro } from '#/base/contemTexto';
import { Despesa, ItemDePlanejamento, ValorConvertido } from '#/models/despesas';
import { plano as exemplo } from '#/models/exemplos';
import { Plano } from '#/models/planos';
import { resumir } from './resumir';
import { textoDoPlano } from './textoDoPlano';

const modelo = Plano.fromJson(exemplo).copyWith({ despesas: [], planejamento: [] });
const item = { id: 1, nome: 'Táxi', data: modelo.inicio };
const despesa = (valor: Partial<ValorConvertido>, status = 'Autorizacao') =>
  new Despesa({ ...item, status, valor: new ValorConvertido(valor) });

test('only items that wait are counted, and summed up in each plan’s currency', async () => {
  const planejado = new ItemDePlanejamento({
    ...item,
    status: 'Autorizacao',
    valor: new ValorConvertido({ total: 100 }),
  });
  const planos = [
    // 48 dollars are 44 euros. The 120 kilometres have no price yet.
    modelo.copyWith({
      moeda: 'EUR',
      despesas: [despesa({ total: 48, totalConvertido: 44 }), despesa({ valorBase: 120 })],
    }),
    modelo.copyWith({
      moeda: 'BRL',
      despesas: [despesa({ total: 10 }), despesa({ total: 5 }, 'Criado')],
      planejamento: [planejado],
    }),
  ];
  // EUR is 44 + 0 and BRL is 10 + 100; the 5 has the status Criado and is left out. Both plans
  // keep the favorecido of the model, so the set of ids holds one.
  expect(await resumir(planos)).toEqual({
    saldos: [
      ['EUR', 44],
      ['BRL', 110],
    ],
    favorecidos: 1,
    itens: 4,
  });
});

test.each([
  ['taxi', 1],
  [String(modelo.id), 1],
  [modelo.favorecido.nome.toLowerCase(), 1],
  ['', 1],
  ['submarino', 0],
])('searching the plans for %o finds %i', (busca, quantos) => {
  const planos = [modelo.copyWith({ despesas: [despesa({ total: 10 })] })];
  expect(criarFiltro(textoDoPlano)(planos, busca)).toHaveLength(quantos);
});
