import { hide, preventAutoHideAsync } from 'expo-splash-screen';
import { useEffect } from 'react';

void preventAutoHideAsync();
let esperas = 0;

/** Stands where there is nothing to show yet: the launch picture stays until the last of these is gone. */
export function AindaSemTela() {
  useEffect(() => {
    esperas++;
    return () => {
      esperas--;
      // Another may take over at once; what takes its place is drawn first.
      requestAnimationFrame(() => {
        if (esperas === 0) hide();
      });
    };
  }, []);
  return null;
}
