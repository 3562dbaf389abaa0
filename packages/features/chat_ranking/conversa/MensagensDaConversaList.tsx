import { FlashList, type FlashListRef } from '@shopify/flash-list';
import { useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { DataHora } from '#/base/DataHora';
import { useAoMudar, useEstado } from '#/base/react';
import { translate } from '#/core/i18n/traducoes';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { formatarDataLonga } from '#/ui/formatadores';
import { DESENHO } from '#/ui/listas/useDesenhoDaLista';
import { AppPalette } from '#/ui/paleta';
import { useAgora } from '#/ui/useAgora';
import type { ConversaBloc } from './ConversaBloc';
import { type LinhaDaConversa, linhasDaConversa } from './linhasDaConversa';
import { MensagemBalao } from './MensagemBalao';

/** The messages of a conversation. It opens at the latest one, and only draws those in sight. */
export function MensagensDaConversaList({ bloc }: { readonly bloc: ConversaBloc }) {
  const [{ conversa, enviadas }] = useEstado(bloc);
  const lista = useRef<FlashListRef<LinhaDaConversa>>(null);
  const [cabe, definirCabe] = useState(true);
  useAoMudar(bloc, ({ caso }) => {
    // Scroll to the end, so that people see what they have just written.
    if (caso === 'EnviandoMensagem') setTimeout(() => lista.current?.scrollToEnd({ animated: true }));
  });
  const linhas = linhasDaConversa(conversa?.mensagens ?? [], enviadas, bloc.usuario);
  const dias = linhas.flatMap(({ tipo }, indice) => (tipo === 'dia' ? indice : []));
  return (
    <FlashList
      ref={lista}
      {...DESENHO}
      data={linhas}
      keyExtractor={({ chave }) => chave}
      getItemType={({ tipo }) => tipo}
      renderItem={({ item }) =>
        item.tipo === 'dia' ? <Dia dia={item.dia} /> : <MensagemBalao fala={item} />
      }
      // If all messages fit on the screen, so do the headers of the days.
      stickyHeaderIndices={cabe ? [] : dias}
      onContentSizeChange={(_, altura) => definirCabe(altura <= (lista.current?.getWindowSize().height ?? 0))}
      maintainVisibleContentPosition={{ startRenderingFromBottom: true, autoscrollToBottomThreshold: 0.2 }}
      keyboardShouldPersistTaps="handled"
      // This space must be outside the list: inside, it would let short conversations scroll.
      style={estilos.lista}
    />
  );
}

function Dia({ dia }: { readonly dia: DataHora }) {
  const hoje = useAgora('dia').mesmoDia(dia);
  return (
    <View style={estilos.dia}>
      <Text style={estilos.data}>{hoje ? translate('hoje') : formatarDataLonga(dia)}</Text>
    </View>
  );
}

const { realces, preto87 } = AppPalette;
const estilos = StyleSheet.create({
  lista: { marginBottom: 8 },
  dia: { alignItems: 'center', paddingTop: 10, paddingBottom: 2 },
  data: {
    ...estilosDeTexto.bodyMedium,
    ...fonte(500),
    letterSpacing: 0,
    paddingHorizontal: 12,
    paddingVertical: 4,
    borderRadius: 14,
    overflow: 'hidden',
    backgroundColor: realces.cinzaClaro,
    color: preto87,
  },
});
