import { translate } from '#/core/i18n/traducoes';
import type { Pedido } from '#/models/pedidos';
import type { ServicoDoPedido } from '#/models/segmentos';
import { exibirBottomSheet } from '#/ui/dialogos/exibirBottomSheet';
import { DetalhesDoPedido } from './DetalhesDoPedido';

/** All that people need of a trip on their way, also without a network; begins with this part of it. */
export const abrirDetalhesDoPedido = (pedido: Pedido, servico?: ServicoDoPedido): void =>
  void exibirBottomSheet(<DetalhesDoPedido pedido={pedido} servico={servico} />, {
    titulo: `${translate(pedido.tipoDeServico === 'Aereo' ? 'aereo' : 'servico')} #${pedido.id}`,
  });
