/*
 * Draws one message row from a Fala. The stored HTML becomes plain text once, for the visible text
 * and for the spoken label of the user's own messages. The sender side picks the alignment, while
 * envio decides the colours and the icon beside the time. comNome widens the gap above on both
 * sides, but a name appears only over messages from others.
 */
import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import { primeiroNomeDoRemetente } from '#/features/chat_ranking/dados/autoria';
import { textoDoHtml } from '#/features/chat_ranking/dados/textoDoHtml';
import { icone } from '#/ui/componentes/icone';
import { estilosDeTexto, fonte } from '#/ui/fontes';
import { formatarHora } from '#/ui/formatadores';
import { AppPalette, usePaleta } from '#/ui/paleta';
import type { Fala } from './linhasDaConversa';

/**
 * A message. The user's own are on the right, and grey until the back-end has them; those of others are on the left.
 */
export const MensagemBalao = memo(function MensagemBalao({
  fala: { tipo, mensagem, envio, comNome },
}: {
  readonly fala: Fala;
}) {
  const { primaria, sobrePrimaria, erro } = usePaleta();
  const minha = tipo === 'minha';
  const texto = textoDoHtml(mensagem.mensagem);
  // An own message counts as sent only when envio is undefined. Both 'enviando' and 'falhou' keep
  // it grey, and the icon in the footer tells the two apart.
  const mostrarComoEnviada = minha && !envio;
  // This colour comes last in the style arrays of the text and the time, so it overrides theirs.
  // When it is undefined, the text stays preto87 and the time textoCinza.
  const cor = mostrarComoEnviada ? { color: sobrePrimaria } : undefined;
  // Sent own messages get the primary colour, own messages still on the way or failed get grey,
  // and those of others get white.
  const fundo = mostrarComoEnviada ? primaria : minha ? cinzaClaro : branco;
  return (
    <View style={[estilos.linha, comNome && estilos.outraVoz, minha && estilos.minha]}>
      <View style={[estilos.balao, { backgroundColor: fundo }]}>
        {!minha && comNome && (
          <Text numberOfLines={1} style={[estilos.nome, { color: primaria }]}>
            {primeiroNomeDoRemetente(mensagem)}
          </Text>
        )}
        <Text
          selectable
          {...(minha && { 'aria-label': `${translate('voce')}: ${texto}` })}
          style={[estilos.texto, cor]}
        >
          {texto}
        </Text>
        <View style={estilos.rodape}>
          <Text style={[estilos.hora, cor]}>{formatarHora(mensagem.data.local)}</Text>
          {envio && (
            <View
              accessible
              role="img"
              aria-label={translate(envio === 'falhou' ? 'mensagem_nao_enviada' : 'enviando')}
            >
              {envio === 'falhou'
                ? icone('error-outline')({ size: 14, color: erro })
                : icone('schedule')({ size: 14, color: textoCinza })}
            </View>
          )}
        </View>
      </View>
    </View>
  );
});

const {
  branco,
  preto87,
  textoCinza,
  realces: { cinzaClaro },
} = AppPalette;
/**
 * Later styles win in the row: with comNome, the paddingTop of 10 from outraVoz replaces the 3
 * from linha, which sets a new voice apart from a series.
 */
const estilos = StyleSheet.create({
  linha: { flexDirection: 'row', paddingTop: 3, paddingHorizontal: 12 },
  outraVoz: { paddingTop: 10 },
  minha: { justifyContent: 'flex-end' },
  balao: { maxWidth: '82%', paddingHorizontal: 12, paddingVertical: 7, borderRadius: 16 },
  nome: { ...estilosDeTexto.bodyMedium, ...fonte(700), letterSpacing: 0 },
  texto: { ...estilosDeTexto.bodyLarge, letterSpacing: 0, lineHeight: 20, color: preto87 },
  rodape: { flexDirection: 'row', alignSelf: 'flex-end', alignItems: 'center', gap: 4 },
  hora: { ...estilosDeTexto.bodySmall, letterSpacing: 0, color: textoCinza },
});
