import { abrirPaginaDoPedido } from '#/features/viagens/detalhes/abrirPaginaDoPedido';
import type { ResultadoDaBuscaUniversal } from '#/models/busca';
import type { Usuario } from '#/models/usuarios';
import { abrirRota } from '#/ui/navegacao';

/** Plans open in the app, travel orders on the product's web pages. */
export function abrirResultadoDaBusca(
  { idPedido, idPlano }: ResultadoDaBuscaUniversal,
  usuario: Usuario,
): void {
  if (idPedido !== undefined) abrirPaginaDoPedido(idPedido, usuario);
  else if (idPlano !== undefined) void abrirRota('/plano', { idPlano });
}
