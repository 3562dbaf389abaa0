/*
 * Shows a conversation as a card: who wrote last, the title, a one-line preview, and when that
 * was. Everything but the title depends on the latest message. Without one, the card shows a
 * service tag in place of the photo, and has neither preview nor date. The page decides whether
 * the message is the user's own, which changes the preview's prefix and suppresses the unread
 * mark.
 */
import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { DataHora } from '#/base/DataHora';
import { translate } from '#/core/i18n/traducoes';
import { primeiroNomeDoRemetente } from '#/features/chat_ranking/dados/autoria';
import { textoDoHtml } from '#/features/chat_ranking/dados/textoDoHtml';
import { tituloDaConversa } from '#/features/chat_ranking/dados/tituloDaConversa';
import type { Conversa } from '#/models/conversas';
import { FotoUsuario } from '#/ui/avatares/FotoUsuario';
import { CardArredondado } from '#/ui/cartoes/CardArredondado';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { formatarData, formatarHora } from '#/ui/formatadores';
import { IconeTipoItem } from '#/ui/icones/IconeTipoItem';
import { TipoDeServicoTag } from '#/ui/icones/TipoDeServicoTag';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { useAgora } from '#/ui/useAgora';

interface ConversaCardProps {
  readonly conversa: Conversa;
  /** Whether the latest message is the user's own, and there is nothing left to read. */
  readonly minha: boolean;
  /**
   * Gets the conversation as an argument, so that one function can serve all rows. A new function
   * for each row would make memo draw every tile again.
   */
  readonly aoTocar: (conversa: Conversa) => void;
}

/** A conversation in the list, with its latest message. */
export const ConversaTile = memo(function ConversaTile({ conversa, minha, aoTocar }: ConversaCardProps) {
  const { primaria } = usePaleta();
  // ultima may be missing, as in a conversation without messages, so each use below checks it
  // first.
  const { ultimaMensagem: ultima, tipoConversa } = conversa;
  // If the user wrote last, the conversation counts as read, even when its counter is above zero.
  const naoLida = !minha && conversa.quantidadeDeMensagensNaoLidas > 0;
  // An empty type falls back to 'Aereo', which also turns the small icon on the photo, since
  // girado compares with the same value.
  const servico = tipoConversa || 'Aereo';
  return (
    <CardArredondado
      inicio={
        ultima ? (
          <View>
            <FotoUsuario
              nome={ultima.remetenteNome || ultima.remetente}
              sobrenome={ultima.remetenteSobrenome}
              raio={20}
            />
            <View style={estilos.servico}>
              <IconeTipoItem tipo={servico} tamanho={12} cor={preto87} girado={servico === 'Aereo'} />
            </View>
          </View>
        ) : (
          <TipoDeServicoTag tipoDeServico={servico} corDoFundo={fundoClaro} tamanho={24} />
        )
      }
      titulo={tituloDaConversa(conversa)}
      subtitulo={
        ultima && (
          <Text numberOfLines={1} style={[estilos.texto, naoLida && estilos.naoLido]}>
            {`${minha ? translate('voce') : primeiroNomeDoRemetente(ultima)}: ${textoDoHtml(ultima.mensagem)}`}
          </Text>
        )
      }
      fim={
        ultima && (
          <View style={estilos.fim}>
            <Quando data={ultima.data.local} />
            {naoLida ? (
              <View
                role="img"
                aria-label={translate('nao_lida')}
                style={[estilos.sinal, { backgroundColor: primaria }]}
              />
            ) : (
              <View style={estilos.sinal} />
            )}
          </View>
        )
      }
      aoTocar={() => aoTocar(conversa)}
    />
  );
});

/** When the latest message came: a day, or the time if it was today. */
const Quando = ({ data }: { readonly data: DataHora }) => (
  <Text style={estilos.quando}>
    {useAgora('dia').mesmoDia(data) ? formatarHora(data) : formatarData(data)}
  </Text>
);

const { branco, fundoClaro, textoCinza, preto87 } = AppPalette;
/**
 * naoLido follows texto in the preview's style array, so its weight and colour win. sinal is drawn
 * for read conversations too, without a colour: its 10 by 10 space keeps the date in the same
 * place when the mark goes away.
 */
const estilos = StyleSheet.create({
  // On the edge of the photo, so that the initials stay free.
  servico: {
    position: 'absolute',
    right: -8,
    bottom: -8,
    padding: 2,
    borderRadius: 12,
    borderWidth: 2,
    borderColor: branco,
    backgroundColor: fundoClaro,
  },
  texto: { ...estilosDeTexto.bodyMedium, letterSpacing: 0, lineHeight: 17, color: textoCinza },
  naoLido: { ...fonte(700), color: preto87 },
  fim: { alignItems: 'flex-end', gap: 6 },
  quando: { ...estilosDeTexto.bodyMedium, letterSpacing: 0, color: textoCinza },
  sinal: { width: 10, height: 10, borderRadius: 5 },
});
