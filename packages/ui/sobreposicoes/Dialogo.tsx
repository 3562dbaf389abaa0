/*
 * Places a dialog in the middle of the room that the status bar and the keyboard leave free, and
 * moves it with the `transicao` that it is given. Without `altura` it is as tall as its content
 * and scrolls when that doesn't fit; with `altura` the content gets a fixed height and must scroll
 * by itself.
 */
import type { ReactNode } from 'react';
import {
  Animated,
  KeyboardAvoidingView,
  ScrollView,
  StyleSheet,
  useWindowDimensions,
  View,
} from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { AppPalette } from '#/ui/paleta';
import { sombra } from '#/ui/sombra';
import type { Opcoes } from './sobreposicoes';
import type { Transicao } from './useTransicao';

interface Props {
  readonly opcoes: Opcoes;
  readonly transicao: Transicao;
  readonly children: ReactNode;
}

/**
 * `altura` is a share of the window, not points: 0.5 on a window of 800 gives 400, though
 * `maxHeight` still keeps it inside the area. `estilo` comes after the built-in styles and so wins
 * over them, but not over the opacity and the transform.
 */
export function Dialogo({ opcoes: { altura, estilo, comEscala }, transicao, children }: Props) {
  const { height } = useWindowDimensions();
  const { top, bottom } = useSafeAreaInsets();
  return (
    <KeyboardAvoidingView
      behavior="padding"
      pointerEvents="box-none"
      style={[estilos.tela, { marginTop: top, marginBottom: bottom }]}
    >
      <View pointerEvents="box-none" style={estilos.area}>
        <Animated.View
          style={[
            estilos.dialogo,
            comEscala && estilos.semMoldura,
            altura !== undefined && { height: altura * height },
            estilo,
            { opacity: transicao.opacidade },
            comEscala ? transicao.crescendo : { transform: [{ translateY: transicao.vindoDe(24) }] },
          ]}
        >
          {altura === undefined ? (
            <ScrollView style={estilos.conteudo} keyboardShouldPersistTaps="handled">
              {children}
            </ScrollView>
          ) : (
            children
          )}
        </Animated.View>
      </View>
    </KeyboardAvoidingView>
  );
}

const estilos = StyleSheet.create({
  tela: { flex: 1 },
  area: { flex: 1, justifyContent: 'center', alignItems: 'center', padding: 24 },
  dialogo: {
    width: '100%',
    maxWidth: 400,
    maxHeight: '100%',
    padding: 24,
    borderRadius: 20,
    backgroundColor: AppPalette.branco,
    boxShadow: sombra(12, 32, 0.2),
  },
  semMoldura: { padding: 0, borderRadius: 15, backgroundColor: AppPalette.transparente, overflow: 'hidden' },
  conteudo: { flexGrow: 0 },
});
