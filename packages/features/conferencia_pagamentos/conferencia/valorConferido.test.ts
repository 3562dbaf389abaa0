/*
 * Checks that the text an auditor starts with and the amount made from typed text fit together,
 * for items counted in units and in money. Each row runs through both functions: first the initial
 * text, then that text unchanged, then another one.
 */
import { expect, test } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { Despesa, ItemDePlanejamento, type ItemDePlano, ValorConvertido } from '#/models/despesas';
import { TipoDeItemDePlano } from '#/models/politicas';
import { comoConferido, textoAConferir } from './valorConferido';

const dados = { id: 1, nome: 'Item', data: DataHora.de(2030, 5, 6), status: 'Conferencia', moeda: 'USD' };
const valor = (valorBase: number, total: number, totalConvertido = total) =>
  new ValorConvertido({ valorBase, total, totalConvertido });
/**
 * The defaults fit a price of 1.5: 120 × 1.5 = 180, and 900 / 180 gives a rate of 5. Typing 100,00
 * thus leads to 150 and 750.
 */
const rodados = (valorUnitario?: number, unidade?: string, km = 120) =>
  new Despesa({
    ...dados,
    tipo: new TipoDeItemDePlano({ id: 1, nome: 'Km', categoria: 'Km', valorUnitario }),
    unidade,
    valor: valor(km, 180, 900),
  });

// Each row has a name, the item, its initial text, and the typed text with the expected
// `valorBase`, `total` and `totalConvertido`. In the row with `cambio`, the rate from the old
// amounts, 1.79 / 0.33, would give about 5424.24 instead of 5432.1.
test.each<[string, ItemDePlano, string, readonly [string, number, number, number]]>([
  ['kilometres', rodados(1.5, 'km'), '120,00', ['100,00', 100, 150, 750]],
  ['a recorded drive', rodados(1.5, 'km', 0.8257503468223), '0,826', ['100,00', 100, 150, 750]],
  ['pieces, if each has a price, even without a unit', rodados(1.5), '120,00', ['100,00', 100, 150, 750]],
  ['money, if the price of a kilometre is 0', rodados(0, 'km'), '180,00', ['90,00', 90, 90, 450]],
  ['money', new Despesa({ ...dados, valor: valor(48, 48, 240) }), '48,00', ['40,10', 40.1, 40.1, 200.5]],
  [
    'money with an exchange rate',
    new Despesa({ ...dados, cambio: 5.4321, valor: valor(0.33, 0.33, 1.79) }),
    '0,33',
    ['1.000,00', 1000, 1000, 5432.1],
  ],
  ['money of 0', new ItemDePlanejamento({ ...dados, valor: valor(0, 0) }), '0,00', ['5,00', 5, 5, 5]],
])('an auditor sees and types an amount as %s', (_, item, texto, [digitado, ...esperados]) => {
  expect(textoAConferir(item)).toBe(texto);
  // `toBe` asks for the same object. An untouched field must not turn 0.8257503468223 into the
  // rounded 0.826.
  expect(comoConferido(item, texto)).toBe(item);
  const conferido = comoConferido(item, digitado).valor;
  expect([conferido.valorBase, conferido.total, conferido.totalConvertido]).toEqual(esperados);
});
