import { type RefObject, useEffect } from 'react';
import { AccessibilityInfo, Keyboard, type View } from 'react-native';

/** Gives the front layer the screen reader. Phones have no Escape key to close it with. */
export function useCamadaModal(
  camada: RefObject<View | null>,
  naFrente: boolean,
  _aoTeclarEscape: () => void,
): void {
  useEffect(() => {
    if (!naFrente) return;
    Keyboard.dismiss();
    if (camada.current) AccessibilityInfo.sendAccessibilityEvent(camada.current, 'focus');
  }, [camada, naFrente]);
}
