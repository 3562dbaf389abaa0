import { type RefObject, useEffect } from 'react';
import { AccessibilityInfo, Keyboard, type View } from 'react-native';

/** Leads screen readers to the front dialog or sheet. Phones have no Escape key that would close it. */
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
