import type { PedidoRepository } from '#/features/viagens/dados/PedidoRepository';
import { abrirDetalhesDoPedido } from '#/features/viagens/detalhes/abrirDetalhesDoPedido';
import { abrirPaginaDoPedido } from '#/features/viagens/detalhes/abrirPaginaDoPedido';
import type { ResultadoDaBuscaUniversal } from '#/models/busca';
import type { Usuario } from '#/models/usuarios';
import { abrirRota } from '#/ui/navegacao';

/** Plans open in the app, and so do the trips that the device has; others on the product's web pages. */
export async function abrirResultadoDaBusca(
  { idPedido, idPlano }: ResultadoDaBuscaUniversal,
  usuario: Usuario,
  pedidos: PedidoRepository,
): Promise<void> {
  if (idPedido !== undefined) {
    const pedido = (await pedidos.consultarTodos()).find(({ id }) => id === idPedido);
    if (pedido) abrirDetalhesDoPedido(pedido);
    else abrirPaginaDoPedido(idPedido, usuario);
  } else if (idPlano !== undefined) void abrirRota('/plano', { idPlano });
}
