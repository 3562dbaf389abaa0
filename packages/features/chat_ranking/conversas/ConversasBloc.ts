/*
 * Connects the paged list to ConversaRepository: it reads the stored list, synchronizes on request
 * and follows the repository's publications.
 */
import { ListaBloc } from '#/core/paginacao/ListaBloc';
import { listaDoUsuario } from '#/features/autenticacao/usuario/listaDoUsuario';
import { ConversaRepository } from '#/features/chat_ranking/dados/ConversaRepository';
import type { Conversa } from '#/models/conversas';

/** The list of the user's conversations. */
export class ConversasBloc extends ListaBloc<Conversa> {
  static readonly receita = listaDoUsuario((ler) => {
    const conversas = ler(ConversaRepository);
    return {
      publicacoes: conversas.publicacoes,
      async consultar() {
        const lista = await conversas.consultar();
        // Not awaited, so the list appears without waiting for the long conversations. lerAntes
        // ignores failed reads itself.
        void conversas.lerAntes(lista.itens);
        return lista;
      },
      sincronizar: () => conversas.sincronizar(),
    };
  });
}
