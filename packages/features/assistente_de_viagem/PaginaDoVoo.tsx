/*
 * Shows one flight's screen, whatever its content is, and takes care of loading, failure and a
 * flight that is gone. Opening the page sends an event to a bloc made for this order id, and the
 * order in its state is handed down to the inner component. That one looks the segment up and
 * passes the flight to the children function, so callers only ever draw a flight that was found.
 * Both failure views repeat the same query.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useAoAbrir, useBlocDaTela, useEstado } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { PedidoRepository } from '#/features/viagens/dados/PedidoRepository';
import { servicoDoPedidoPorId } from '#/features/viagens/dados/regrasDoPedido';
import { PedidoPorIdBloc } from '#/features/viagens/pedido/PedidoPorIdBloc';
import { usePedidoAtual } from '#/features/viagens/pedido/usePedidoAtual';
import type { Pedido } from '#/models/pedidos';
import { ServicoAereo } from '#/models/segmentos';
import { ESPACO_ENTRE_CARTOES, MARGEM_DOS_CARTOES } from '#/ui/componentes/Cartao';
import { TelaComTitulo } from '#/ui/componentes/TelaComTitulo';
import { FalhaAoCarregar, ListaEmEspera } from '#/ui/listas/situacoes';
import type { VooDaRota } from '#/ui/navegacao';

interface PaginaDoVooProps extends VooDaRota {
  readonly titulo: string;
  /** Draws the content for the present state of the flight. */
  readonly children: (voo: ServicoAereo) => ReactNode;
}

/** A screen about one flight, which is loaded by its ids. */
export function PaginaDoVoo({ titulo, idPedido, idSegmento, children }: PaginaDoVooProps) {
  const bloc = useBlocDaTela((ler) => new PedidoPorIdBloc(ler(PedidoRepository), idPedido));
  const [{ caso, pedido }, enviar] = useEstado(bloc);
  const consultar = () => enviar({ caso: 'ConsultarPedidoEvent' });
  useAoAbrir(consultar);
  // The order is tested before the failure case, so once there is an order, a later failed query
  // leaves the flight on screen. The failure view is for a query that failed with nothing to show.
  return (
    <TelaComTitulo titulo={titulo}>
      {pedido ? (
        <Voo pedido={pedido} idSegmento={idSegmento} aoRepetir={consultar}>
          {children}
        </Voo>
      ) : caso === 'FalhaAoConsultarPedido' ? (
        <FalhaAoCarregar texto={translate('falha_carregar_pedido')} aoRepetir={consultar} />
      ) : (
        <ListaEmEspera />
      )}
    </TelaComTitulo>
  );
}

interface VooProps extends Pick<PaginaDoVooProps, 'idSegmento' | 'children'> {
  readonly pedido: Pedido;
  readonly aoRepetir: () => void;
}

function Voo({ pedido, idSegmento, aoRepetir, children }: VooProps) {
  const voo = servicoDoPedidoPorId(usePedidoAtual(pedido), idSegmento);
  // Read before the early return below, since React needs the same hooks in the same order on each
  // render.
  const { bottom } = useSafeAreaInsets();
  // The order was booked anew meanwhile, and doesn't have this flight any more.
  if (!(voo instanceof ServicoAereo)) {
    // The instanceof test catches a missing segment as well as one that isn't a flight. Repeating
    // queries the whole order again, not just the segment.
    return <FalhaAoCarregar texto={translate('falha_carregar_pedido')} aoRepetir={aoRepetir} />;
  }
  return (
    <ScrollView contentContainerStyle={[estilos.cartoes, { paddingBottom: bottom + MARGEM_DOS_CARTOES }]}>
      {children(voo)}
    </ScrollView>
  );
}

const estilos = StyleSheet.create({
  cartoes: { gap: ESPACO_ENTRE_CARTOES, padding: MARGEM_DOS_CARTOES },
});
