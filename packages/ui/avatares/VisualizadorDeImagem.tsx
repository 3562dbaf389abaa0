import { Animated, Pressable, StyleSheet, View } from 'react-native';
import { Foto, type FotoProps } from './Foto';
import { useAmpliacao } from './useAmpliacao';

/** A picture to look at closely: two fingers zoom, one moves it, a double tap goes near and back. */
export function VisualizadorDeImagem({ rotulo, ...foto }: FotoProps) {
  const { quadro, gestos, aoTocar, transform } = useAmpliacao();
  return (
    <View ref={quadro} style={[estilos.quadro, { width: foto.largura ?? '100%' }]} {...gestos}>
      <Animated.View style={{ transform, transformOrigin: 'top left' }}>
        <Pressable
          onPress={aoTocar}
          // A mark without a name only decorates: nobody needs to get to it by keyboard.
          {...(rotulo ? { role: 'button', 'aria-label': rotulo } : { accessible: false, focusable: false })}
          style={estilos.meio}
        >
          <Foto {...foto} />
        </Pressable>
      </Animated.View>
    </View>
  );
}

const estilos = StyleSheet.create({
  quadro: { overflow: 'hidden', alignSelf: 'center', maxWidth: '100%' },
  meio: { alignItems: 'center' },
});
