const FATIA = 12;

/**
 * For long work that nobody waits for: `const respirar = aosPoucos(); for (…) await respirar();` lets the screen
 * draw and answer in between.
 */
export function aosPoucos(): () => Promise<void> | undefined {
  let inicio = performance.now();
  return () => {
    if (performance.now() - inicio < FATIA) return undefined;
    return new Promise((seguir) => {
      setTimeout(() => {
        inicio = performance.now();
        seguir();
      });
    });
  };
}

/** Lets people see what has just been found, before the device goes on with what they don't wait for. */
export const umMomento = (): Promise<void> => new Promise((seguir) => setTimeout(seguir, 100));

/** For what nobody waits for at all: on slow phones, too, the app has started by then. */
export const depoisDoInicio = (): Promise<void> => new Promise((seguir) => setTimeout(seguir, 5000));
