/*
 * Follows the form's bloc and turns three of its states into snack bars: receipt saved, failed, or
 * not sent for want of a connection. Other states pass without a message.
 */
import { useAoMudar } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import {
  exibirSnackBarFalha,
  exibirSnackBarSemInternet,
  exibirSnackBarSucesso,
} from '#/ui/mensagens/mensagens';
import type { FormularioDespesaBloc } from './FormularioDespesaBloc';

/** Shows a message when the receipt is saved, since people do something else meanwhile. */
export const useMensagensDoComprovante = (bloc: FormularioDespesaBloc): void =>
  useAoMudar(bloc, ({ caso, motivo = 'falha_salvar_comprovante' }) => {
    if (caso === 'FormularioDespesaComprovanteEnviado') {
      exibirSnackBarSucesso(translate('comprovante_salvo'));
    }
    // A failure without a motivo shows the text of 'falha_salvar_comprovante'.
    if (caso === 'FormularioDespesaFalhaAoEnviarComprovante') {
      exibirSnackBarFalha(translate(motivo));
    }
    if (caso === 'EnviarComprovanteSemConexao') exibirSnackBarSemInternet();
  });
