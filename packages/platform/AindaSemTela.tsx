import { hide, preventAutoHideAsync } from 'expo-splash-screen';
import { useEffect } from 'react';

void preventAutoHideAsync();
let esperas = 0;

function esperar() {
  esperas++;
  return () => {
    esperas--;
    // Wait for the next frame: another part of the app may still have nothing to show, and what replaces
    // this one must be drawn first.
    requestAnimationFrame(() => {
      if (esperas === 0) hide();
    });
  };
}

/** Put it where there is nothing to show yet: the launch picture stays until the last of these components is gone. */
export function AindaSemTela() {
  useEffect(esperar, []);
  return null;
}
