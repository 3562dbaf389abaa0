import { abrirPedidoPorId } from '#/features/viagens/detalhes/abrirPedidoPorId';
import type { ResultadoDaBuscaUniversal } from '#/models/busca';
import { abrirRota } from '#/ui/navegacao';

/** What was found may not be on the device: both fetch it themselves. */
export function abrirResultadoDaBusca({ idPedido, idPlano }: ResultadoDaBuscaUniversal): void {
  if (idPedido !== undefined) abrirPedidoPorId(idPedido);
  else if (idPlano !== undefined) void abrirRota('/plano', { idPlano });
}
