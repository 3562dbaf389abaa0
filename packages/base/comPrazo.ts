/** The result of a longer work, or `motivo` thrown when it takes more milliseconds than people should wait. */
export function comPrazo<T>(trabalho: Promise<T>, prazo: number, motivo: () => Error): Promise<T> {
  let relogio: ReturnType<typeof setTimeout> | undefined;
  const fim = new Promise<never>((_, falhar) => {
    relogio = setTimeout(() => falhar(motivo()), prazo);
  });
  return Promise.race([trabalho, fim]).finally(() => clearTimeout(relogio));
}
