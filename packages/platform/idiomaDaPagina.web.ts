/** Screen readers speak a page in the language that it says it has. */
export const definirIdiomaDaPagina = (codigo: string): void => {
  document.documentElement.lang = codigo;
};
