import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

/** The second half of a double tap comes within this time. */
const TOQUE_DUPLO = 300;
const sim = () => true;

/**
 * Lies over a place and takes its taps for a moment, whenever something else is shown there: they were still meant
 * for what stood there before.
 */
export function EscudoDeToques({ cena }: { readonly cena: string }) {
  const [conhecida, conhecer] = useState<string>();
  useEffect(() => {
    const relogio = setTimeout(() => conhecer(cena), TOQUE_DUPLO);
    return () => clearTimeout(relogio);
  }, [cena]);
  return conhecida !== cena && <View style={StyleSheet.absoluteFill} onStartShouldSetResponder={sim} />;
}
