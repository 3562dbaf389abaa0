/*
 * Turns the states of two blocs into messages for people on the home screen. The bloc passed in
 * reports deletions; the one from the scope reports on syncing the agenda and on loading more
 * events.
 */
import { useDoEscopo } from '#/base/react';
import {
  TabelaDeEventosBloc,
  type TabelaDeEventosState,
} from '#/features/viagens/eventos/TabelaDeEventosBloc';
import { avisoDaLista, useMensagens } from '#/ui/mensagens/mensagens';
import { telaEstaLivre } from '#/ui/sobreposicoes/sobreposicoes';
import { ehComprovante, type HomeEventosBloc } from './HomeEventosBloc';

/**
 * Both kinds of failed sync use this, so they read the same to people.
 */
const falhaAoSincronizar = ({ eventos }: TabelaDeEventosState) =>
  avisoDaLista(eventos, 'falha', 'falha_na_sincronizacao');

export function useMensagensDaHome(home: HomeEventosBloc): void {
  useMensagens(home, {
    // Only the last key decides the text: of three deleted events, the third one counts. If there
    // are no keys, the text for a plan's item is used.
    HomeEventosExcluido: ({ excluidos }) => [
      'sucesso',
      [...excluidos.keys()].slice(-1).some(ehComprovante)
        ? 'sucesso_excluir_foto_de_comprovante'
        : 'mensagem_excluir_item_de_plano',
    ],
    // Over the agenda may lie another expense: there, the message that names it stays.
    HomeEventosFalhaAoExcluir: ({ falha, recusa = '' }) =>
      falha && telaEstaLivre() ? ['falha', falha, recusa] : undefined,
  });
  useMensagens(
    useDoEscopo(TabelaDeEventosBloc),
    {
      TabelaDeEventosSemConexao: ({ eventos }) => avisoDaLista(eventos, 'aviso', 'aplicativo_sem_conexao'),
      FalhaAoSincronizarTabelaDeEventos: falhaAoSincronizar,
      FalhaAoSincronizarDadosDeViagem: falhaAoSincronizar,
      DadosDeViagemSincronizados: null,
    },
    { FalhaAoCarregarMaisEventos: ['falha', 'falha_carregar_mais'], MaisEventosCarregados: null },
  );
}
