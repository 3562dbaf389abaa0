/*
 * Frames content of the kind `tela`: a white page over the whole window that comes from below and
 * shrinks its content when the keyboard opens.
 */
import type { ReactNode } from 'react';
import { Animated, KeyboardAvoidingView, StyleSheet, useWindowDimensions } from 'react-native';
import { AppPalette } from '#/ui/paleta';
import type { Opcoes } from './sobreposicoes';
import type { Transicao } from './useTransicao';

/**
 * `CamadaModal` also gives `aoPuxarParaFora`, which isn't taken up here: this frame has no pull.
 */
interface Props {
  readonly opcoes: Opcoes;
  readonly transicao: Transicao;
  readonly children: ReactNode;
}

/** Covers the whole screen. Its content must leave room for the status bar. */
export function Tela({ opcoes: { estilo }, transicao, children }: Props) {
  // The whole height is the distance for `vindoDe`.
  const { height } = useWindowDimensions();
  return (
    <Animated.View
      style={[
        StyleSheet.absoluteFill,
        estilos.tela,
        estilo,
        { opacity: transicao.opacidade, transform: [{ translateY: transicao.vindoDe(height) }] },
      ]}
    >
      <KeyboardAvoidingView behavior="padding" style={estilos.conteudo}>
        {children}
      </KeyboardAvoidingView>
    </Animated.View>
  );
}

const estilos = StyleSheet.create({
  tela: { backgroundColor: AppPalette.branco },
  conteudo: { flex: 1 },
});
