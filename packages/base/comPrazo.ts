/** Gives the work's result, or throws `motivo` if it takes more than `prazo` milliseconds. */
export function comPrazo<T>(trabalho: Promise<T>, prazo: number, motivo: () => Error): Promise<T> {
  let relogio: ReturnType<typeof setTimeout> | undefined;
  const fim = new Promise<never>((_, falhar) => {
    relogio = setTimeout(() => falhar(motivo()), prazo);
  });
  return Promise.race([trabalho, fim]).finally(() => clearTimeout(relogio));
}

/** For so many milliseconds, work without an answer may hold up what comes after it. */
const PACIENCIA = 8_000;
const DEMOROU = new Error('Demorou');

/** Gives the work's result, or nothing if it takes more than `prazo` milliseconds. The work goes on by itself. */
export const comPaciencia = <T>(trabalho: Promise<T>, prazo = PACIENCIA): Promise<T | undefined> =>
  comPrazo<T | undefined>(trabalho, prazo, () => DEMOROU).catch((erro: unknown) => {
    if (erro !== DEMOROU) throw erro;
    return undefined;
  });
