import { useLayoutEffect, useState } from 'react';
import { type GestureResponderHandlers, PanResponder, type PanResponderGestureState } from 'react-native';
import { engolirClique } from './engolirClique';

/** How many points a finger may move during a tap. */
const FOLGA = 8;

interface Arrasto {
  readonly eixo: 'x' | 'y';
  /** Called with how far the finger has moved. */
  readonly aoMover: (distancia: number) => void;
  /** Called with where the thing would come to rest if it slid on after being let go. */
  readonly aoSoltar: (destino: number) => void;
}

/** Lets people pull something in one direction. */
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
