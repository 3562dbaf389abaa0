/*
 * Gathers one person's agenda from three sources in turn: plans, travel orders and taxi rides.
 * Each source is narrowed to what concerns the person and turned into entries through the evento
 * helper, and the joined list is sorted at the end. The list is built anew on each call, so it
 * follows the current state of the plans.
 */
import type { Dados } from '../nucleo/dados';
import type { Registro } from '../nucleo/formas';
import { corridas } from './corridas';
import { pedidos, segmentosDe } from './pedidos';
import type { Pessoa } from './pessoas';
import { esperaAutorizacaoDe, esperaConferenciaDe, participa } from './plano';
import { planos } from './planos';

/** The agenda of a person, the latest event first. It is made from plans, orders and rides. */
export function eventosDe(
  dados: Dados,
  { id: idUsuario }: Pessoa,
  ehConsultor: boolean,
): Registro<'Evento'>[] {
  const eventos: Registro<'Evento'>[] = [];
  const evento = (tipoEvento: string, idEvento: number, idPai: number, data: Registro<'Evento'>['data']) =>
    eventos.push({ tipoEvento, idEvento, idPai, data });

  for (const plano of dados.ler(planos).values()) {
    const { id, dataInicio, historicos } = plano;
    // A plan without history falls back to its start date.
    const ultimaMudanca = historicos.at(-1)?.data ?? dataInicio;
    if (esperaAutorizacaoDe(plano, idUsuario)) evento('EventoDeAutorizacao', id, id, ultimaMudanca);
    if (esperaConferenciaDe(plano, idUsuario)) evento('EventoDeConferencia', id, id, ultimaMudanca);
    // Approvers and auditors who aren't part of the plan get the two waiting events above, but not
    // its expenses, payments or refunds.
    if (!participa(plano, idUsuario)) continue;
    for (const despesa of plano.despesas) evento('EventoDeItemDePlano', despesa.id, id, despesa.data);
    for (const [tipo, acertos] of [
      ['EventoDePagamento', plano.pagamentos],
      ['EventoDeDevolucao', plano.devolucoes],
    ] as const) {
      for (const acerto of acertos) evento(tipo, acerto.id, id, acerto.dataPagamento ?? ultimaMudanca);
    }
  }

  for (const pedido of dados.ler(pedidos)) {
    const seu = ehConsultor
      ? pedido.consultor?.id === idUsuario
      : pedido.passageiros.some(({ id }) => id === idUsuario);
    if (!seu) continue;
    // Without a booking, segmentosDe yields the requested segments, so those show as
    // EventoDeReserva.
    const tipo = pedido.reservas.length ? 'EventoDeServico' : 'EventoDeReserva';
    for (const segmento of segmentosDe(pedido)) evento(tipo, segmento.id, pedido.id, segmento.dataInicio);
  }

  for (const corrida of dados.ler(corridas)) {
    if (corrida.idUsuario === idUsuario) evento('EventoDeCorridaDeTaxi', corrida.id, 0, corrida.inicio.data);
  }
  return eventos.sort((a, b) => b.data.comparar(a.data));
}
