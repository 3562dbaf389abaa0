import { useEffect, useState } from 'react';
import { useDoEscopo } from '#/base/react';
import { PedidoRepository } from '#/features/viagens/dados/PedidoRepository';
import type { Pedido } from '#/models/pedidos';

/** An order as it is by now: people change it, and find it changed, while they look at it. */
export function usePedidoAtual(aberto: Pedido): Pedido {
  const { pedidoAtualizado } = useDoEscopo(PedidoRepository);
  const [atual, mudar] = useState(aberto);
  useEffect(() => {
    const assinatura = pedidoAtualizado.subscribe((pedido) => {
      if (pedido.id === aberto.id) mudar(pedido);
    });
    return () => assinatura.unsubscribe();
  }, [pedidoAtualizado, aberto.id]);
  return atual;
}
