/*
 * Animates a window from height 0 to the measured height of its content, and back. The content is
 * positioned absolutely, so it reports its full height through onLayout even while the window is
 * closed.
 */
import { type ReactNode, useContext, useEffect, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { MovimentoReduzido } from '#/ui/sobreposicoes/useTransicao';

interface SanfonaProps {
  readonly aberta: boolean;
  readonly children: ReactNode;
}

/** Opens and closes its content with an animation. The content isn't drawn before it is first opened. */
export function Sanfona({ aberta, children }: SanfonaProps) {
  const [abertura] = useState(() => new Animated.Value(0));
  const [altura, definirAltura] = useState(0);
  const [usada, definirUsada] = useState(aberta);
  // Set during render, so the content is mounted at once; the check on usada prevents a loop. It
  // never goes back to false, so closing keeps the content's state.
  if (aberta && !usada) definirUsada(true);
  const parada = useContext(MovimentoReduzido);
  useEffect(() => {
    if (!usada) return;
    const duration = parada ? 0 : 400;
    // The native driver can't animate height.
    const animacao = Animated.timing(abertura, { toValue: aberta ? 1 : 0, duration, useNativeDriver: false });
    animacao.start();
    return () => animacao.stop();
  }, [aberta, abertura, parada, usada]);
  const height = abertura.interpolate({ inputRange: [0, 1], outputRange: [0, altura] });
  return (
    <Animated.View aria-hidden={!aberta} style={[estilos.janela, { height, opacity: abertura }]}>
      <View style={estilos.conteudo} onLayout={({ nativeEvent }) => definirAltura(nativeEvent.layout.height)}>
        {usada && children}
      </View>
    </Animated.View>
  );
}

const estilos = StyleSheet.create({
  janela: { overflow: 'hidden' },
  // Without this, the content would be squeezed while it opens.
  conteudo: { position: 'absolute', left: 0, right: 0 },
});
