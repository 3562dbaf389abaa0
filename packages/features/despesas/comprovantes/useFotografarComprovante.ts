import { useDoEscopo } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { TipoDeItemDePlanoRepository } from '#/features/despesas/dados/TipoDeItemDePlanoRepository';
import { escolherTipoDeDespesa } from '#/features/despesas/tipos/escolherTipoDeDespesa';
import { TipoDeItemDePlanoBloc } from '#/features/despesas/tipos/TipoDeItemDePlanoBloc';
import { relatarFalha } from '#/platform/relatarFalha';
import { escolherImagem } from '#/ui/fotos/escolherImagem';
import { exibirSnackBarFalha } from '#/ui/mensagens/mensagens';
import { abrirImportacaoDeComprovante } from './abrirImportacaoDeComprovante';

/**
 * Gives a function that photographs a receipt and makes an expense of it. The first time, people have to choose the
 * type for all these expenses.
 */
export function useFotografarComprovante(): () => Promise<void> {
  const tipos = useDoEscopo(TipoDeItemDePlanoRepository);
  const busca = useDoEscopo(TipoDeItemDePlanoBloc);
  return async () => {
    if (!(await tipos.consultarTipoPadraoDeComprovante())) {
      const titulo = translate('falta_tipo_de_despesa_padrao_titulo');
      const tipo = await escolherTipoDeDespesa(busca, undefined, titulo);
      try {
        if (tipo) await tipos.salvarTipoPadraoDeComprovante(tipo);
      } catch (erro) {
        // Don't go on: the receipt would become an expense of another type.
        relatarFalha(erro);
        return exibirSnackBarFalha(translate('erro_atualilzar_tipo_despesa'));
      }
    }
    const imagem = await escolherImagem({ usarCameraFrontal: false });
    if (imagem) await abrirImportacaoDeComprovante(imagem);
  };
}
