import { translate } from '#/core/i18n/traducoes';
import { semPerfilAcesso, type Usuario } from '#/models/usuarios';
import { abrirRota } from '#/ui/navegacao';

/** An order in the web application that its person uses. */
export function abrirPaginaDoPedido(id: number, usuario: Usuario): void {
  const url = semPerfilAcesso(usuario)
    ? `empresa/Pedido.aspx?ID=${id}&backpage=0`
    : `expense.1/#/servico/${id}`;
  void abrirRota('/webview', { url, titulo: `${translate('servico')} ${id}` });
}
