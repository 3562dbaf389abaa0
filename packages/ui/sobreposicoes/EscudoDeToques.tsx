import { type RefObject, useLayoutEffect, useRef, useState } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';

/** The second tap of a double tap comes within so many milliseconds, and within so many points of the first. */
const TOQUE_DUPLO = 300;
const PERTO = 40;
const sim = () => true;

export interface Lugar {
  readonly x: number;
  readonly y: number;
}

interface EscudoDeToquesProps {
  readonly cena: string;
  /** Where people have last tapped, if that is known. */
  readonly ultimoToque?: RefObject<Lugar | undefined>;
}

/**
 * Blocks taps for a moment whenever the content below it changes: such a tap was still meant for the old content. If
 * people come back to content that they have seen before, only the place of their last tap is blocked.
 */
export function EscudoDeToques({ cena, ultimoToque }: EscudoDeToquesProps) {
  const [escudo, levantar] = useState<ViewStyle>();
  const conhecidas = useRef(new Set<string>());
  useLayoutEffect(() => {
    const toque = conhecidas.current.has(cena) && ultimoToque?.current;
    levantar(toque ? emVoltaDe(toque) : StyleSheet.absoluteFill);
    const relogio = setTimeout(() => {
      conhecidas.current.add(cena);
      levantar(undefined);
    }, TOQUE_DUPLO);
    return () => clearTimeout(relogio);
  }, [cena, ultimoToque]);
  return escudo && <View style={escudo} onStartShouldSetResponder={sim} />;
}

const emVoltaDe = ({ x, y }: Lugar): ViewStyle => ({
  position: 'absolute',
  left: x - PERTO,
  top: y - PERTO,
  width: 2 * PERTO,
  height: 2 * PERTO,
});
