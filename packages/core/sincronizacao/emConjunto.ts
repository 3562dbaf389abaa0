/** Work that is done once for all who ask while it is under way; each gets its result, or its failure. */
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
