/** Phones hear the app in the language that they speak themselves. */
export const definirIdiomaDaPagina = (_codigo: string): void => {};
