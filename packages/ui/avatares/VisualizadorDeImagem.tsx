import { Animated, Pressable, StyleSheet, View } from 'react-native';
import { Foto, type FotoProps } from './Foto';
import { useAmpliacao } from './useAmpliacao';

/** A picture with zoom: two fingers zoom it, one finger moves it, and a double tap zooms in and out. */
export function VisualizadorDeImagem({ rotulo, ...foto }: FotoProps) {
  const { quadro, gestos, aoTocar, transform } = useAmpliacao();
  return (
    <View ref={quadro} style={[estilos.quadro, { width: foto.largura ?? '100%' }]} {...gestos}>
      <Animated.View style={{ transform, transformOrigin: 'top left' }}>
        <Pressable
          onPress={aoTocar}
          // A picture without a name only decorates, so the keyboard needn't reach it.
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
