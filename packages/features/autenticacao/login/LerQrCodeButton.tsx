/*
 * Offers a login by QR code: a tap asks for the camera, reads a code and sends the part after its
 * question mark to the LoginBloc as an event. What becomes of the login shows in the bloc's state,
 * not here.
 */
import { StyleSheet } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import { permissoes } from '#/platform/permissoes';
import { Botao } from '#/ui/componentes/Botao';
import { icone } from '#/ui/componentes/icone';
import { lerQrCode } from '#/ui/componentes/lerQrCode';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { exibirSnackBarFalha } from '#/ui/mensagens/mensagens';
import { exibirDialogoPermissao } from '#/ui/permissoes/exibirDialogoPermissao';
import type { LoginBloc } from './LoginBloc';

export const LerQrCodeButton = ({ enviar }: { readonly enviar: LoginBloc['enviar'] }) => (
  <Botao
    icon={QR_CODE}
    labelStyle={estilos.texto}
    maxFontSizeMultiplier={1.5}
    onPress={() => void entrarPorQrCode(enviar)}
  >
    {translate('ler_qr_code')}
  </Botao>
);

const QR_CODE = ({ color }: { readonly color: string }) => icone('qr-code-scanner')({ size: 22, color });

const estilos = StyleSheet.create({ texto: { ...estilosDeTexto.bodyLarge, ...fonte(700) } });

async function entrarPorQrCode(enviar: LoginBloc['enviar']): Promise<void> {
  if (!(await permissoes.solicitarPermissao('camera'))) return void exibirDialogoPermissao(['camera']);
  const texto = await lerQrCode(translate('dialogo_ajuda_login_qr_code'));
  // No text means that nothing was read, which ends the attempt without a message.
  if (texto === undefined) return;
  const codigo = texto.split('?')[1];
  if (codigo) enviar({ caso: 'LoginPorQrCodeEvent', codigo });
  else exibirSnackBarFalha(translate('falha_inesperada'));
}
