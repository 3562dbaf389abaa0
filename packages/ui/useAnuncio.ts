import { useEffect } from 'react';
import { AccessibilityInfo } from 'react-native';

/** Has a new text read out. Browsers do so by themselves with whatever has the role of an alert, phones don't. */
export function useAnuncio(texto: string | undefined): void {
  useEffect(() => {
    if (texto) AccessibilityInfo.announceForAccessibility(texto);
  }, [texto]);
}
