import { useDoEscopo } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { TipoDeItemDePlanoRepository } from '#/features/despesas/dados/TipoDeItemDePlanoRepository';
import { escolherTipoDeDespesa } from '#/features/despesas/tipos/escolherTipoDeDespesa';
import { TipoDeItemDePlanoBloc } from '#/features/despesas/tipos/TipoDeItemDePlanoBloc';
import { relatarFalha } from '#/platform/relatarFalha';
import { exibirSnackBarFalha } from '#/ui/mensagens/mensagens';

/**
 * Gives a function to call before a receipt is sent: if there is no type yet for the expenses that receipts become,
 * people choose it. Gives false if that can't be stored: the receipt would become an expense of another type.
 */
export function useTipoDosComprovantes(): () => Promise<boolean> {
  const tipos = useDoEscopo(TipoDeItemDePlanoRepository);
  const busca = useDoEscopo(TipoDeItemDePlanoBloc);
  return async () => {
    if (await tipos.consultarTipoPadraoDeComprovante()) return true;
    const tipo = await escolherTipoDeDespesa(
      busca,
      undefined,
      translate('falta_tipo_de_despesa_padrao_titulo'),
    );
    try {
      if (tipo) await tipos.salvarTipoPadraoDeComprovante(tipo);
      return true;
    } catch (erro) {
      relatarFalha(erro);
      exibirSnackBarFalha(translate('erro_atualilzar_tipo_despesa'));
      return false;
    }
  };
}
