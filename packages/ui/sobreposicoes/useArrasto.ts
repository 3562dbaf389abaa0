import { useLayoutEffect, useRef, useState } from 'react';
import { type GestureResponderHandlers, PanResponder, type PanResponderGestureState } from 'react-native';
import { engolirClique } from './engolirClique';

/** A finger that travels less than this means to tap. */
const FOLGA = 8;

interface Arrasto {
  readonly eixo: 'x' | 'y';
  /** How far the finger has travelled along the axis. */
  readonly aoMover: (distancia: number) => void;
  /** Where it would come to rest, had it been let go on ice. */
  readonly aoSoltar: (destino: number) => void;
}

/** Lets a finger pull something along one axis. */
export function useArrasto(arrasto: Arrasto): GestureResponderHandlers {
  const atual = useRef(arrasto);
  useLayoutEffect(() => {
    atual.current = arrasto;
  });
  const [handlers] = useState(() => {
    const comeca = (_: unknown, { dx, dy }: PanResponderGestureState) => {
      const [aoLongo, aoLado] = atual.current.eixo === 'x' ? [dx, dy] : [dy, dx];
      return Math.abs(aoLongo) > FOLGA && Math.abs(aoLongo) > Math.abs(aoLado);
    };
    const soltar = (_: unknown, { dx, dy, vx, vy }: PanResponderGestureState) => {
      engolirClique();
      atual.current.aoSoltar(atual.current.eixo === 'x' ? dx + 150 * vx : dy + 150 * vy);
    };
    return PanResponder.create({
      onMoveShouldSetPanResponder: comeca,
      onPanResponderMove: (_, { dx, dy }) => atual.current.aoMover(atual.current.eixo === 'x' ? dx : dy),
      onPanResponderRelease: soltar,
      onPanResponderTerminate: soltar,
    }).panHandlers;
  });
  return handlers;
}
