import { useEffect, useState } from 'react';
import { Animated, Easing, type ViewProps } from 'react-native';

/** Lets its content turn and grow into place as it appears. The phone animates it without running JavaScript. */
export function Chegada({ style, ...props }: ViewProps) {
  const [chegada] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const animacao = Animated.timing(chegada, {
      toValue: 1,
      duration: 800,
      easing: Easing.out(Easing.cubic),
      useNativeDriver: true,
    });
    animacao.start();
    return () => animacao.stop();
  }, [chegada]);
  const rotate = chegada.interpolate({ inputRange: [0, 1], outputRange: ['-180deg', '0deg'] });
  return (
    <Animated.View
      {...props}
      style={[style, { opacity: chegada, transform: [{ rotate }, { scale: chegada }] }]}
    />
  );
}
