import { doLogin } from '#/base/Escopo';
import { ConnectivityService } from '#/core/connectivity/ConnectivityService';
import { ListaBloc } from '#/core/paginacao/ListaBloc';
import { AuxiliarDeSincronizacao } from '#/core/sincronizacao/AuxiliarDeSincronizacao';
import { idDoUsuario } from '#/features/autenticacao/usuario/idDoUsuario';
import { ConversaRepository } from '#/features/chat_ranking/dados/ConversaRepository';
import type { Conversa } from '#/models/conversas';

/** A person's conversations. */
export class ConversasBloc extends ListaBloc<Conversa> {
  static readonly receita = doLogin((ler) => {
    const conversas = ler(ConversaRepository);
    return new ConversasBloc(
      {
        publicacoes: conversas.publicacoes,
        async consultar() {
          const lista = await conversas.consultar();
          void conversas.lerAntes(lista.itens);
          return lista;
        },
        sincronizar: () => conversas.sincronizar(),
      },
      idDoUsuario(ler),
      ler(ConnectivityService),
      ler(AuxiliarDeSincronizacao),
    );
  });
}
