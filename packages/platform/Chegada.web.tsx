/*
 * Turns and grows content into place with a CSS animation. Its keyframes name only the start: the
 * browser animates towards the element's own style.
 */
import { StyleSheet, View, type ViewProps, type ViewStyle } from 'react-native';

export const Chegada = ({ style, ...props }: ViewProps) => (
  <View {...props} style={[style, estilos.chegada]} />
);

const estilos = StyleSheet.create({
  chegada: {
    animationKeyframes: { from: { opacity: 0, transform: 'rotate(-180deg) scale(0)' } },
    animationDuration: '800ms',
    animationTimingFunction: 'cubic-bezier(0.33, 1, 0.68, 1)',
  } as ViewStyle,
});
