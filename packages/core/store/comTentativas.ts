const PAUSAS = [50, 200, 500];

/** For what may fail for a moment: tries a few times, and fails as the last try did. */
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
