import { useEffect, useState } from 'react';
import { Animated, type EasingFunction } from 'react-native';

interface Ciclo {
  readonly duracao: number;
  readonly ritmo: EasingFunction;
  readonly vezes?: number;
}

/** A value that runs from 0 to 1, again and again. `Animated.loop` would stop after the first time in the browser. */
export function useCiclo({ duracao, ritmo, vezes = Number.POSITIVE_INFINITY }: Ciclo): Animated.Value {
  const [ciclo] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const correr = (restam: number) => {
      ciclo.setValue(0);
      Animated.timing(ciclo, {
        toValue: 1,
        duration: duracao,
        easing: ritmo,
        useNativeDriver: true,
      }).start(({ finished }) => {
        if (finished && restam > 1) correr(restam - 1);
      });
    };
    correr(vezes);
    return () => ciclo.stopAnimation();
  }, [ciclo, duracao, ritmo, vezes]);
  return ciclo;
}
