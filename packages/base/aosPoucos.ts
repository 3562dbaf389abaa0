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
