import { translate } from '#/core/i18n/traducoes';
import type { ResultadoDaBuscaUniversal } from '#/models/busca';
import { semPerfilAcesso, type Usuario } from '#/models/usuarios';
import { abrirRota } from '#/ui/navegacao';

/** Plans open in the app, travel orders on the product's web pages. */
export function abrirResultadoDaBusca(
  { idPedido, idPlano }: ResultadoDaBuscaUniversal,
  usuario: Usuario,
): void {
  if (idPedido !== undefined) {
    const url = semPerfilAcesso(usuario)
      ? `empresa/Pedido.aspx?ID=${idPedido}&backpage=0`
      : `expense.1/#/servico/${idPedido}`;
    void abrirRota('/webview', { url, titulo: `${translate('servico')} ${idPedido}` });
  } else if (idPlano !== undefined) void abrirRota('/plano', { idPlano });
}
