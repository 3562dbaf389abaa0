/** Tells screen readers in which language to speak. */
export const definirIdiomaDaPagina = (codigo: string): void => {
  document.documentElement.lang = codigo;
};
