/*
 * Draws the sweeping light with CSS keyframes alone. Percentages in `translateX` refer to the
 * element's own width, so nothing has to be measured.
 */
import { StyleSheet, View, type ViewStyle } from 'react-native';

export const Brilho = () => <View style={[StyleSheet.absoluteFill, estilos.luz]} />;

const estilos = StyleSheet.create({
  luz: {
    backgroundImage: 'linear-gradient(90deg, #F4F4F400, #FFFFFF8A, #F4F4F400)',
    animationKeyframes: {
      from: { transform: 'translateX(-100%)' },
      to: { transform: 'translateX(100%)' },
    },
    animationDuration: '1s',
    animationTimingFunction: 'cubic-bezier(0.4, 0, 0.2, 1)',
    animationIterationCount: 'infinite',
  } as ViewStyle,
});
