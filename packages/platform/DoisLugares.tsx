/*
 * Keeps one animated value, 0 at the content's own place and 1 at the other, and derives both
 * shift and scale from it, so the two stay in step.
 */
import { useEffect, useState } from 'react';
import { Animated } from 'react-native';
import type { DoisLugaresProps } from './DoisLugares.tipos';

/** Moves its content between its own place and another one. The phone animates it without running JavaScript. */
export function DoisLugares({ noOutro, outro, style, ...props }: DoisLugaresProps) {
  const toValue = noOutro ? 1 : 0;
  // Begins at the current target, so content that is first drawn at the other place stands there
  // at once.
  const [lugar] = useState(() => new Animated.Value(toValue));
  useEffect(() => {
    const animacao = Animated.timing(lugar, { toValue, duration: 150, useNativeDriver: true });
    animacao.start();
    return () => animacao.stop();
  }, [lugar, toValue]);
  const entre = (aqui: number, la: number) =>
    lugar.interpolate({ inputRange: [0, 1], outputRange: [aqui, la] });
  const [{ translateY }, { scale }] = outro;
  return (
    <Animated.View
      {...props}
      style={[style, { transform: [{ translateY: entre(0, translateY) }, { scale: entre(1, scale) }] }]}
    />
  );
}
