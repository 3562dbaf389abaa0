import { DataHora } from '#/base/DataHora';
import type { Pedido, Reserva } from '#/models/pedidos';
import { ServicoAereo, type ServicoDoPedido } from '#/models/segmentos';

/** The city in the name of a place, such as "São Paulo, Guarulhos". */
export const primeiraParte = (lugar: string): string => lugar.split(',', 1)[0] ?? lugar;

/** The chosen booking, or the first one while none is chosen. */
export const reservaPrincipal = ({ reservaEscolhida, reservas }: Pedido): Reserva | undefined =>
  reservaEscolhida ?? reservas[0];

/** All bookings. The chosen one is last, so that its values prevail. */
export const todasAsReservas = ({ reservas, reservaEscolhida }: Pedido): readonly Reserva[] =>
  reservaEscolhida ? [...reservas, reservaEscolhida] : reservas;

/** The services of the chosen booking. As long as there is none, those that were requested. */
export const servicosDoPedido = ({
  reservaEscolhida,
  itensSolicitados,
}: Pedido): readonly ServicoDoPedido[] =>
  reservaEscolhida?.itens.length ? reservaEscolhida.itens : itensSolicitados;

/** The service with this id, such as the one that an event is about. */
export const servicoDoPedidoPorId = (pedido: Pedido, id: number): ServicoDoPedido | undefined =>
  servicosDoPedido(pedido).find((servico) => servico.id === id);

/** Sorts orders by the begin of the trip, the latest first. Those without a date come last. */
export function ultimasViagensPrimeiro(a: Pedido, b: Pedido): number {
  const [inicioDeA, inicioDeB] = [a, b].map((pedido) => servicosDoPedido(pedido)[0]?.dataInicio);
  if (inicioDeA && inicioDeB) return inicioDeB.comparar(inicioDeA);
  return Number(!inicioDeA) - Number(!inicioDeB);
}

/** Whether a service is still to come or under way. On the way west, a flight may land on the clock before it leaves. */
export const servicoNaoTerminou = (
  { dataInicio, dataFim = dataInicio }: ServicoDoPedido,
  agora = DataHora.agora(),
): boolean => agora.comparar(dataInicio) < 0 || agora.comparar(dataFim) < 0;

/** Whether a part of the trip is still to come: until then, the order may change. */
export const aindaNaoTerminou = (pedido: Pedido): boolean =>
  servicosDoPedido(pedido).some((servico) => servicoNaoTerminou(servico));

// Compares without regard to letter case, which the back-end doesn't keep to.
const ehUmDe = (status: string | undefined, ...esperados: readonly string[]): boolean =>
  status !== undefined && esperados.includes(status.toLowerCase());

/** Whether the trip won't take place: then nothing is left to do for it. */
export const foiCancelado = ({ status, reservaEscolhida }: Pedido): boolean =>
  ehUmDe(status, 'cancelado') || ehUmDe(reservaEscolhida?.status, 'cancelada');

/**
 * The status to show. A booking that was neither issued nor cancelled before its deadline has expired, even if its
 * order doesn't say so yet.
 */
export function statusDeExibicao(pedido: Pedido, agora = DataHora.agora()): string {
  const { prazo, prazoIgnorado } = reservaPrincipal(pedido) ?? {};
  const venceu = prazo !== undefined && !prazoIgnorado && agora.comparar(prazo) > 0;
  if (!venceu || ehUmDe(pedido.status, 'emitido')) return pedido.status;
  return foiCancelado(pedido) ? 'Cancelado' : 'Expirado';
}

/** Whether the traveller can request the order's approval, for the first time or again. */
export const podeSolicitarAutorizacao = (pedido: Pedido): boolean =>
  pedido.idPlano !== undefined &&
  ehUmDe(statusDeExibicao(pedido), 'reservado') &&
  ehUmDe(reservaPrincipal(pedido)?.status, 'ativa') &&
  ehUmDe(pedido.statusAutorizacao, 'pendente', 'preautorizado', 'notificado');

/** The flights of these orders, each once. If a flight is in the chosen booking, it is taken from there. */
export function servicosAereosDosPedidos(pedidos: readonly Pedido[]): readonly ServicoAereo[] {
  const voos = new Map<number, ServicoAereo>();
  for (const { itens } of pedidos.flatMap(todasAsReservas)) {
    for (const servico of itens) if (servico instanceof ServicoAereo) voos.set(servico.id, servico);
  }
  return [...voos.values()];
}
