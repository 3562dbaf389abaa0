import { type ReactNode, useContext, useEffect, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { MovimentoReduzido } from '#/ui/sobreposicoes/useTransicao';

interface SanfonaProps {
  readonly aberta: boolean;
  readonly children: ReactNode;
}

/** Makes room for something and fades it in, and takes both back. What nobody has opened yet isn't drawn. */
export function Sanfona({ aberta, children }: SanfonaProps) {
  const [abertura] = useState(() => new Animated.Value(0));
  const [altura, definirAltura] = useState(0);
  const [usada, definirUsada] = useState(aberta);
  if (aberta && !usada) definirUsada(true);
  const parada = useContext(MovimentoReduzido);
  useEffect(() => {
    if (!usada) return;
    const duration = parada ? 0 : 400;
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
  // As high as it wants to be, however little of it shows.
  conteudo: { position: 'absolute', left: 0, right: 0 },
});
