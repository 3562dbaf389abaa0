import { useDoEscopo } from '#/base/react';
import { TabelaDeEventosBloc } from '#/features/viagens/eventos/TabelaDeEventosBloc';
import { useMensagens } from '#/ui/mensagens/mensagens';
import type { HomeEventosBloc } from './HomeEventosBloc';

export function useMensagensDaHome(home: HomeEventosBloc): void {
  useMensagens(home, {
    HomeEventosExcluido: ['sucesso', 'mensagem_excluir_item_de_plano'],
    HomeEventosFalhaAoExcluir: ({ falha }) => falha && ['falha', falha],
  });
  useMensagens(useDoEscopo(TabelaDeEventosBloc), {
    FalhaAoCarregarMaisEventos: ['falha', 'falha_carregar_mais'],
    TabelaDeEventosSemConexao: ['aviso', 'usuario_sem_internet'],
    FalhaAoSincronizarTabelaDeEventos: ['falha', 'falha_na_sincronizacao'],
    FalhaAoSincronizarDadosDeViagem: ['falha', 'falha_na_sincronizacao'],
  });
}
