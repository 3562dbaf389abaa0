import { translate } from '#/core/i18n/traducoes';
import { areaDeTransferencia } from '#/platform/areaDeTransferencia';
import { exibirSnackBarFalha, exibirSnackBarSucesso } from '#/ui/mensagens/mensagens';
import { BotaoDeIcone } from './BotaoDeIcone';
import { icone } from './icone';

/** A button that copies a text to the clipboard, and says so. */
export const BotaoCopiar = ({ texto }: { readonly texto: string }) => (
  <BotaoDeIcone
    icon={icone('content-copy')}
    size={16}
    // Lets the button's touch area overlap the space around it, so that it takes little room from the text.
    style={{ margin: -6 }}
    accessibilityLabel={`${translate('copiar')} ${texto}`}
    onPress={() =>
      areaDeTransferencia.copiar(texto).then(
        () => exibirSnackBarSucesso(translate('copiado_para_area_transferencia')),
        () => exibirSnackBarFalha(translate('falha_inesperada')),
      )
    }
  />
);
