import { translate } from '#/core/i18n/traducoes';
import { semPerfilAcesso, type Usuario } from '#/models/usuarios';
import { abrirRota } from '#/ui/navegacao';

/**
 * Opens an order's page in the web application that the user works with. That of the travel system may ask for a code.
 */
export function abrirPaginaDoPedido(id: number, usuario: Usuario): void {
  const noSistemaDeViagens = semPerfilAcesso(usuario);
  void abrirRota('/webview', {
    url: noSistemaDeViagens ? `empresa/Pedido.aspx?ID=${id}&backpage=0` : `expense.1/#/servico/${id}`,
    titulo: `${translate('servico')} ${id}`,
    usaQToken: noSistemaDeViagens,
  });
}
