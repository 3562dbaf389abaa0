const PAUSAS = [50, 200, 500];

/** Runs an operation that may fail for a moment. Tries several times, and throws the last failure. */
export async function comTentativas<T>(operacao: () => Promise<T>): Promise<T> {
  for (const pausa of PAUSAS) {
    try {
      return await operacao();
    } catch {
      await new Promise((passou) => setTimeout(passou, pausa));
    }
  }
  return operacao();
}
