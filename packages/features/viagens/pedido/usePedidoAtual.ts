import { useEffect, useState } from 'react';
import { useDoEscopo } from '#/base/react';
import { PedidoRepository } from '#/features/viagens/dados/PedidoRepository';
import type { Pedido } from '#/models/pedidos';

/** An order as it is by now: people change it, and airlines move its flights, while they look at it. */
export function usePedidoAtual(aberto: Pedido): Pedido {
  const { pedidosStream } = useDoEscopo(PedidoRepository);
  const [atual, mudar] = useState(aberto);
  useEffect(
    () =>
      pedidosStream.ouvir(({ itens }) => {
        const pedido = itens.find(({ id }) => id === aberto.id);
        if (pedido) mudar(pedido);
      }),
    [pedidosStream, aberto.id],
  );
  return atual;
}
