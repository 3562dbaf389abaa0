/*
 * Declares small records with `modelo` and sends them through JSON, the store's map, copies,
 * comparison and logs. The tests share one valid `json`, and many spread a change over it, so that
 * a failure can only come from the changed key. The last tests read lists with `lerOPossivel`,
 * which reports broken items instead of failing the whole.
 */
import { describe, expect, test } from 'vitest';
import { DataHora } from './DataHora';
import { enumeracao } from './enumeracao';
import { iguais } from './igualdade';
import {
  type Classe,
  comPadrao,
  dataHora,
  dentroDe,
  enumerado,
  inteiro,
  lerOPossivel,
  lista,
  logico,
  mapa,
  modelo,
  opcional,
  quantosVieram,
  real,
  registro,
  texto,
} from './modelo';

const Status = enumeracao('Status', 'aberto', 'fechado');

/**
 * Nothing is required here: an empty object gives `base` 0 and no `total`.
 */
class Valor extends modelo('Valor', { base: comPadrao(real(), 0), total: opcional(real()) }) {}

/**
 * `Item` and `Servico` hold each other, so each names the other inside a function that runs later,
 * once both classes exist. The written return type spares TypeScript from inferring the two from
 * one another.
 */
class Item extends modelo(
  'Item',
  {
    id: inteiro(),
    valor: registro(() => Valor),
    servico: opcional(registro((): Classe<Servico> => Servico)),
    senhaDoCofre: opcional(texto()),
    nota: opcional(texto({ nada: 'null' })),
    idPlano: opcional(inteiro({ nada: 0 })),
  },
  { tipo: 7 },
) {}

class Servico extends modelo('Servico', { id: inteiro(), item: opcional(registro(() => Item)) }) {}

/**
 * Has a field for each way to differ from plain reading: `titulo` and `inicio` have other keys in
 * JSON, `cidade` lies inside `local`, and `ultimo` is taken from the `itens` already read, so it
 * needs them declared before it.
 */
class Plano extends modelo('Plano', {
  id: inteiro(),
  titulo: texto({ json: 'nome' }),
  status: enumerado(Status),
  inicio: dataHora({ json: 'dataInicio' }),
  fim: opcional(dataHora()),
  criacao: comPadrao(dataHora(), DataHora.de(2022)),
  itens: comPadrao(
    lista(() => Item),
    [],
  ),
  marcas: comPadrao(lista(texto()), []),
  extras: opcional(mapa()),
  cidade: opcional(texto({ lerDe: dentroDe('local', 'cidade') })),
  ultimo: opcional(registro(() => Item, { lerDe: (_, { itens }) => (itens as readonly Item[]).at(-1) })),
  violadas: inteiro({ comparado: false, jsonSaida: false }),
  visto: comPadrao(logico({ json: false }), false),
}) {
  /**
   * Computed at each access and no field of the record. An item without a total counts as 0; here
   * 10 + 0.5 gives 10.5.
   */
  get total(): number {
    return this.itens.reduce((soma, item) => soma + (item.valor.total ?? 0), 0);
  }
}

const json = {
  id: 7,
  nome: 'Recife',
  status: 'fechado',
  dataInicio: '2024-03-05T21:30:00.000',
  itens: [
    { id: 1, valor: { total: 10 }, servico: { id: 3 } },
    { id: 2, valor: { base: 1.5, total: 0.5 } },
  ],
  local: { cidade: 'Olinda' },
  violadas: 2,
};

describe('a record', () => {
  const plano = Plano.fromJson(json);

  test('is read from JSON with its own keys, defaults and derived values', () => {
    expect(plano).toBeInstanceOf(Plano);
    expect(plano.titulo).toBe('Recife');
    expect(plano.cidade).toBe('Olinda');
    expect(plano.itens[0]?.servico?.id).toBe(3);
    // The very same object, not an equal one: the item isn't read a second time.
    expect(plano.ultimo).toBe(plano.itens[1]);
    expect(plano.itens[0]?.valor.base).toBe(0);
    expect(plano.marcas).toEqual([]);
    expect(plano.total).toBe(10.5);
  });

  test('goes to the back-end and to the store and comes back equal', () => {
    expect(plano.toJson()).toMatchObject({
      nome: 'Recife',
      status: 'fechado',
      fim: null,
      dataInicio: json.dataInicio,
    });
    expect(plano.toJson()).not.toHaveProperty('violadas');
    expect(plano.toJson()).not.toHaveProperty('visto');
    const guardado = plano.toMap();
    // The map goes by field names and keeps an enum member by its place, `fechado` being 1, where
    // JSON has `nome` and the member's name.
    expect(guardado).toMatchObject({ titulo: 'Recife', status: 1, fim: null });
    expect(guardado['itens']).toEqual(plano.itens);
    expect(Plano.fromMap(guardado).igualA(plano)).toBe(true);
  });

  test('equals by value, by type and without the fields that take no part', () => {
    expect(iguais(plano, Plano.fromJson({ ...json, violadas: 99 }))).toBe(true);
    expect(iguais(plano, Plano.fromJson({ ...json, itens: [...json.itens].reverse() }))).toBe(false);
    expect(iguais(new Servico({ id: 1 }), new Item({ id: 1, valor: new Valor({}) }))).toBe(false);
    // Six bytes make one word of four and two left over, so changing each in turn reaches both
    // loops of the comparison. `subarray(1)` starts at an offset that no `Int32Array` could be
    // laid over, which is why the bytes are copied first.
    const foto = Uint8Array.of(1, 2, 3, 4, 5, 6);
    expect(iguais(foto.subarray(1), foto.slice(1))).toBe(true);
    for (const i of foto.keys()) expect(iguais(foto, foto.with(i, 9))).toBe(false);
  });

  test('is copied with changes, also to nothing', () => {
    // A key given as undefined empties the field; `id`, which isn't given, stays 7.
    const copia = plano.copyWith({ titulo: 'Natal', cidade: undefined });
    expect([copia.titulo, copia.cidade, copia.id]).toEqual(['Natal', undefined, 7]);
    expect(copia).toBeInstanceOf(Plano);
    expect(plano.titulo).toBe('Recife');
  });

  test('tells logs which one it is, and nothing that it holds', () => {
    const item = new Item({ id: 1, valor: new Valor({}), senhaDoCofre: 'abc', nota: 'xyz', idPlano: 7 });
    expect(String(item)).toBe('Item(id: 1, idPlano: 7)');
  });
});

test.each([
  ['null where something optional belongs', { fim: null, itens: null, extras: null, local: null }],
  ['the text "null" for an optional date or object', { fim: 'null', extras: 'null' }],
  ['an empty object for an optional record', { itens: [{ id: 1, valor: {}, servico: {} }] }],
  ['a whole number for an amount', { itens: [{ id: 1, valor: { base: 0, total: 3 } }] }],
])('%s is fine', (_, mudanca) => {
  expect(() => Plano.fromJson({ ...json, ...mudanca })).not.toThrow();
});

// Each row replaces whole top-level keys of `json`. The path counts items from 0 and uses the
// field's name, not the JSON key: `titulo` for `nome`, `cidade` without `local`. A wrong enum name
// brings the message of `enumPorNome`, which wants the exact letter case.
test.each([
  [{ id: 7.5 }, 'id: esperava um número inteiro, veio number'],
  [{ nome: undefined }, 'titulo: esperava um texto, veio nada'],
  [{ dataInicio: '5 de março' }, 'inicio: esperava uma data, veio string'],
  [
    { itens: [json.itens[0], { id: 1, valor: { total: '10' } }] },
    'itens.1.valor.total: esperava um número, veio string',
  ],
  [{ itens: {} }, 'itens: esperava uma lista, veio object'],
  [{ itens: [{ id: 1, valor: {}, servico: 'Taxi' }] }, 'itens.0.servico: esperava um objeto, veio string'],
  [{ local: { cidade: 7 } }, 'cidade: esperava um texto, veio number'],
  [{ status: 'Aberto' }, 'Aberto não é um Status'],
])('%j fails the whole record and says where', (mudanca, mensagem) => {
  expect(() => Plano.fromJson({ ...json, ...mudanca })).toThrow(mensagem);
});

// Only `nota` and `idPlano` declare such a value with `nada`; the same "null" and 0 stay as they
// are in the other fields.
test('"null" and 0 are none only where a back-end writes them so', () => {
  const json = { id: 0, valor: { total: 0 }, senhaDoCofre: 'null', nota: 'null', idPlano: 0 };
  const { id, valor, senhaDoCofre, nota, idPlano } = Item.fromJson(json);
  expect([id, valor.total, senhaDoCofre, nota, idPlano]).toEqual([0, 0, 'null', undefined, undefined]);
});

test('the year 1 is no date, unless another would take its place', () => {
  const anoUm = '0001-01-01T00:00:00';
  const plano = Plano.fromJson({ ...json, dataInicio: anoUm, fim: anoUm, criacao: anoUm });
  // `fim` may be empty, so it becomes nothing. `inicio` is required, and `criacao` would otherwise
  // turn into its default of 2022, so both keep the year 1.
  expect([plano.inicio.ano, plano.fim, plano.criacao.ano]).toEqual([1, undefined, 1]);
  expect(Plano.fromMap({ ...plano.toMap(), fim: plano.inicio }).fim).toBeUndefined();
});

test('a list that is null is empty', () => {
  expect(lista(texto()).deJson(null)).toEqual([]);
});

test('what can’t be read is left out of the innermost list, where somebody is told', () => {
  const omitidos: string[] = [];
  const ler = (itens: unknown) =>
    lerOPossivel(
      () => lista(() => Plano).deJson(itens),
      (erro) => omitidos.push(String(erro)),
    );
  const [bom, semValor] = [json.itens[0], { id: 3 }];
  // The first plan loses two items and stays with item 1, the second has no title and goes
  // entirely, and the third keeps both items.
  const planos = ler([{ ...json, itens: [semValor, bom, 'x'] }, { id: 8 }, json]);
  expect(planos.map(({ itens }) => itens.map(({ id }) => id))).toEqual([[1], [1, 2]]);
  // Counts what arrived, not what could be read: three plans though two are left, three items
  // though one is left.
  expect([quantosVieram(planos), quantosVieram(planos[0]?.itens ?? [])]).toEqual([3, 3]);
  // Each path starts at the list that dropped the item, so `0.valor` doesn't say which plan it was
  // in.
  expect(omitidos).toEqual([
    'LeituraException: 0.valor: esperava um objeto, veio nada',
    'LeituraException: 2: esperava um objeto, veio string',
    'LeituraException: 1.titulo: esperava um texto, veio nada',
  ]);
  // An indivisible list fails as a whole even inside `lerOPossivel`; an ordinary one does so only
  // outside it.
  const inteira = lista(() => Item, { indivisivel: true });
  expect(() =>
    lerOPossivel(
      () => inteira.deJson([bom, semValor]),
      () => {},
    ),
  ).toThrow('1.valor');
  expect(() => lista(() => Item).deJson([bom, semValor])).toThrow('1.valor');
});

test('dates keep their wall clock', () => {
  expect(Plano.fromJson(json).inicio.igualA(DataHora.de(2024, 3, 5, 21, 30))).toBe(true);
});
