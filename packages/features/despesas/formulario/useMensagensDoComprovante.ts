import { useAoMudar } from '#/base/react';
import { preencherParametros, translate } from '#/core/i18n/traducoes';
import {
  exibirSnackBarFalha,
  exibirSnackBarSemInternet,
  exibirSnackBarSucesso,
} from '#/ui/mensagens/mensagens';
import type { FormularioDespesaBloc } from './FormularioDespesaBloc';

/** A receipt is saved by itself, while people go on. */
export const useMensagensDoComprovante = (bloc: FormularioDespesaBloc): void =>
  useAoMudar(bloc, ({ caso }) => {
    const comprovante = [translate('comprovante')];
    if (caso === 'FormularioDespesaComprovanteEnviado') {
      exibirSnackBarSucesso(preencherParametros(translate('salvar_alteracoes_sucesso'), comprovante));
    }
    if (caso === 'FormularioDespesaFalhaAoEnviarComprovante') {
      exibirSnackBarFalha(preencherParametros(translate('falha_ao_salva_alteracoes'), comprovante));
    }
    if (caso === 'EnviarComprovanteSemConexao') exibirSnackBarSemInternet();
  });
