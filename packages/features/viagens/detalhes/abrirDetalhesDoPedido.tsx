import { translate } from '#/core/i18n/traducoes';
import type { Pedido } from '#/models/pedidos';
import type { ServicoDoPedido } from '#/models/segmentos';
import { exibirBottomSheetGlobal } from '#/ui/dialogos/exibirBottomSheetGlobal';
import { DetalhesDaViagemPage } from './DetalhesDaViagemPage';

/** Opens the details of a trip, which also work offline. `servico` is the service to show first. */
export const abrirDetalhesDoPedido = (pedido: Pedido, servico?: ServicoDoPedido): void =>
  void exibirBottomSheetGlobal(<DetalhesDaViagemPage pedido={pedido} servico={servico} />, {
    titulo: `${translate(pedido.tipoDeServico === 'Aereo' ? 'aereo' : 'servico')} #${pedido.id}`,
  });
