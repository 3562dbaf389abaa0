/** Wraps an operation so that calls during a run join that run, and get its result or its failure. */
export function emConjunto<A extends readonly unknown[], R>(
  operacao: (...argumentos: A) => Promise<R>,
): (...argumentos: A) => Promise<R> {
  let emCurso: Promise<R> | undefined;
  return (...argumentos) => {
    emCurso ??= operacao(...argumentos).finally(() => {
      emCurso = undefined;
    });
    return emCurso;
  };
}
