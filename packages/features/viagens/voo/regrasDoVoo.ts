import type { DataHora } from '#/base/DataHora';
import { podeSolicitarAutorizacao, reservaPrincipal } from '#/features/viagens/dados/regrasDoPedido';
import type { Pedido } from '#/models/pedidos';
import type { Plano } from '#/models/planos';
import type { ServicoAereo } from '#/models/segmentos';
import { jaPartiu, momentosDoVoo } from './momentosDoVoo';

const DOIS_DIAS = 2 * 86_400_000;

/** Whether people can check in. Airlines allow it from two days before the departure until shortly before boarding. */
export const checkInAberto = (voo: ServicoAereo, agora: DataHora): boolean =>
  !voo.fezCheckIn &&
  !voo.estaCancelado &&
  agora.comparar(voo.dataInicio.mais({ horas: -48 })) > 0 &&
  agora.comparar(voo.dataInicio.mais({ minutos: -70 })) <= 0 &&
  !jaPartiu(voo, agora);

export function vooEmAndamento(voo: ServicoAereo, agora: DataHora): boolean {
  const { foiConcluido, estaAtivo, dataInicio } = voo;
  // Days before and after, it isn't in the air, whatever the clocks show: so most flights needn't be looked up.
  if (foiConcluido || !estaAtivo || Math.abs(agora.comparar(dataInicio)) > DOIS_DIAS) return false;
  const momentos = momentosDoVoo(voo);
  return momentos !== undefined && agora.instante > momentos.saida && agora.instante <= momentos.chegada;
}

/** Whether to show that the approval is missing. Not if people have requested it again since the order was fetched. */
export const exibirAutorizacaoPendente = (pedido: Pedido): boolean =>
  podeSolicitarAutorizacao(pedido) && !reservaPrincipal(pedido)?.autorizacaoPendenteReenviada;

/** Whether the approval of an order was requested before. Its plan tells that. */
export function solicitacaoJaEnviada({ id }: Pedido, plano: Plano | undefined): boolean {
  const item = plano?.planejamento.find(({ servico }) => servico?.viagem?.id === id);
  return item !== undefined && item.status.toLowerCase() !== 'criado';
}
