/** The result of a longer work, or `motivo` thrown when it takes more milliseconds than people should wait. */
export function comPrazo<T>(trabalho: Promise<T>, prazo: number, motivo: () => Error): Promise<T> {
  let relogio: ReturnType<typeof setTimeout> | undefined;
  const fim = new Promise<never>((_, falhar) => {
    relogio = setTimeout(() => falhar(motivo()), prazo);
  });
  return Promise.race([trabalho, fim]).finally(() => clearTimeout(relogio));
}

/** Milliseconds for which something that may be silent holds up what comes after it. */
const PACIENCIA = 8_000;
const DEMOROU = new Error('Demorou');

/** The result of a work that goes on by itself when it takes longer; then there is none yet. */
export const comPaciencia = <T>(trabalho: Promise<T>, prazo = PACIENCIA): Promise<T | undefined> =>
  comPrazo<T | undefined>(trabalho, prazo, () => DEMOROU).catch((erro: unknown) => {
    if (erro !== DEMOROU) throw erro;
    return undefined;
  });
