/*
 * Turns an event of the agenda into the card of one service of an order, and lets the kind of
 * service decide what surrounds it. A flight gets a ClimaCard above and its own actions below;
 * other services get the button that links the order to a plan. A tap opens the order's details
 * with this service.
 */
import { ClimaCard } from '#/features/assistente_de_viagem/clima/ClimaCard';
import { servicoDoPedidoPorId } from '#/features/viagens/dados/regrasDoPedido';
import { abrirDetalhesDoPedido } from '#/features/viagens/detalhes/abrirDetalhesDoPedido';
import type { CartaoProps } from '#/features/viagens/eventos/ObjetosDosEventos';
import { nomeDoServico } from '#/features/viagens/pedido/textosDoPedido';
import { AcoesDoServicoAereo } from '#/features/viagens/voo/AcoesDoServicoAereo';
import type { Pedido } from '#/models/pedidos';
import { ServicoAereo } from '#/models/segmentos';
import { PedidoCard } from './PedidoCard';
import { VincularAPlanoButton } from './VincularAPlanoButton';

/** The card for an event of the agenda: it shows the service that the event is about. */
export function PedidoCardDoEvento({ evento, objeto: pedido }: CartaoProps<Pedido>) {
  // The event's id is looked up among the services, not compared with the order's id.
  const servico = servicoDoPedidoPorId(pedido, evento.id);
  // An order that doesn't hold the service gives no card at all.
  if (!servico) return null;
  return (
    <PedidoCard
      pedido={pedido}
      servico={servico}
      aoTocar={() => abrirDetalhesDoPedido(pedido, servico)}
      cabecalho={servico instanceof ServicoAereo && <ClimaCard idPedido={pedido.id} voo={servico} />}
      rodape={
        servico instanceof ServicoAereo ? (
          <AcoesDoServicoAereo pedido={pedido} voo={servico} />
        ) : (
          <VincularAPlanoButton viagem={pedido} de={nomeDoServico(servico)} />
        )
      }
    />
  );
}
