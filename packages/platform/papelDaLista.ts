/** What screen readers call a list to choose from. Phones don't know the browsers' word. */
export const PAPEL_DA_LISTA = 'list';
