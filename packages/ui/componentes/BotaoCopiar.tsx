import { translate } from '#/core/i18n/traducoes';
import { areaDeTransferencia } from '#/platform/areaDeTransferencia';
import { exibirSnackBarFalha, exibirSnackBarSucesso } from '#/ui/mensagens/mensagens';
import { BotaoDeIcone } from './BotaoDeIcone';
import { icone } from './icone';

/** Puts a text on the clipboard and says so. */
export const BotaoCopiar = ({ texto }: { readonly texto: string }) => (
  <BotaoDeIcone
    icon={icone('content-copy')}
    size={16}
    // Room for a thumb, of which it takes little from the text beside it.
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
