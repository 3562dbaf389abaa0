import { hide, preventAutoHideAsync } from 'expo-splash-screen';
import { useEffect } from 'react';

void preventAutoHideAsync();
let esperas = 0;

function esperar() {
  esperas++;
  return () => {
    esperas--;
    // Another may take over at once; what takes its place is drawn first.
    requestAnimationFrame(() => {
      if (esperas === 0) hide();
    });
  };
}

/** Stands where there is nothing to show yet: the launch picture stays until the last of these is gone. */
export function AindaSemTela() {
  useEffect(esperar, []);
  return null;
}
