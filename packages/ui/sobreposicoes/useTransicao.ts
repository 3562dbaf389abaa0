import { createContext, useContext, useEffect, useEffectEvent, useState } from 'react';
import { AccessibilityInfo, Animated, Easing } from 'react-native';

const ENTRADA = { duration: 300, easing: Easing.bezier(0.05, 0.7, 0.1, 1) };
/** For what grows out of a corner: it starts gently and ends at once. */
const CRESCIMENTO = { duration: 300, easing: Easing.bezier(0.42, 0, 1, 1) };
const SAIDA = { duration: 180, easing: Easing.bezier(0.3, 0, 0.8, 0.15) };

/** Whether people asked their device for less movement: things then fade instead of travelling. */
export const MovimentoReduzido = createContext(false);

export function useMovimentoReduzido(): boolean {
  const [reduzido, definir] = useState(false);
  useEffect(() => {
    void AccessibilityInfo.isReduceMotionEnabled().then(definir);
    const assinatura = AccessibilityInfo.addEventListener('reduceMotionChanged', definir);
    return () => assinatura.remove();
  }, []);
  return reduzido;
}

export interface Transicao {
  readonly opacidade: Animated.Value;
  /** Comes from this many points away, and leaves the same way. */
  readonly vindoDe: (distancia: number) => Animated.AnimatedInterpolation<number>;
  /** Grows out of its top right corner. */
  readonly crescendo: {
    readonly transformOrigin: string;
    readonly transform: [{ scale: Animated.AnimatedInterpolation<number> }];
  };
}

/** Brings something in, and takes it out once it is closed. */
export function useTransicao(aberta: boolean, aoSair: () => void, cresce = false): Transicao {
  const [opacidade] = useState(() => new Animated.Value(0));
  const reduzido = useContext(MovimentoReduzido);
  const sair = useEffectEvent(aoSair);
  useEffect(() => {
    const movimento = !aberta ? SAIDA : cresce ? CRESCIMENTO : ENTRADA;
    const animacao = Animated.timing(opacidade, {
      ...movimento,
      toValue: aberta ? 1 : 0,
      useNativeDriver: true,
    });
    animacao.start(({ finished }) => {
      if (finished && !aberta) sair();
    });
    return () => animacao.stop();
  }, [aberta, opacidade, cresce]);
  const de = (inicio: number, fim: number) =>
    opacidade.interpolate({ inputRange: [0, 1], outputRange: [reduzido ? fim : inicio, fim] });
  return {
    opacidade,
    vindoDe: (distancia) => de(distancia, 0),
    crescendo: { transformOrigin: 'top right', transform: [{ scale: de(0, 1) }] },
  };
}
