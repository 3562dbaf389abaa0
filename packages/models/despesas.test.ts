/*
 * Exercises expenses and planned items in the three directions they travel: read from the
 * back-end, sent back to it, and kept in the device's store. Fields marked `json: false` survive
 * the store but are left out of what is sent, and several cases turn on that difference. The rest
 * pins down defaults, equality and the rule that tells an offline expense from a synchronised one.
 * The JSON comes from shared examples, which each case spreads and overrides.
 */
import { expect, test } from 'vitest';
import {
  ArquivoDeImagem,
  Despesa,
  ItemDePlanejamento,
  LocalDeDestino,
  LocalDeOrigem,
  RateioCentroDeCusto,
  RotaSugerida,
} from './despesas';
import { despesaPorKm, itemDePlanejamento, despesa as json } from './exemplos';

const despesa = Despesa.fromJson(json);

test('an expense goes back to the back-end with its 26 keys, without its service’s trip or its picture', () => {
  const { viagem, ...servico } = despesaPorKm.servico;
  // `nome` is read from inside `centroDeCusto`, so the share that goes out has it at its top level
  // too.
  const rateio = { ...json.centrosDeCusto[0], nome: 'Engenharia' };
  const enviada = Despesa.fromJson(despesaPorKm)
    .copyWith({ imagemComprovante: new Uint8Array(3) })
    .toJson();
  expect(enviada).toEqual({ ...despesaPorKm, servico, idOffline: 1716310000, centrosDeCusto: [rateio] });
  expect(Object.keys(enviada)).toHaveLength(26);
  // What was sent can be read again: `idOffline` leaves as a number, and its reader takes numbers
  // as well as digits.
  expect(Despesa.fromJson(enviada).idOffline).toBe(1716310000);
});

test('an offline expense keeps its picture in the store', () => {
  const file = new ArquivoDeImagem({ name: 'a.jpg', imagem: new Uint8Array([1, 2]) });
  const offline = despesa.copyWith({
    imagemComprovante: file.imagem,
    comprovante: despesa.comprovante?.copyWith({ file, idDespesaOffline: 0 }),
  });
  // Compared by content with `toEqual`, because `ArquivoDeImagem.igualA` holds for the same
  // instance alone and the picture read back is a new one.
  expect(Despesa.fromMap(offline.toMap())).toEqual(offline);
  expect(offline.comprovante?.toJson()).toEqual(json.comprovante);
});

// 0 must stay apart from undefined: with `id` 0, an `idOffline` of 0 marks an expense as offline
// and a missing one does not. The empty text is caught before parsing.
test.each([
  [undefined, undefined],
  [null, undefined],
  ['', undefined],
  [0, 0],
  ['0', 0],
  ['1716310000', 1716310000],
])('idOffline %j is read as %j', (idOffline, lido) => {
  expect(Despesa.fromJson({ ...json, idOffline }).idOffline).toBe(lido);
  expect(ItemDePlanejamento.fromJson({ ...itemDePlanejamento, idOffline }).idOffline).toBe(lido);
});

test('an idOffline that is no number is refused', () => {
  expect(() => Despesa.fromJson({ ...json, idOffline: 'abc' })).toThrow('idOffline');
});

test('what the back-end leaves out has its default', () => {
  const minima = { id: 1, nome: 'Táxi', valor: {}, data: '2024-05-21', status: 'Criado' };
  expect(Despesa.fromJson(minima)).toMatchObject({
    valor: { valorBase: 0 },
    moeda: undefined,
    planoInvalido: false,
    centrosDeCusto: [],
  });
  // `ItemDePlanejamento` overrides the shared `moeda` with a default of BRL, whereas the same JSON
  // leaves an expense without a currency.
  expect(ItemDePlanejamento.fromJson(minima).moeda).toBe('BRL');
  // The name is looked up only under `centroDeCusto`, so one beside it is ignored.
  expect(RateioCentroDeCusto.fromJson({ nome: 'Engenharia' })).toMatchObject({ nome: undefined, rateio: 1 });
  expect(RotaSugerida.fromJson({ id: 1, idPlano: 2, mapaEstatico: json.comprovante })).toMatchObject({
    comprovante: { id: 812 },
    distanciaKmSugerida: 0,
    duracaoSegundosSugerido: 0,
  });
});

test('an edited expense stays linked to its service, its advance and its checked amount', () => {
  const paga = Despesa.fromJson({ ...despesaPorKm, adiantamentoPago: true });
  const { servico, valorConferido, adiantamentoPago } = paga.copyWith({ nome: 'Visita' });
  expect([servico, valorConferido, adiantamentoPago]).toEqual([paga.servico, paga.valorConferido, true]);
});

test('what makes two records the same', () => {
  const item = ItemDePlanejamento.fromJson(itemDePlanejamento);
  expect(item.igualA(item.copyWith({ pagamento: undefined }))).toBe(true);
  const lugar = { endereco: 'Avenida do Porto, 900' };
  expect(new LocalDeOrigem(lugar).igualA(new LocalDeDestino(lugar))).toBe(false);
  const arquivo = { name: 'a.jpg', imagem: new Uint8Array(1) };
  // Even the same bytes under the same name make two different pictures.
  expect(new ArquivoDeImagem(arquivo).igualA(new ArquivoDeImagem(arquivo))).toBe(false);
});

// An `idOffline` counts only while `id` is 0, so id 5 with `idOffline` 3 is not offline. A type
// named "Despesa Offline" or a category "Offline" decides whatever the id.
test.each([
  [{ id: 0, idOffline: 0 }, true],
  [{ id: 0, idOffline: undefined }, false],
  [{ id: 5, idOffline: 3 }, false],
  [{ id: 5, tipo: { nome: 'Despesa Offline', categoria: 'Outros' } }, true],
  [{ id: 5, tipo: { nome: 'Almoço', categoria: 'Offline' } }, true],
])('an expense with %j: offline is %j', (mudanca, offline) => {
  const tipo = 'tipo' in mudanca ? { id: 1, ...mudanca.tipo } : json.tipo;
  expect(Despesa.fromJson({ ...json, ...mudanca, tipo }).ehDespesaOffline).toBe(offline);
});
