import { Animated, Pressable, StyleSheet, View } from 'react-native';
import { Figura, type FiguraProps } from './Figura';
import { uriDaImagem } from './uriDaImagem';
import { useAmpliacao } from './useAmpliacao';

interface VisualizadorDeImagemProps extends Omit<FiguraProps, 'uri'> {
  readonly imagem: Uint8Array;
}

/** A picture to look at closely: two fingers zoom, one moves it, a double tap goes near and back. */
export function VisualizadorDeImagem({ imagem, rotulo, ...figura }: VisualizadorDeImagemProps) {
  const { quadro, gestos, aoTocar, transform } = useAmpliacao();
  return (
    <View ref={quadro} style={[estilos.quadro, { width: figura.largura ?? '100%' }]} {...gestos}>
      <Animated.View style={{ transform, transformOrigin: 'top left' }}>
        <Pressable
          onPress={aoTocar}
          // A mark without a name only decorates: nobody needs to get to it by keyboard.
          {...(rotulo ? { role: 'button', 'aria-label': rotulo } : { accessible: false, focusable: false })}
          style={estilos.meio}
        >
          <Figura {...figura} uri={uriDaImagem(imagem)} />
        </Pressable>
      </Animated.View>
    </View>
  );
}

const estilos = StyleSheet.create({
  quadro: { overflow: 'hidden', alignSelf: 'center', maxWidth: '100%' },
  meio: { alignItems: 'center' },
});
