/*
 * Lets people write a message and hands it to the conversation's bloc. The text isn't React state:
 * it lives in the bloc's draft, which the field edits directly and the button reads when pressed.
 * The draft therefore belongs to the conversation and not to this component, and can also be
 * filled from elsewhere, as with messages that failed.
 */
import { useRef, useSyncExternalStore } from 'react';
import { StyleSheet, type TextInput, View } from 'react-native';
import { translate } from '#/core/i18n/traducoes';
import { Entrada } from '#/platform/Entrada';
import { BotaoDeIcone } from '#/ui/componentes/BotaoDeIcone';
import { icone } from '#/ui/componentes/icone';
import { estilosDeTexto } from '#/ui/fontes';
import { AppPalette, usePaleta } from '#/ui/paleta';
import { semContorno } from '#/ui/semContorno';
import { semTirarOFoco } from '#/ui/semTirarOFoco';
import { sombra } from '#/ui/sombra';
import type { ConversaBloc } from './ConversaBloc';

/** The field and the button to write a message. */
export function ConversaInputBar({ bloc }: { readonly bloc: ConversaBloc }) {
  const { rascunho } = bloc;
  // The snapshot is a boolean, so typing doesn't render the bar at every key, but only when the
  // field turns from empty to filled or back. Spaces alone count as empty.
  const vazio = useSyncExternalStore(rascunho.ouvirNaTela, () => rascunho.ler().trim() === '');
  const { primaria, sobrePrimaria } = usePaleta();
  const rotulo = translate('pedido_escrever_mensagem');
  const campo = useRef<TextInput>(null);
  return (
    <View style={estilos.barra}>
      <Entrada
        ref={campo}
        multiline
        escrita={rascunho}
        placeholder={rotulo}
        placeholderTextColor={textoCinza}
        aria-label={rotulo}
        cursorColor={primaria}
        selectionColor={primaria}
        style={estilos.texto}
      />
      <View {...semTirarOFoco}>
        <BotaoDeIcone
          icon={icone('send')}
          size={20}
          iconColor={sobrePrimaria}
          disabled={vazio}
          accessibilityLabel={translate('enviar')}
          style={{ backgroundColor: primaria }}
          onPress={({ nativeEvent }) => {
            // The text is read into the event before the field is emptied; the other way round, an
            // empty message would be sent.
            bloc.enviar({ caso: 'EnviarMensagemEvent', texto: rascunho.ler() });
            rascunho.escrever('');
            // People who pressed the button by keyboard want to go on typing.
            if ('detail' in nativeEvent && nativeEvent.detail === 0) campo.current?.focus();
          }}
        />
      </View>
    </View>
  );
}

const { branco, preto87, textoCinza, neutras } = AppPalette;
/**
 * One line takes 22 + 2 × 11 = 44, which is minHeight, and the radius of 22 makes its ends round.
 * At 132 there is room for (132 − 22) / 22 = 5 lines.
 */
const estilos = StyleSheet.create({
  barra: {
    flexDirection: 'row',
    alignItems: 'flex-end',
    gap: 4,
    paddingHorizontal: 12,
    paddingVertical: 6,
    backgroundColor: branco,
    boxShadow: sombra(-1, 6, 0.12),
  },
  texto: {
    ...estilosDeTexto.bodyLarge,
    ...semContorno,
    // Makes browsers enlarge the field with its text, as phones do.
    ...{ fieldSizing: 'content' },
    flex: 1,
    minHeight: 44,
    maxHeight: 132,
    marginVertical: 2,
    paddingHorizontal: 16,
    paddingVertical: 11,
    lineHeight: 22,
    borderRadius: 22,
    backgroundColor: neutras.quaseBranco,
    color: preto87,
  },
});
