import { useAoMudar, useDoEscopo } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { falhouAoSincronizar, TabelaDeEventosBloc } from '#/features/viagens/eventos/TabelaDeEventosBloc';
import { exibirSnackBar, exibirSnackBarFalha, exibirSnackBarSemInternet } from '#/ui/mensagens/mensagens';
import type { HomeEventosBloc } from './HomeEventosBloc';

/** Says how it went where the agenda alone doesn't show it. */
export function useMensagensDaHome(home: HomeEventosBloc): void {
  useAoMudar(home, ({ caso, falha }) => {
    if (caso === 'HomeEventosExcluido') exibirSnackBar(translate('mensagem_excluir_item_de_plano'));
    if (caso === 'HomeEventosFalhaAoExcluir' && falha) exibirSnackBarFalha(translate(falha));
  });
  useAoMudar(useDoEscopo(TabelaDeEventosBloc), (tabela) => {
    const { caso } = tabela;
    if (caso === 'FalhaAoCarregarMaisEventos') exibirSnackBarFalha(translate('falha_carregar_mais'));
    if (caso === 'TabelaDeEventosSemConexao') exibirSnackBarSemInternet();
    if (falhouAoSincronizar(tabela)) exibirSnackBarFalha(translate('falha_na_sincronizacao'));
  });
}
