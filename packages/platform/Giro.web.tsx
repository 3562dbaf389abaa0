/*
 * Spins content with a CSS animation. One turn takes 556 ms, so 360 turns last 360 × 0.556 =
 * 200.16 seconds.
 */
import { StyleSheet, View, type ViewProps, type ViewStyle } from 'react-native';

export const Giro = ({ style, ...props }: ViewProps) => <View {...props} style={[style, estilos.giro]} />;

const estilos = StyleSheet.create({
  giro: {
    animationKeyframes: { from: { transform: 'rotate(0deg)' }, to: { transform: 'rotate(360deg)' } },
    animationDuration: '556ms',
    animationTimingFunction: 'linear',
    // Stops after some 200 seconds, as on phones.
    animationIterationCount: 360,
  } as ViewStyle,
});
