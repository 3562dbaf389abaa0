import { abrirPedidoPorId } from '#/features/viagens/detalhes/abrirPedidoPorId';
import type { ResultadoDaBuscaUniversal } from '#/models/busca';
import { abrirRota } from '#/ui/navegacao';

/** Opens a result. Its screen fetches the record if the device doesn't have it. */
export function abrirResultadoDaBusca({ idPedido, idPlano }: ResultadoDaBuscaUniversal): void {
  if (idPedido !== undefined) abrirPedidoPorId(idPedido);
  else if (idPlano !== undefined) void abrirRota('/plano', { idPlano });
}
