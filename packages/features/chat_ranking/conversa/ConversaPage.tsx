/*
 * Shows one conversation with its title, messages and input bar. The page creates the bloc for the
 * conversation in the route, asks it to open, and keeps telling it whether people are looking, on
 * which marking as read and asking for news depend. The state flows back to three places: the
 * content, the short messages about connection and sending, and the announcements for screen
 * readers. The input bar appears once a conversation is loaded, from the device or the back-end.
 */
import { type RouteProp, useIsFocused, useRoute } from '@react-navigation/native';
import { useEffect, useState, useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';
import { useAoAbrir, useAoMudar, useBlocDaTela, useEmCurso, useEstado } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { ehMinhaMensagem, primeiroNomeDoRemetente } from '#/features/chat_ranking/dados/autoria';
import { textoDoHtml } from '#/features/chat_ranking/dados/textoDoHtml';
import { tituloDaConversa } from '#/features/chat_ranking/dados/tituloDaConversa';
import { cicloDeVida } from '#/platform/cicloDeVida';
import { AcaoVoltar } from '#/ui/componentes/AcaoDaBarra';
import { Anuncio } from '#/ui/componentes/Anuncio';
import { BarraDoApp, TituloDaBarra } from '#/ui/componentes/BarraDoApp';
import { IndicadorDeCarregamento } from '#/ui/componentes/IndicadorDeCarregamento';
import { SeDemorar } from '#/ui/componentes/SeDemorar';
import { FalhaAoCarregar, SemInternet, SemItens } from '#/ui/listas/situacoes';
import { FaixaDaTela } from '#/ui/mensagens/FaixaDaTela';
import { useMensagens } from '#/ui/mensagens/mensagens';
import type { Rotas } from '#/ui/navegacao';
import { usePaleta } from '#/ui/paleta';
import { ConversaBloc } from './ConversaBloc';
import { ConversaInputBar } from './ConversaInputBar';
import { MensagensDaConversaList } from './MensagensDaConversaList';

/** The conversation on a travel order. */
export function ConversaPage() {
  const { idConversa } = useRoute<RouteProp<Rotas, '/chat'>>().params;
  const bloc = useBlocDaTela(ConversaBloc.de(idConversa));
  const [{ conversa }, enviar] = useEstado(bloc);
  const { fundo } = usePaleta();
  useAoAbrir(() => enviar({ caso: 'AbrirConversaEvent' }));
  const naFrente = useIsFocused();
  const emSegundoPlano = useSyncExternalStore(cicloDeVida.ouvir, () => cicloDeVida.emSegundoPlano);
  // Both are needed: a page can be in front while the app is in the background, and the app can be
  // open with another page on top.
  const olhando = naFrente && !emSegundoPlano;
  // Sent at the start and at every change. A change to false also ends the bloc's regular requests
  // for news.
  useEffect(() => enviar({ caso: 'OlharConversaEvent', olhando }), [enviar, olhando]);
  useMensagens(bloc, {
    // Without any messages to show, the screen says it in their place.
    ConversaSemConexao: (state) => state.conversa && ['aviso', 'conversa_sem_conexao'],
    // With no conversation loaded this gives undefined, and the failure takes up the content area
    // instead, with a way to repeat.
    FalhaAoSincronizarConversa: (state) => state.conversa && ['falha', 'falha_atualizar_conversa'],
    ConversaSincronizada: null,
    EnvioSemConexao: ['falha', 'envio_sem_conexao'],
    // Sending answers with the whole conversation, so the messages are up to date.
    MensagemEnviada: null,
  });
  return (
    <View style={[estilos.tela, { backgroundColor: fundo }]}>
      <BarraDoApp>
        <AcaoVoltar />
        <TituloDaBarra texto={tituloDaConversa(conversa ?? { id: idConversa, destino: undefined })} />
      </BarraDoApp>
      <View style={estilos.tela}>
        <Conteudo bloc={bloc} />
      </View>
      <FaixaDaTela />
      {conversa && <ConversaInputBar bloc={bloc} />}
      <Novidades bloc={bloc} />
    </View>
  );
}

/** Tells screen readers of messages that arrive, and of those that couldn't be sent. */
function Novidades({ bloc }: { readonly bloc: ConversaBloc }) {
  const [texto, dizer] = useState('');
  useAoMudar(bloc, ({ caso, conversa }, anterior) => {
    if (caso === 'FalhaEnvioMensagem') dizer(translate('mensagem_nao_enviada'));
    const ultima = conversa?.ultimaMensagem;
    // Needs a conversation in the previous state, so opening one with 3 messages announces
    // nothing. After that, a different id at the end means that a message has come.
    const chegou = anterior.conversa && ultima && ultima.id !== anterior.conversa.ultimaMensagem?.id;
    // People's own messages also change the last id when they arrive, but needn't be read out to
    // them.
    if (!chegou || ehMinhaMensagem(ultima, bloc.usuario)) return;
    // Messages hold HTML, which would otherwise be read out with its escapes.
    dizer(`${primeiroNomeDoRemetente(ultima)}: ${textoDoHtml(ultima.mensagem)}`);
  });
  return <Anuncio texto={texto} />;
}

function Conteudo({ bloc }: { readonly bloc: ConversaBloc }) {
  const [{ caso, conversa, enviadas }, enviar] = useEstado(bloc);
  const abrindo = useEmCurso(bloc, ['AbrirConversaEvent']);
  const { primaria } = usePaleta();
  const repetir = () => enviar({ caso: 'AbrirConversaEvent' });
  // Unconfirmed messages count too: in a conversation with 0 messages, the first one shows up as
  // soon as it is sent, not after the answer.
  if (conversa && conversa.mensagens.length + enviadas.length > 0)
    return <MensagensDaConversaList bloc={bloc} />;
  // Comes before the empty message, because a stored conversation without messages may still get
  // some while it is being opened. The initial state covers the first render, before the event to
  // open is handled.
  if (abrindo || caso === 'ConversaInicial') {
    return (
      <SeDemorar>
        <IndicadorDeCarregamento cor={primaria} />
      </SeDemorar>
    );
  }
  // Opening has ended by now, so the conversation really has nothing to show. The two lines below
  // are for when none could be loaded at all.
  if (conversa) return <SemItens imagem="conversas_vazio" texto={translate('conversa_sem_mensagens')} />;
  if (caso === 'ConversaSemConexao') return <SemInternet aoRepetir={repetir} />;
  return <FalhaAoCarregar texto={translate('falha_iniciar_conversa')} aoRepetir={repetir} />;
}

const estilos = StyleSheet.create({ tela: { flex: 1 } });
