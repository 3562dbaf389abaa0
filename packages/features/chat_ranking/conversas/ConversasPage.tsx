/*
 * Shows the searchable list of conversations, with a button to start a new one. ConversasBloc
 * supplies the rows and UsuarioBloc the user, who is needed to tell own messages from those of
 * others. Touching a row opens the chat by the conversation's id alone.
 */
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { criarFiltro } from '#/base/contemTexto';
import { useBloc, useDoEscopo } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { UsuarioBloc } from '#/features/autenticacao/usuario/UsuarioBloc';
import { ehMinhaMensagem } from '#/features/chat_ranking/dados/autoria';
import { textoDoHtml } from '#/features/chat_ranking/dados/textoDoHtml';
import { tituloDaConversa } from '#/features/chat_ranking/dados/tituloDaConversa';
import type { Conversa } from '#/models/conversas';
import { PaginaDaLista } from '#/ui/listas/PaginaDaLista';
import { abrirRota } from '#/ui/navegacao';
import { ConversasBloc } from './ConversasBloc';
import { ConversaTile } from './ConversaTile';

/**
 * The repository lists summaries, which hold at most the latest message. A search therefore finds
 * titles, and the names and text of that message, but not older ones.
 */
const comTexto = criarFiltro((conversa: Conversa) =>
  [
    tituloDaConversa(conversa),
    ...conversa.mensagens.map(
      ({ remetenteNome, remetenteSobrenome, remetente, mensagem }) =>
        `${remetenteNome} ${remetenteSobrenome} ${remetente} ${textoDoHtml(mensagem)}`,
    ),
  ].join('\n'),
);

/**
 * Stands outside the component so that each tile gets the same function on every render, as its
 * memo needs.
 */
const abrirConversaDaLista = ({ id }: Conversa): void => void abrirRota('/chat', { idConversa: id });

/** The user's conversations with other people and the agency, the latest first. */
export function ConversasPage() {
  const bloc = useDoEscopo(ConversasBloc);
  const [{ usuario }] = useBloc(UsuarioBloc);
  // Gives false while there is no user or no latest message; the tile then treats the message as
  // somebody else's.
  const ehMinha = ({ ultimaMensagem: ultima }: Conversa): boolean =>
    Boolean(usuario && ultima && ehMinhaMensagem(ultima, usuario));
  return (
    <View style={[estilos.tela, { paddingBottom: useSafeAreaInsets().bottom }]}>
      <PaginaDaLista
        bloc={bloc}
        titulo={translate('chat')}
        adicionar={{ rotulo: translate('nova_conversa'), aoTocar: () => void abrirRota('/chat_new') }}
        comTexto={comTexto}
        desenhar={(conversa) => (
          <ConversaTile conversa={conversa} minha={ehMinha(conversa)} aoTocar={abrirConversaDaLista} />
        )}
        vazia={{ imagem: 'conversas_vazio', texto: 'nenhuma_conversa' }}
        falha="falha_sincronizar_conversas"
      />
    </View>
  );
}

const estilos = StyleSheet.create({ tela: { flex: 1 } });
