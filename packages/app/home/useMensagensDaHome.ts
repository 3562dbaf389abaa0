import { useDoEscopo } from '#/base/react';
import {
  TabelaDeEventosBloc,
  type TabelaDeEventosState,
} from '#/features/viagens/eventos/TabelaDeEventosBloc';
import { useMensagens } from '#/ui/mensagens/mensagens';
import { ehComprovante, type HomeEventosBloc } from './HomeEventosBloc';

/** The message on a failure. An empty agenda shows failures in its place, and needs none. */
const falhaAoSincronizar = ({ eventos }: TabelaDeEventosState) =>
  eventos.length > 0 ? (['falha', 'falha_na_sincronizacao'] as const) : undefined;

export function useMensagensDaHome(home: HomeEventosBloc): void {
  useMensagens(home, {
    HomeEventosExcluido: ({ excluidos }) => [
      'sucesso',
      [...excluidos.keys()].slice(-1).some(ehComprovante)
        ? 'sucesso_excluir_foto_de_comprovante'
        : 'mensagem_excluir_item_de_plano',
    ],
    HomeEventosFalhaAoExcluir: ({ falha }) => falha && ['falha', falha],
  });
  useMensagens(
    useDoEscopo(TabelaDeEventosBloc),
    {
      TabelaDeEventosSemConexao: ({ eventos }) =>
        eventos.length > 0 ? ['aviso', 'aplicativo_sem_conexao'] : undefined,
      FalhaAoSincronizarTabelaDeEventos: falhaAoSincronizar,
      FalhaAoSincronizarDadosDeViagem: falhaAoSincronizar,
      DadosDeViagemSincronizados: null,
    },
    { FalhaAoCarregarMaisEventos: ['falha', 'falha_carregar_mais'], MaisEventosCarregados: null },
  );
}
