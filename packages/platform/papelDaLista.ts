/** The accessibility role of a list to choose from. Phones don't know the browsers' "listbox". */
export const PAPEL_DA_LISTA = 'list';
