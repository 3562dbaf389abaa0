import { DataHora } from '#/base/DataHora';
import type { Pedido, Reserva } from '#/models/pedidos';
import { ServicoAereo, type ServicoDoPedido } from '#/models/segmentos';

/** The chosen booking, or the first one while none is chosen. */
export const reservaPrincipal = ({ reservaEscolhida, reservas }: Pedido): Reserva | undefined =>
  reservaEscolhida ?? reservas[0];

/** The chosen one last: what it says counts. */
export const todasAsReservas = ({ reservas, reservaEscolhida }: Pedido): readonly Reserva[] =>
  reservaEscolhida ? [...reservas, reservaEscolhida] : reservas;

/** What the person travels with: as booked, or as asked for while nothing is chosen. */
export const servicosDoPedido = ({
  reservaEscolhida,
  itensSolicitados,
}: Pedido): readonly ServicoDoPedido[] =>
  reservaEscolhida?.itens.length ? reservaEscolhida.itens : itensSolicitados;

/** The part of a trip that an event is about. */
export const servicoDoPedidoPorId = (pedido: Pedido, id: number): ServicoDoPedido | undefined =>
  servicosDoPedido(pedido).find((servico) => servico.id === id);

/** By when trips begin; orders that say nothing of it come last. */
export function ultimasViagensPrimeiro(a: Pedido, b: Pedido): number {
  const [inicioDeA, inicioDeB] = [a, b].map((pedido) => servicosDoPedido(pedido)[0]?.dataInicio);
  if (inicioDeA && inicioDeB) return inicioDeB.comparar(inicioDeA);
  return Number(!inicioDeA) - Number(!inicioDeB);
}

/** As long as a trip lies ahead, its order may still change. */
export const aindaNaoTerminou = (pedido: Pedido): boolean =>
  servicosDoPedido(pedido).some(
    ({ dataInicio, dataFim = dataInicio }) => DataHora.agora().comparar(dataFim) < 0,
  );

// The back-end writes its status words in any letter case.
const ehUmDe = (status: string | undefined, ...esperados: readonly string[]): boolean =>
  status !== undefined && esperados.includes(status.toLowerCase());

/** A booking that nobody issued until its deadline is lost, whatever its order still says. */
export function statusDeExibicao(pedido: Pedido, agora = DataHora.agora()): string {
  const { prazo, prazoIgnorado } = reservaPrincipal(pedido) ?? {};
  const venceu = prazo !== undefined && !prazoIgnorado && agora.comparar(prazo) > 0;
  return venceu && !ehUmDe(pedido.status, 'emitido') ? 'Expirado' : pedido.status;
}

/** The traveller may ask for its approval, or ask again. */
export const podeSolicitarAutorizacao = (pedido: Pedido): boolean =>
  pedido.idPlano !== undefined &&
  ehUmDe(statusDeExibicao(pedido), 'reservado') &&
  ehUmDe(reservaPrincipal(pedido)?.status, 'ativa') &&
  ehUmDe(pedido.statusAutorizacao, 'pendente', 'preautorizado', 'notificado');

/** Each flight of these orders once, as it is in the chosen booking if it is there. */
export function servicosAereosDosPedidos(pedidos: readonly Pedido[]): readonly ServicoAereo[] {
  const voos = new Map<number, ServicoAereo>();
  for (const { itens } of pedidos.flatMap(todasAsReservas)) {
    for (const servico of itens) if (servico instanceof ServicoAereo) voos.set(servico.id, servico);
  }
  return [...voos.values()];
}
