import { type RefObject, useEffect, useEffectEvent } from 'react';
import { AccessibilityInfo, BackHandler, Keyboard, type View } from 'react-native';

/** Gives the front layer the back button and the screen reader. */
export function useCamadaModal(
  camada: RefObject<View | null>,
  naFrente: boolean,
  aoVoltar: () => void,
): void {
  const voltar = useEffectEvent(aoVoltar);
  useEffect(() => {
    if (!naFrente) return;
    Keyboard.dismiss();
    if (camada.current) AccessibilityInfo.sendAccessibilityEvent(camada.current, 'focus');
    const assinatura = BackHandler.addEventListener('hardwareBackPress', () => {
      voltar();
      return true;
    });
    return () => assinatura.remove();
  }, [camada, naFrente]);
}
