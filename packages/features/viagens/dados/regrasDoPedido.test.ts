/*
 * Checks the rules that derive from an order what the app shows and allows: which booking and
 * services count, the displayed status, whether approval may be asked for, whether the trip is
 * over, and the sorting. Small builders make valid orders, and each case overrides only the values
 * it is about.
 */
import { expect, test } from 'vitest';
import { DataHora } from '#/base/DataHora';
import { Pedido, Reserva, SolicitanteDoPedido } from '#/models/pedidos';
import { ServicoDeHotel } from '#/models/segmentos';
import {
  aindaNaoTerminou,
  podeSolicitarAutorizacao,
  reservaPrincipal,
  servicosDoPedido,
  statusDeExibicao,
  ultimasViagensPrimeiro,
} from './regrasDoPedido';

/**
 * Deadlines and trips lie a whole day from this moment, so the time that the tests take can't
 * change a result.
 */
const agora = DataHora.agora();
const ontem = agora.mais({ dias: -1 });
const amanha = agora.mais({ dias: 1 });

const hotel = (id: number, dataInicio = agora) => new ServicoDeHotel({ id, codOrigem: 'REC', dataInicio });
const reserva = (dados: Partial<Reserva> = {}) =>
  new Reserva({
    ...{ indice: 0, codigoSistemaDeReserva: 'HOTEL', total: 1, cambio: 1, status: 'ATIVA', itens: [] },
    ...dados,
  });
/**
 * The given values are spread last and replace the defaults, even with undefined.
 */
const pedido = (dados: Partial<Pedido> = {}) =>
  new Pedido({
    ...{ id: 1, tipoDeServico: 'Hotel', formaDePagtoCliente: 'x', status: 'Reservado', passageiros: [] },
    solicitante: new SolicitanteDoPedido({ idUsuario: 7, nome: 'Ana' }),
    ...{ reservas: [], itensSolicitados: [], ...dados },
  });

test('as long as no booking is chosen, the requested services count', () => {
  const [pedida, reservada] = [hotel(1), hotel(2)];
  const comReserva = reserva({ itens: [reservada] });
  const semEscolha = pedido({ itensSolicitados: [pedida], reservas: [comReserva, reserva()] });
  // The main booking and the services follow different rules: without a choice, the first booking
  // is the main one, but the services are still the requested ones.
  expect([reservaPrincipal(semEscolha), ...servicosDoPedido(semEscolha)]).toEqual([comReserva, pedida]);
  expect(servicosDoPedido(semEscolha.copyWith({ reservaEscolhida: comReserva }))).toEqual([reservada]);
  // A chosen booking without items falls back to the requested services too.
  expect(servicosDoPedido(semEscolha.copyWith({ reservaEscolhida: reserva() }))).toEqual([pedida]);
});

test.each([
  ['Reservado', { prazo: ontem }, 'Expirado'],
  ['Reservado', { prazo: amanha }, 'Reservado'],
  ['Reservado', { prazo: ontem, prazoIgnorado: true }, 'Reservado'],
  ['Reservado', {}, 'Reservado'],
  ['EMITIDO', { prazo: ontem }, 'EMITIDO'],
  ['Cancelado', { prazo: ontem }, 'Cancelado'],
])('an order that is %s, with %o, shows as %s', (status, prazo, esperado) => {
  // Only a reserved order expires, and only if its deadline has passed and isn't ignored.
  expect(statusDeExibicao(pedido({ status, reservas: [reserva(prazo)] }))).toBe(esperado);
});

/**
 * This order meets all conditions. Each further row breaks a single one, so a wrong result points
 * to its rule.
 */
const emPlano = { idPlano: 134, reservas: [reserva()], statusAutorizacao: 'PreAutorizado' };
test.each([
  ['pre-approved', emPlano, true],
  ['approved', { ...emPlano, statusAutorizacao: 'Autorizado' }, false],
  ['of an unknown approval', { ...emPlano, statusAutorizacao: undefined }, false],
  ['without a plan', { ...emPlano, idPlano: undefined }, false],
  ['with a cancelled booking', { ...emPlano, reservas: [reserva({ status: 'cancelada' })] }, false],
  ['past its deadline', { ...emPlano, reservas: [reserva({ prazo: ontem })] }, false],
])('whether an approval may be asked for an order that is %s', (_, dados, pode) => {
  expect(podeSolicitarAutorizacao(pedido(dados))).toBe(pode);
});

test.each([
  ['is under way', ontem, amanha, true],
  ['lands on the clock before it leaves', amanha, ontem, true],
  ['has no end, and has begun', ontem, undefined, false],
  ['is over', ontem, ontem, false],
])('whether a trip may still change that %s', (_, dataInicio, dataFim, pode) => {
  // A start or an end in the future is enough. Local times may put an arrival before its
  // departure, so the end alone can't decide.
  const servico = hotel(1, dataInicio).copyWith({ dataFim });
  expect(aindaNaoTerminou(pedido({ itensSolicitados: [servico] }))).toBe(pode);
});

test('the latest trips come first, and orders without a date last', () => {
  const em = (id: number, dataInicio?: DataHora) =>
    pedido({ id, itensSolicitados: dataInicio ? [hotel(id, dataInicio)] : [] });
  // Tomorrow's order 2 comes before yesterday's 4. Orders 1 and 3 have no date and keep their
  // given order, as the sort is stable.
  const emOrdem = [em(1), em(2, amanha), em(3), em(4, ontem)].sort(ultimasViagensPrimeiro);
  expect(emOrdem.map(({ id }) => id)).toEqual([2, 4, 1, 3]);
});
