import { type RefObject, useLayoutEffect, useRef, useState } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';

/** The second half of a double tap comes within this time, and this near to the first one. */
const TOQUE_DUPLO = 300;
const PERTO = 40;
const sim = () => true;

export interface Lugar {
  readonly x: number;
  readonly y: number;
}

interface EscudoDeToquesProps {
  readonly cena: string;
  /** Where people have tapped last, if that is known. */
  readonly ultimoToque?: RefObject<Lugar | undefined>;
}

/**
 * Lies over a place and takes its taps for a moment, whenever something else is shown there: they were still meant
 * for what stood there before. Who comes back to what they know may go on at once, though not where they have just
 * tapped.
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
