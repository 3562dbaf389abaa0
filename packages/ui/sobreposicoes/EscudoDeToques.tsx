import { useEffect, useState } from 'react';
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
  /** Tells where people have last tapped, if that is known. */
  readonly ultimoToque?: () => Lugar | undefined;
}

/**
 * Blocks taps for a moment whenever the content below it changes: such a tap was still meant for the old content. If
 * people come back to content that they have seen before, only the place of their last tap is blocked.
 */
export function EscudoDeToques({ cena, ultimoToque }: EscudoDeToquesProps) {
  const [{ atual, vistas, escudo }, mudar] = useState<Estado>({ vistas: new Set() });
  // Not in an effect: that would draw once more, with every new screen.
  if (cena !== atual) {
    const toque = vistas.has(cena) && ultimoToque?.();
    mudar({ atual: cena, vistas, escudo: toque ? emVoltaDe(toque) : StyleSheet.absoluteFill });
  }
  useEffect(() => {
    const relogio = setTimeout(
      () => mudar(({ vistas }) => ({ atual: cena, vistas: new Set(vistas).add(cena) })),
      TOQUE_DUPLO,
    );
    return () => clearTimeout(relogio);
  }, [cena]);
  return escudo && <View style={escudo} onStartShouldSetResponder={sim} />;
}

interface Estado {
  readonly atual?: string;
  readonly vistas: ReadonlySet<string>;
  readonly escudo?: ViewStyle;
}

const emVoltaDe = ({ x, y }: Lugar): ViewStyle => ({
  position: 'absolute',
  left: x - PERTO,
  top: y - PERTO,
  width: 2 * PERTO,
  height: 2 * PERTO,
});
