/*
 * Checks the two questions that decide whether a plan can be sent from the app: whether a planned
 * item's trip is booked, and whether the company requires data that the plan lacks. Small builders
 * make the JSON of a plan, and Plano.fromJson turns it into the real model, so the model's own
 * getters take part in each result.
 */
import { expect, test } from 'vitest';
import { Plano } from '#/models/planos';
import { faltaDadoObrigatorio, temReservaValida } from './prontidaoDoPlano';

const pessoa = { id: 7, nome: 'Ana' };
const item = { id: 1, nome: 'Item', valor: { valorBase: 10 }, data: '2027-01-01T00:00:00', status: 'Criado' };

/**
 * The changes are spread last and so replace the defaults. Company parameters have their own
 * argument because they sit inside the company.
 */
const plano = (mudancas: object, parametros: object = {}) =>
  Plano.fromJson({
    id: 1,
    nome: 'Plano',
    favorecido: pessoa,
    solicitante: pessoa,
    totalDeDespesas: 0,
    totalPlanejado: 0,
    moeda: 'BRL',
    dataInicio: item.data,
    dataFim: item.data,
    status: 'Aberto',
    quantidadePoliticasCumpridas: 0,
    quantidadePoliticasVioladas: 0,
    empresa: { id: 41, nome: 'Empresa', parametros },
    tipo: { id: 1, nome: 'Viagem' },
    ...mudancas,
  });

/**
 * Without a booking, reservaEscolhida stays undefined, which is the case of a trip for which
 * nothing was chosen.
 */
const servico = (viagem: object, reserva?: object) => ({
  id: 5,
  tipo: 'Viagem',
  excluido: false,
  viagem: { id: 50, ...viagem, reservaEscolhida: reserva && { indice: 0, codReserva: 'AB12', ...reserva } },
});

// An expired booking passes for a hotel, but for a car just with prazoIgnorado. A cancelled one
// fails even if the trip is issued. The last two rows return true before the plan's services are
// looked at.
test.each([
  [servico({ tipoServico: 'Hotel', status: 'Reservado' }, { status: 'expirada' }), true],
  [servico({ tipoServico: 'Carro', status: 'Reservado' }, { status: 'expirada' }), false],
  [servico({ tipoServico: 'Carro', status: 'Reservado' }, { status: 'expirada', prazoIgnorado: true }), true],
  [servico({ tipoServico: 'Carro', status: 'Emitido' }, { status: 'ativa', codReserva: '-1' }), false],
  [servico({ tipoServico: 'Aereo', status: 'Reservado' }, { status: 'Ativa', codReserva: '' }), true],
  [servico({ tipoServico: 'Hotel', status: 'Emitido' }, { status: 'CANCELADA' }), false],
  [servico({ tipoServico: 'Hotel', status: 'Pendente' }, { status: 'ativa' }), false],
  [servico({ tipoServico: 'Hotel', status: 'Emitido' }), false],
  [{ id: 5, tipo: 'Taxi' }, true],
  [undefined, true],
])('a planned item can be sent once its trip is booked: %j', (linha, esperado) => {
  // The service goes into the item and into the plan, because temReservaValida looks for the
  // booking among the plan's services and then matches it to the item.
  const com = plano({
    itensDePlanejamento: [{ ...item, servico: linha }],
    servicos: linha ? [linha] : [],
  });
  const [planejado] = com.planejamento;
  // If parsing lost the item, the value would be undefined, which equals neither true nor false,
  // so the test would fail.
  expect(planejado && temReservaValida(com, planejado)).toBe(esperado);
});

test('if the plan has a taxi, none of its items waits for a booking', () => {
  // This hotel has no chosen booking and would fail alone; the taxi in the plan's services is what
  // makes the result true.
  const hotel = servico({ tipoServico: 'Hotel', status: 'Pendente' });
  const com = plano({
    itensDePlanejamento: [{ ...item, servico: hotel }],
    servicos: [hotel, { id: 6, tipo: 'Taxi' }],
  });
  const [planejado] = com.planejamento;
  expect(planejado && temReservaValida(com, planejado)).toBe(true);
});

/**
 * Both 1 and 'True' count as switched on, whereas the text '1' in the table below doesn't.
 */
const projeto = { usaProjeto: 1, projetoObrigatorio: 'True' };
/**
 * Without a mode, neither the plan's nor the expenses' cost centres are checked, just those of
 * planned trips.
 */
const centro = (modoDeUsoCentroDeCusto?: string) => ({
  usaCentroDeCusto: true,
  centroDeCustoObrigatorio: true,
  modoDeUsoCentroDeCusto,
});
const centrosDeCusto = [{ id: 3, rateio: 1 }];
/** A plan with a trip that has a booking in this state. */
const comViagem = (viagem: object, status: string) => ({
  itensDePlanejamento: [{ ...item, servico: servico(viagem, { status }) }],
});
/**
 * An issued trip needs a cost centre even when its booking has expired; one that is merely
 * reserved needs it while the booking is active.
 */
const emitida = { tipoServico: 'Aereo', status: 'Emitido' };
const reservada = { ...emitida, status: 'Reservado' };
const hotel = { ...reservada, tipoServico: 'Hotel' };

test.each([
  ['a project is missing', {}, projeto, true],
  ['the project is there', { projeto: { nome: 'Obra' } }, projeto, false],
  ['a project may be missing', {}, { usaProjeto: true, projetoObrigatorio: '1' }, false],
  ['the plan is charged to nobody', { despesas: [{ ...item, centrosDeCusto }] }, centro('Plano'), true],
  ['each expense is charged', { despesas: [{ ...item, centrosDeCusto }] }, centro('despesa'), false],
  ['an expense is charged to nobody', { centrosDeCusto, despesas: [item] }, centro('despesa'), true],
  ['an issued trip is charged to nobody', comViagem(emitida, 'expirada'), centro(), true],
  ['a booked trip is charged to nobody', comViagem(reservada, 'ativa'), centro(), true],
  [
    'a hotel is charged to nobody, and its deadline doesn’t count',
    comViagem(hotel, 'expirada'),
    centro(),
    true,
  ],
  ['a trip isn’t booked any more', comViagem(reservada, 'expirada'), centro(), false],
  ['a trip is charged', comViagem({ ...emitida, centrosDeCusto }, 'ativa'), centro(), false],
  ['nothing has to be charged', { despesas: [item] }, {}, false],
])('whether data are missing that the company requires: %s', (_, mudancas, parametros, esperado) => {
  // The empty list leaves the company's extra fields out of these cases.
  expect(faltaDadoObrigatorio(plano(mudancas, parametros), [])).toBe(esperado);
});

test('a field that the company requires must be in the plan', () => {
  // The required field is read from a parsed plan to get a real CampoExtra. The match is by id 182
  // alone, so the second plan passes without marking the field as required.
  const [campo] = plano({ camposExtras: [{ id: 182, nome: 'Frente', obrigatorio: true }] }).camposExtras;
  const campos = campo ? [campo] : [];
  expect(faltaDadoObrigatorio(plano({}), campos)).toBe(true);
  expect(faltaDadoObrigatorio(plano({ camposExtras: [{ id: 182, nome: 'Frente' }] }), campos)).toBe(false);
});
