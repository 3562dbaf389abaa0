/** Nothing to do on phones: screen readers speak the phone's own language there. */
export const definirIdiomaDaPagina = (_codigo: string): void => {};
