const FATIA = 12;

/**
 * For long work that nobody waits for: `const respirar = aosPoucos(); for (…) await respirar();` lets the screen
 * draw and answer in between.
 */
export function aosPoucos(): () => Promise<void> | undefined {
  let inicio = performance.now();
  return () => {
    if (performance.now() - inicio < FATIA) return undefined;
    return new Promise<void>((seguir) => {
      setTimeout(seguir);
      // Android's timers stand still while people are elsewhere, and a photo may have to be kept.
      globalThis.requestIdleCallback?.(() => seguir());
    }).then(() => {
      inicio = performance.now();
    });
  };
}

const UM_MOMENTO = 100;

/** Lets people see what has just been found, before the device goes on with what they don't wait for. */
export async function umMomento(): Promise<void> {
  // A timer that comes late says that a slow device is still drawing.
  for (let vez = 0; vez < 10; vez++) {
    const inicio = performance.now();
    await new Promise((seguir) => setTimeout(seguir, UM_MOMENTO));
    if (performance.now() - inicio < 1.5 * UM_MOMENTO) return;
  }
}

/** Waits until even a slow phone has started the app: for work that nobody waits for. */
export const depoisDoInicio = (): Promise<void> => new Promise((seguir) => setTimeout(seguir, 5000));
