import type { DataHora } from '#/base/DataHora';
import { podeSolicitarAutorizacao, reservaPrincipal } from '#/features/viagens/dados/regrasDoPedido';
import type { Pedido } from '#/models/pedidos';
import type { Plano } from '#/models/planos';
import type { ServicoAereo } from '#/models/segmentos';

/** Whether people can check in. Airlines allow it from two days before the departure until shortly before boarding. */
export const checkInAberto = (
  { fezCheckIn, estaCancelado, dataInicio }: ServicoAereo,
  agora: DataHora,
): boolean =>
  !fezCheckIn &&
  !estaCancelado &&
  agora.comparar(dataInicio.mais({ horas: -48 })) > 0 &&
  agora.comparar(dataInicio.mais({ minutos: -70 })) <= 0;

export const vooEmAndamento = (
  { foiConcluido, estaAtivo, dataInicio, dataFim }: ServicoAereo,
  agora: DataHora,
): boolean =>
  !foiConcluido &&
  estaAtivo &&
  dataFim !== undefined &&
  agora.comparar(dataInicio) > 0 &&
  agora.comparar(dataFim) <= 0;

/** Whether to show that the approval is missing. Not if people have requested it again since the order was fetched. */
export const exibirAutorizacaoPendente = (pedido: Pedido): boolean =>
  podeSolicitarAutorizacao(pedido) && !reservaPrincipal(pedido)?.autorizacaoPendenteReenviada;

/** Whether the approval of an order was requested before. Its plan tells that. */
export function solicitacaoJaEnviada({ id }: Pedido, plano: Plano | undefined): boolean {
  const item = plano?.planejamento.find(({ servico }) => servico?.viagem?.id === id);
  return item !== undefined && item.status.toLowerCase() !== 'criado';
}
