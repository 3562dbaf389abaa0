import { useLayoutEffect, useState } from 'react';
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
  const [{ atualizar, gestos }] = useState(() => criarArrasto(arrasto));
  useLayoutEffect(() => atualizar(arrasto));
  return gestos;
}

function criarArrasto(arrasto: Arrasto) {
  let { eixo, aoMover, aoSoltar } = arrasto;
  const comeca = (_: unknown, { dx, dy }: PanResponderGestureState) => {
    const [aoLongo, aoLado] = eixo === 'x' ? [dx, dy] : [dy, dx];
    return Math.abs(aoLongo) > FOLGA && Math.abs(aoLongo) > Math.abs(aoLado);
  };
  const soltar = (_: unknown, { dx, dy, vx, vy }: PanResponderGestureState) => {
    engolirClique();
    aoSoltar(eixo === 'x' ? dx + 150 * vx : dy + 150 * vy);
  };
  const { panHandlers: gestos } = PanResponder.create({
    onMoveShouldSetPanResponder: comeca,
    onPanResponderMove: (_, { dx, dy }) => aoMover(eixo === 'x' ? dx : dy),
    onPanResponderRelease: soltar,
    onPanResponderTerminate: soltar,
  });
  const atualizar = (novo: Arrasto) => {
    ({ eixo, aoMover, aoSoltar } = novo);
  };
  return { atualizar, gestos };
}
