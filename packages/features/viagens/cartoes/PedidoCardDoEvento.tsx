import { ClimaDoDestino } from '#/features/assistente_de_viagem/clima/ClimaDoDestino';
import { servicoDoPedidoPorId } from '#/features/viagens/dados/regrasDoPedido';
import { abrirDetalhesDoPedido } from '#/features/viagens/detalhes/abrirDetalhesDoPedido';
import type { CartaoProps } from '#/features/viagens/eventos/ObjetosDosEventos';
import { AcoesDoVoo } from '#/features/viagens/voo/AcoesDoVoo';
import type { Pedido } from '#/models/pedidos';
import { ServicoAereo } from '#/models/segmentos';
import { PedidoCard } from './PedidoCard';
import { VincularAPlanoButton } from './VincularAPlanoButton';

/** The part of a trip that an event of the agenda is about. */
export function PedidoCardDoEvento({ evento, objeto: pedido }: CartaoProps<Pedido>) {
  const servico = servicoDoPedidoPorId(pedido, evento.id);
  if (!servico) return null;
  return (
    <PedidoCard
      pedido={pedido}
      servico={servico}
      aoTocar={() => abrirDetalhesDoPedido(pedido, servico)}
      cabecalho={servico instanceof ServicoAereo && <ClimaDoDestino idPedido={pedido.id} voo={servico} />}
      rodape={
        servico instanceof ServicoAereo ? (
          <AcoesDoVoo pedido={pedido} voo={servico} />
        ) : (
          <VincularAPlanoButton viagem={pedido} />
        )
      }
    />
  );
}
