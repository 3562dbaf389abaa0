import { useAoAbrir, useAoMudar, useDoEscopo } from '#/base/react';
import { abrirDetalhesDoPedido } from '#/features/viagens/detalhes/abrirDetalhesDoPedido';
import { abrirRota } from '#/ui/navegacao';
import { LembretesDeVooBloc } from './LembretesDeVooBloc';

/** Keeps the reminders true, and opens the trip of one that was tapped. */
export function LembretesDeVoo() {
  const lembretes = useDoEscopo(LembretesDeVooBloc);
  useAoMudar(lembretes, ({ caso, aberto }) => {
    if (caso !== 'LembreteAberto' || !aberto) return;
    const { pedido, servico, irParaAeroporto } = aberto;
    abrirDetalhesDoPedido(pedido, servico);
    if (irParaAeroporto) void abrirRota('/detalhes_trajeto', { idPedido: pedido.id });
  });
  useAoAbrir(() => lembretes.enviar({ caso: 'PlanejarLembretesEvent' }));
  return null;
}
