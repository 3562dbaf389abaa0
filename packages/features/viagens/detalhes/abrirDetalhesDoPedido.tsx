import { translate } from '#/core/i18n/traducoes';
import type { Pedido } from '#/models/pedidos';
import type { ServicoDoPedido } from '#/models/segmentos';
import { exibirBottomSheetGlobal } from '#/ui/dialogos/exibirBottomSheetGlobal';
import { DetalhesDaViagemPage } from './DetalhesDaViagemPage';

/** All that people need of a trip on their way, also without a network; begins with this part of it. */
export const abrirDetalhesDoPedido = (pedido: Pedido, servico?: ServicoDoPedido): void =>
  void exibirBottomSheetGlobal(<DetalhesDaViagemPage pedido={pedido} servico={servico} />, {
    titulo: `${translate(pedido.tipoDeServico === 'Aereo' ? 'aereo' : 'servico')} #${pedido.id}`,
  });
