import { DataHora } from '#/base/DataHora';
import type { Pedido, Reserva } from '#/models/pedidos';
import type { ServicoDoPedido } from '#/models/segmentos';

/** The chosen booking, or the first one while none is chosen. */
export const reservaPrincipal = ({ reservaEscolhida, reservas }: Pedido): Reserva | undefined =>
  reservaEscolhida ?? reservas[0];

/** What the person travels with: as booked, or as asked for while nothing is chosen. */
const servicosDoPedido = ({ reservaEscolhida, itensSolicitados }: Pedido): readonly ServicoDoPedido[] =>
  reservaEscolhida?.itens.length ? reservaEscolhida.itens : itensSolicitados;

/** A booking that nobody issued until its deadline is lost, whatever its order still says. */
export function statusDeExibicao(pedido: Pedido): string {
  const { prazo, prazoIgnorado } = reservaPrincipal(pedido) ?? {};
  const venceu = prazo !== undefined && !prazoIgnorado && DataHora.agora().comparar(prazo) > 0;
  return venceu && pedido.status.toLowerCase() !== 'emitido' ? 'Expirado' : pedido.status;
}

/** The part of a trip that an event is about. */
export const servicoDoPedidoPorId = (pedido: Pedido, id: number): ServicoDoPedido | undefined =>
  servicosDoPedido(pedido).find((servico) => servico.id === id);

/** As long as a trip lies ahead, its order may still change. */
export const aindaNaoTerminou = (pedido: Pedido): boolean =>
  servicosDoPedido(pedido).some(
    ({ dataInicio, dataFim = dataInicio }) => DataHora.agora().comparar(dataFim) < 0,
  );
