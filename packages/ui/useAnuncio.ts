import { useEffect } from 'react';
import { AccessibilityInfo } from 'react-native';

/** Makes phones read a new text out. Browsers need an element with the role "alert" or "status" instead. */
export function useAnuncio(texto: string | undefined): void {
  useEffect(() => {
    if (texto) AccessibilityInfo.announceForAccessibility(texto);
  }, [texto]);
}
