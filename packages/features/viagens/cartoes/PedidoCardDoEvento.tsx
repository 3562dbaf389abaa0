import { memo } from 'react';
import { servicoDoPedidoPorId } from '#/features/viagens/dados/regrasDoPedido';
import { abrirDetalhesDoPedido } from '#/features/viagens/detalhes/abrirDetalhesDoPedido';
import type { CartaoProps } from '#/features/viagens/eventos/ObjetosDosEventos';
import type { Pedido } from '#/models/pedidos';
import { PedidoCard } from './PedidoCard';
import { VincularAPlanoButton } from './VincularAPlanoButton';

/** The part of a trip that an event of the agenda is about. It is drawn anew only when the order has changed. */
export const PedidoCardDoEvento = memo(function PedidoCardDoEvento({
  evento,
  objeto: pedido,
}: CartaoProps<Pedido>) {
  const servico = servicoDoPedidoPorId(pedido, evento.id);
  if (!servico) return null;
  return (
    <PedidoCard
      pedido={pedido}
      servico={servico}
      aoTocar={() => abrirDetalhesDoPedido(pedido, servico)}
      rodape={<VincularAPlanoButton pedido={pedido} />}
    />
  );
});
