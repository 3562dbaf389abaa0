import { Animated, Easing, type ViewProps } from 'react-native';
import { useCiclo } from './useCiclo';

/** The spinner stops after 200 seconds: what takes longer has failed, and shouldn't wear out the battery. */
const GIRO = { duracao: 20_000, ritmo: Easing.linear, vezes: 10 };
const VOLTAS = 36;

/** Turns its content quickly. The phone animates it without running JavaScript. */
export function Giro({ style, ...props }: ViewProps) {
  const rotate = useCiclo(GIRO).interpolate({
    inputRange: [0, 1],
    outputRange: ['0deg', `${VOLTAS * 360}deg`],
  });
  return <Animated.View {...props} style={[style, { transform: [{ rotate }] }]} />;
}
