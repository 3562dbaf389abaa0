import { createContext, useContext, useEffect, useEffectEvent, useState } from 'react';
import { AccessibilityInfo, Animated, Easing } from 'react-native';

const ENTRADA = { duration: 300, easing: Easing.bezier(0.05, 0.7, 0.1, 1) };
/** Growing out of a corner starts gently and ends abruptly. */
const CRESCIMENTO = { duration: 300, easing: Easing.bezier(0.42, 0, 1, 1) };
const SAIDA = { duration: 180, easing: Easing.bezier(0.3, 0, 0.8, 0.15) };

/** Whether people have asked their device for less motion: dialogs and sheets then fade in and out. */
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
  /** Moves in from so many points away, and out again. */
  readonly vindoDe: (distancia: number) => Animated.AnimatedInterpolation<number>;
  /** Grows out of the top right corner. */
  readonly crescendo: {
    readonly transformOrigin: string;
    readonly transform: [{ scale: Animated.AnimatedInterpolation<number> }];
  };
}

/** Animates something as it opens and closes. */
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
