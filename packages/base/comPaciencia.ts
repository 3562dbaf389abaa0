/** Milliseconds for which something that may be silent holds up what comes after it. */
const PACIENCIA = 8_000;

/** Gives what this gives, or nothing when it takes too long: then it goes on by itself. */
export function comPaciencia<T>(operacao: Promise<T>, paciencia = PACIENCIA): Promise<T | undefined> {
  let relogio: ReturnType<typeof setTimeout>;
  const demora = new Promise<undefined>((passou) => {
    relogio = setTimeout(() => passou(undefined), paciencia);
  });
  return Promise.race([operacao, demora]).finally(() => clearTimeout(relogio));
}
