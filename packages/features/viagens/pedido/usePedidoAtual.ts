import { useState } from 'react';
import { useDoEscopo, useOuvir } from '#/base/react';
import { PedidoRepository } from '#/features/viagens/dados/PedidoRepository';
import type { Pedido } from '#/models/pedidos';

/** The present state of an order that is open on the screen. It may change meanwhile, by people or by the airline. */
export function usePedidoAtual(aberto: Pedido): Pedido {
  const { pedidosStream } = useDoEscopo(PedidoRepository);
  const [atual, mudar] = useState(aberto);
  useOuvir(pedidosStream.ouvir, ({ itens }) => {
    const pedido = itens.find(({ id }) => id === aberto.id);
    if (pedido) mudar(pedido);
  });
  return atual;
}
